/** What is known of one record or list, and the loads that change it. It draws nothing: screens use `useLoad`. */
import { hasMissed } from '../client/changes'
import { nextMoment } from '../client/requests'

export type Loading<T> =
  | { state: 'loading'; data?: undefined; error?: undefined; askedAt?: undefined }
  | { state: 'failed'; data?: undefined; error: unknown; askedAt?: undefined }
  /** The data were asked for at the moment `askedAt`. `error` is that of a later load, which has left them as they were. */
  | { state: 'ready'; data: T; error?: unknown; askedAt: number }

export interface Source<T> {
  /** While there is nothing to show yet, `showPart` shows what has come so far. */
  load: (signal: AbortSignal, showPart: (part: T) => void) => Promise<T>
  /** A stored copy, shown until the service has answered. */
  stored?: () => Promise<T | null | undefined>
  /** Called with each answer that is shown, never with one that came too late. */
  onLoaded?: (data: T) => void
}

export function createLoader<T>(key: string, source: Source<T>) {
  let known: Loading<T> = { state: 'loading' }
  /** Undefined while nobody looks. */
  let visit: AbortController | undefined
  /** Loads are known by the moments at which they began; those up to `outdated` have nothing to say any more. */
  let begun = 0
  let outdated = 0
  let ended = 0
  /** When the latest load began, by the clock. One that has failed counts as older than anything. */
  let loadedAt = 0
  const watchers = new Set<() => void>()

  function show(next: Loading<T>): void {
    known = next
    watchers.forEach(watcher => watcher())
  }

  function outdateLoads(): void {
    outdated = ended = begun
  }

  async function reload(): Promise<void> {
    if (!visit) return
    const askedAt = nextMoment()
    begun = askedAt
    loadedAt = Date.now()
    const showPart = (part: T) => {
      if (known.state !== 'ready' && askedAt > outdated) show({ state: 'ready', data: part, askedAt })
    }
    let data: T
    try {
      data = await source.load(visit.signal, showPart)
    } catch (error) {
      if (askedAt <= ended) return
      ended = askedAt
      loadedAt = -Infinity
      return show(known.state === 'ready' ? { ...known, error } : { state: 'failed', error })
    }
    // A slow answer from before a join would take the join back.
    if (askedAt <= outdated) return
    outdated = askedAt
    ended = Math.max(ended, askedAt)
    show({ state: 'ready', data, askedAt })
    source.onLoaded?.(data)
  }

  async function showStored(): Promise<void> {
    const data = await source.stored?.().catch(() => null)
    if (data != null && known.state !== 'ready') show({ state: 'ready', data, error: known.error, askedAt: 0 })
  }

  /** Changes the data and lets the loads under way replace it. */
  function amend(change: (data: T) => T): void {
    if (known.state !== 'ready') return
    const data = change(known.data)
    if (data !== known.data) show({ ...known, data })
  }

  return {
    key,
    read: () => known,
    watch(watcher: () => void): () => void {
      watchers.add(watcher)
      return () => watchers.delete(watcher)
    },
    setSource(next: Source<T>): void {
      source = next
    },

    /** Loads count from now on, until the returned function is called. */
    open(): () => void {
      visit = new AbortController()
      void showStored()
      return () => {
        outdateLoads()
        visit?.abort()
        visit = undefined
      }
    },

    reload,
    async renew(): Promise<T | undefined> {
      await reload()
      if (known.error !== undefined) show({ state: 'failed', error: known.error })
      return known.data
    },
    /** On a slow line the requests of a poll would pile up. */
    reloadIfIdle: () => (ended === begun ? reload() : undefined),
    reloadIfChanged: (names: readonly unknown[], all: boolean) => hasMissed(begun, names, all) && reload(),
    /** For somebody who comes back: a failure may have passed, too. */
    reloadIfOld: (goodForMs = Infinity) => Date.now() - loadedAt >= goodForMs && reload(),
    retry(): Promise<void> {
      outdateLoads()
      show({ state: 'loading' })
      return reload()
    },

    amend,
    update(change: (data: T) => T): void {
      if (known.state === 'ready') outdateLoads()
      amend(change)
    },
    set(data: T): void {
      begun = nextMoment()
      outdateLoads()
      show({ state: 'ready', data, askedAt: begun })
    },
  }
}
