/** How far each post has been heard: kept on the device, and told to the service for the user's other devices. */
import { useEffect } from 'react'

import { onDeviceWipe, watchSession } from '@/lib/account/deviceWipe'
import { createStore, useStorePart } from '@/lib/async/store'
import { cacheGet, cacheSet } from '@/lib/storage/cache'

import type { NewsMeta } from './playback'
import { type PostListen, remote } from './remote'

const PROGRESS_KEY = 'newsProgress'
const RESUME_ABOVE_SEC = 2
const WRITE_EVERY_MS = 5000
const PUSH_EVERY_MS = 15_000

export interface NewsProgress {
  position: number
  duration: number
  /** Heard to the end. */
  done: boolean
  /** Milliseconds since 1970. */
  at: number
}

export type Heard = Omit<NewsProgress, 'at'>

const progress = createStore<Record<string, NewsProgress>>({})
const pushedAt = new Map<string, number>()
let loading: Promise<void> | undefined
let writtenAt = 0

onDeviceWipe(() => {
  progress.set({})
  pushedAt.clear()
  loading = undefined
  writtenAt = 0
})

async function readProgress(): Promise<void> {
  const isSameSession = watchSession()
  const stored = await cacheGet<Record<string, NewsProgress>>(PROGRESS_KEY)
  if (stored && isSameSession()) progress.set({ ...stored, ...progress.get() })
}

export const ensureProgress = (): Promise<void> => (loading ??= readProgress())

export const getNewsProgress = (id: string): NewsProgress | null => progress.get()[id] ?? null

/** Something that follows from the progress; the component is redrawn when it becomes another. */
export function useFromProgress<T>(read: () => T): T {
  useEffect(() => void ensureProgress(), [])
  return useStorePart(progress, read)
}

export const useNewsProgress = (id: string): NewsProgress | null => useFromProgress(() => getNewsProgress(id))

export const isResumable = (heard: Heard | null): boolean => !!heard && !heard.done && heard.position > RESUME_ABOVE_SEC

/** When anything was last heard, here or elsewhere; 0 for never. */
export const lastHeardAt = (): number => Math.max(0, ...Object.values(progress.get()).map(({ at }) => at))

/** Progress made on this device. Unless forced, it is written and pushed only now and then. */
export function putProgress(id: string, heard: Heard, meta: NewsMeta, { force }: { force: boolean }): void {
  const now = Date.now()
  progress.set({ ...progress.get(), [id]: { ...heard, at: now } })
  if (force || now - writtenAt > WRITE_EVERY_MS) {
    writtenAt = now
    void cacheSet(PROGRESS_KEY, progress.get())
  }
  if (heard.duration > 0 && (force || now - (pushedAt.get(id) ?? 0) >= PUSH_EVERY_MS)) {
    pushedAt.set(id, now)
    remote.sync?.push(id, { ...heard, heardAt: now, ...meta }).catch(() => {})
  }
}

/** Takes those of the service's listens that are newer than ours. They are not pushed back. */
export function takeListens(listens: PostListen[]): void {
  const newer = listens.filter(({ id, heardAt }) => heardAt > (getNewsProgress(id)?.at ?? 0))
  if (newer.length === 0) return
  const taken = newer.map(({ id, position, duration, done, heardAt }) => [
    id,
    { position, duration, done, at: heardAt },
  ])
  progress.set({ ...progress.get(), ...Object.fromEntries(taken) })
  void cacheSet(PROGRESS_KEY, progress.get())
}
