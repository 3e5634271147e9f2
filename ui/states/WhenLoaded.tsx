import type { ReactNode } from 'react'

import type { Loading } from '@/lib/async/loader'

import { ListState } from './ListState'
import { Spinner } from './Spinner'

interface Props<T> {
  /** What `useLoad` gave. */
  of: Loading<T> & { retry: () => unknown }
  errorTitle?: string
  children: (data: T) => ReactNode
}

/** The body of a screen that loads: a spinner, the failure with a retry, or the content. */
export function WhenLoaded<T>({ of: loaded, errorTitle, children }: Props<T>) {
  if (loaded.state === 'loading') return <Spinner fill />
  if (loaded.state === 'failed') return <ListState failed errorTitle={errorTitle} onRetry={loaded.retry} />
  return children(loaded.data)
}
