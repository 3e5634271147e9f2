/**
 * Loads a record or a list for as long as a component is shown. The latest answer wins, and what is on the screen
 * stays when a later load fails. What fails is tried again, the first load too: many a screen has no word for it.
 *
 * Anybody's change to a record that the key names loads it again at once. So does any other change of the user's once
 * they are back at the screen, unless `hears` says what else counts.
 *
 *   const bill = useLoad(() => getBill(id), [id], { onFocus: true })
 *   if (bill.state === 'loading') return <Spinner />
 *   if (bill.state === 'failed') return <ListState failed onRetry={bill.retry} />
 *   return <BillPane bill={bill.data} onPaid={bill.reload} />
 */
import { useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react'

import { isRefusal } from '../client/api'
import { type Topic, watchRecords } from '../client/changes'
import { useRefetchOnResume, watchResume } from '../client/network'
import { useOnReturn, useWhileFocused } from './focus'
import { createLoader, type Loading, type Source } from './loader'
import { useBusy } from './useBusy'
import { useLatest } from './useLatest'
import { usePoll } from './usePoll'
import { useRetry } from './useRetry'

/** Names what is loaded. When a value changes, the former data is gone at once and loading shows. */
export type LoadKey = readonly (string | number | boolean | null | undefined)[]

export interface LoadOptions<T> extends Omit<Source<T>, 'load'> {
  /** While false, nothing is asked for. */
  enabled?: boolean
  /** Loads again whenever the user is back at the screen, from another one or from outside the app. */
  onFocus?: boolean
  /** Besides the records in its key, changes to these load it again at once, and no others do. */
  hears?: readonly Topic[]
  /** Stays as loaded, but for what it `hears`: a form would lose what was typed, a long list the reader's place. */
  once?: boolean
  /** Loads again when the app or the network is back, even if another screen is in front. */
  onResume?: boolean
  /**
   * Whoever comes back after so long, to the screen, the app or the network, finds it loaded again. What is dear to load
   * needs `hears`, too: otherwise each change of the user's loads it.
   */
  goodForMs?: number
  /** Loads again at this pace while the screen is in front. */
  everyMs?: number
  /** What this is a part of: loads again when that becomes another value or object, and heeds no changes by itself. */
  follows?: unknown
}

export type Loaded<T> = Loading<T> & {
  /** Loads again behind what is shown. Never rejects, and stays the same function for one key. */
  reload: () => Promise<void>
  /** As `reload`, after a change that makes what is shown untrue: a failure takes its place. Answers what is known then. */
  renew: () => Promise<T | undefined>
  /** Loads again as for the first time: loading shows. */
  retry: () => Promise<void>
  /** For `<RefreshControl {...pull} />`. */
  pull: { refreshing: boolean; onRefresh: () => Promise<void> }
  /** Edits the data, if there is any. Answers under way are dropped: they don't know of the edit. */
  update: (change: (data: T) => T) => void
  /** As `update`, but answers under way still count. */
  amend: (change: (data: T) => T) => void
  /** Shows a record that came another way, as in the answer to a change. */
  set: (data: T) => void
}

export function useLoad<T>(load: Source<T>['load'], key: LoadKey, options: LoadOptions<T> = {}): Loaded<T> {
  const {
    enabled = true,
    onFocus = false,
    hears,
    once = false,
    onResume,
    goodForMs,
    everyMs,
    follows,
    stored,
    onLoaded,
  } = options
  const source = { load, stored, onLoaded }
  const keyText = JSON.stringify(key)
  const [lastLoader, setLoader] = useState(() => createLoader(keyText, source))
  const loader = lastLoader.key === keyText ? lastLoader : createLoader(keyText, source)
  if (loader !== lastLoader) setLoader(loader)

  const known = useSyncExternalStore(loader.watch, loader.read)
  const { reload, renew, retry, update, amend, set } = loader

  useLayoutEffect(() => loader.setSource(source))
  useEffect(() => (enabled ? loader.open() : undefined), [loader, enabled])
  useEffect(() => void reload(), [reload, enabled, follows])
  const heedsChanges = hears !== undefined || !(once || 'follows' in options)
  // What has failed may come once the line is back.
  const names = useLatest(() => [...key, ...(hears ?? []), ...(loader.read().error === undefined ? [] : ['gap'])])
  const heed = useLatest(() => heedsChanges && loader.reloadIfChanged(names(), hears !== undefined))
  const refresh = useLatest(() => loader.reloadIfOld(goodForMs))
  const isKept = once && known.state === 'ready'
  useOnReturn(onFocus ? reload : () => heed() || isKept || refresh())
  useWhileFocused(() => watchRecords(names, heed), heedsChanges)
  useWhileFocused(() => watchResume(refresh), goodForMs !== undefined)
  useWhileFocused(() => watchResume(reload), onFocus && !once, keyText)
  useRefetchOnResume(onResume ? reload : undefined)
  usePoll(loader.reloadIfIdle, everyMs)
  const isBehind = known.error !== undefined && !isRefusal(known.error)
  useRetry(loader.reloadIfIdle, isBehind && !once && everyMs === undefined)

  return { ...known, reload, renew, retry, pull: usePull(reload), update, amend, set }
}

/** The props of a `RefreshControl` that spins until `reload` is through. */
export function usePull(reload: () => Promise<void>): Loaded<unknown>['pull'] {
  const [refreshing, whileRefreshing] = useBusy()
  return { refreshing, onRefresh: () => whileRefreshing(reload) }
}
