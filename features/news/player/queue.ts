/** The playlist as a list: its copy on the device, and its mirror on the service. It starts no sound. */
import { useEffect } from 'react'

import { onDeviceWipe, watchSession } from '@/lib/account/deviceWipe'
import { createStore, useStorePart } from '@/lib/async/store'
import type { NewsQueueSnapshot } from '@/lib/records'
import { cacheGet, cacheSet } from '@/lib/storage/cache'

import type { NewsMeta } from './playback'
import { getNewsProgress } from './progress'
import { remote } from './remote'

const QUEUE_KEY = 'newsQueue'
const CHANGED_AT_KEY = 'newsQueueAt'
const PUSH_DELAY_MS = 1000

export interface NewsQueueItem {
  id: string
  meta: NewsMeta
  url?: string
  /** Of the URL. */
  status: 'pending' | 'loading' | 'ready' | 'failed'
  /** With "failed", for people. */
  error?: string
  /** The service can't voice it: the playlist passes it over until somebody presses it. */
  isUnvoiceable?: boolean
}

const queue = createStore<NewsQueueItem[]>([])
let loading: Promise<void> | undefined
/** The last edit, on any of the user's devices. */
let changedAt = 0
let pushTimer: ReturnType<typeof setTimeout> | undefined

onDeviceWipe(() => {
  queue.set([])
  loading = undefined
  changedAt = 0
  clearTimeout(pushTimer)
})

async function readQueue(): Promise<void> {
  const isSameSession = watchSession()
  const [items, at] = await Promise.all([cacheGet<NewsQueueItem[]>(QUEUE_KEY), cacheGet<number>(CHANGED_AT_KEY)])
  if (!isSameSession()) return
  if (items?.length && queue.get().length === 0) queue.set(items)
  changedAt = Math.max(changedAt, at ?? 0)
}

export const ensureQueue = (): Promise<void> => (loading ??= readQueue())

export const getNewsQueue = queue.get

export const queueItem = (id: string | null): NewsQueueItem | undefined => queue.get().find(item => item.id === id)

export const queueIndex = (id: string | null): number => queue.get().findIndex(item => item.id === id)

export const queueWithout = (id: string): NewsQueueItem[] => queue.get().filter(item => item.id !== id)

function useFromQueue<T>(read: () => T): T {
  useEffect(() => void ensureQueue(), [])
  return useStorePart(queue, read)
}

export const useNewsQueue = (): NewsQueueItem[] => useFromQueue(getNewsQueue)

export const useQueueItem = (id: string): NewsQueueItem | undefined => useFromQueue(() => queueItem(id))

/** The first item after the post that can be heard and wasn't yet; then from the top. */
export function nextInQueue(id: string | null): NewsQueueItem | undefined {
  const items = queue.get()
  const after = queueIndex(id) + 1
  return [...items.slice(after), ...items.slice(0, after)].find(
    item => item.id !== id && !item.isUnvoiceable && !getNewsProgress(item.id)?.done,
  )
}

/** A change that the service is not told of. */
export function setQueue(items: NewsQueueItem[]): void {
  queue.set(items)
  // A job does not outlive the process, and what couldn't be voiced is tried again in the next one.
  const stored = items.map(item => ({
    ...item,
    status: item.status === 'loading' ? 'pending' : item.status,
    isUnvoiceable: undefined,
  }))
  void cacheSet(QUEUE_KEY, stored)
}

export const patchItem = (id: string, fields: Partial<NewsQueueItem>): void =>
  setQueue(queue.get().map(item => (item.id === id ? { ...item, ...fields } : item)))

function pushQueue(): void {
  const items = queue.get().map(({ id, meta }) => ({ id, ...meta }))
  remote.sync?.pushQueue({ items, changedAt }).catch(() => {})
}

function setChangedAt(time: number): void {
  changedAt = time
  void cacheSet(CHANGED_AT_KEY, time)
}

/** A burst of edits reaches the service as one. */
function touchQueue(): void {
  // The last edit may come from a device whose clock is ahead, and the service drops what looks older.
  setChangedAt(Math.max(Date.now(), changedAt + 1))
  clearTimeout(pushTimer)
  pushTimer = setTimeout(pushQueue, PUSH_DELAY_MS)
}

/** An edit of the user's. */
export function editQueue(items: NewsQueueItem[]): void {
  setQueue(items)
  touchQueue()
}

/** The item of a post that the service has named. */
export const pendingItem = ({ id, title, source, artworkUrl }: NewsQueueSnapshot['items'][number]): NewsQueueItem => ({
  id,
  meta: { title, source, artworkUrl: artworkUrl ?? undefined },
  status: 'pending',
})

/** Takes the service's playlist if it is newer; the loaded post is never lost. A service without one gets ours. */
export function mergeQueue(theirs: NewsQueueSnapshot | null, loadedId: string | null): void {
  if (!theirs) {
    if (queue.get().length === 0) return
    changedAt ||= Date.now()
    pushQueue()
  } else if (theirs.changedAt > changedAt) {
    const items = theirs.items.map(pendingItem).map(item => ({ ...(queueItem(item.id) ?? item), meta: item.meta }))
    const loaded = queueItem(loadedId)
    setChangedAt(theirs.changedAt)
    setQueue(loaded && !items.some(({ id }) => id === loadedId) ? [loaded, ...items] : items)
  }
}
