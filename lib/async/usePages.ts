/**
 * A list that comes page by page. It is `useLoad` of the first page, whose items grow with `loadMore`:
 *
 *   const posts = usePages(cursor => listPosts(id, cursor), [id], { onFocus: true })
 *   <FlashList data={posts.data?.items} onEndReached={posts.loadMore} />
 */
import { useRef, useState } from 'react'

import { isRefusal } from '../client/api'
import type { Page } from '../records'
import { type Loaded, type LoadKey, type LoadOptions, useLoad } from './useLoad'
import { useRetry } from './useRetry'

interface Identified {
  id: string
}

interface PagesOptions<P> extends LoadOptions<P> {
  /** Further pages go in front, as older comments do. */
  prepends?: boolean
}

type Pages<P> = Loaded<P> & {
  /** Asks for the next page, if there is one, and after a failure for the same again until it comes. */
  loadMore: () => Promise<void>
  loadingMore: boolean
  /** The next page did not come when it was last asked for. */
  lacksPage: boolean
}

/** Pages overlap when the list has shifted between them. */
export function withoutKnown<Item extends Identified>(items: Item[], known: Identified[]): Item[] {
  const knownIds = new Set(known.map(({ id }) => id))
  return items.filter(({ id }) => !knownIds.has(id))
}

export function usePages<P extends Page<Identified>>(
  loadPage: (cursor: string | undefined) => Promise<P>,
  key: LoadKey,
  { prepends = false, onLoaded, ...options }: PagesOptions<P> = {},
): Pages<P> {
  const awaited = useRef<Promise<unknown>>(undefined)
  const [loadingMore, setLoadingMore] = useState(false)
  const [pageError, setPageError] = useState<unknown>()
  const lacksPage = pageError !== undefined
  const awaitPage = (request?: Promise<unknown>) => {
    awaited.current = request
    setLoadingMore(request !== undefined)
  }

  const list = useLoad(() => loadPage(undefined), key, {
    ...options,
    once: true,
    onLoaded: first => {
      // A page under way continues a list that is gone now.
      awaitPage(undefined)
      setPageError(undefined)
      onLoaded?.(first)
    },
  })

  const loadMore = async () => {
    const cursor = list.data?.nextCursor
    if (!cursor || awaited.current) return
    const request = loadPage(cursor).catch((error: unknown) => ({ error }))
    awaitPage(request)
    const page = await request
    if (awaited.current !== request) return
    awaitPage(undefined)
    if ('error' in page) return setPageError(page.error)
    setPageError(undefined)
    list.amend(shown => {
      const added = withoutKnown(page.items, shown.items)
      const items = prepends ? [...added, ...shown.items] : [...shown.items, ...added]
      return { ...shown, items, nextCursor: page.nextCursor }
    })
  }
  // A list tells once that its end was reached, and the reader may stay there. A page in front would push their text away.
  useRetry(loadMore, lacksPage && !isRefusal(pageError) && !prepends)

  return { ...list, loadMore, loadingMore: loadingMore && list.state === 'ready', lacksPage }
}
