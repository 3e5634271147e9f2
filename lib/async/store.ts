/** A value that lives outside the screens and that components can follow. */
import { useSyncExternalStore } from 'react'

interface Store<T> {
  get: () => T
  set: (value: T) => void
  watch: (watcher: () => void) => () => void
}

export function createStore<T>(value: T): Store<T> {
  const watchers = new Set<() => void>()
  return {
    get: () => value,
    set(next) {
      if (next === value) return
      value = next
      watchers.forEach(watcher => watcher())
    },
    watch(watcher) {
      watchers.add(watcher)
      return () => watchers.delete(watcher)
    },
  }
}

export const useStore = <T>(store: Store<T>): T => useSyncExternalStore(store.watch, store.get)

/** Redraws only when the picked part is another one: `pick` must not make a new object. */
export const useStorePart = <T, Part>(store: Store<T>, pick: (value: T) => Part): Part =>
  useSyncExternalStore(store.watch, () => pick(store.get()))
