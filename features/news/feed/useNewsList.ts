/*
 * Holds the list of posts for the screen, starting from the device's copy and replaced by what the
 * service sends. Edits by the cards go to the shown list and, while the session lasts, to the
 * stored one. Removed ids are kept apart and filtered out at the end, so a later load that still
 * brings such a post doesn't show it again.
 */
import { useEffect, useRef, useState } from 'react'

import { watchSession } from '@/lib/account/deviceWipe'
import { useLatest } from '@/lib/async/useLatest'
import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import type { NewsItem } from '@/lib/records'

import { dismissNews, loadNews } from '../api'
import { removeFromQueue } from '../player/playlist'
import { storedDismissed, storedPosts } from './stored'

/**
 * Asks has() rather than the value, so a withdrawn like (false) is applied as well.
 */
const withLikes = (posts: NewsItem[], likes: Map<string, boolean>): NewsItem[] =>
  posts.map(post => (likes.has(post.id) ? { ...post, liked: !!likes.get(post.id) } : post))

/** The posts, first from the device, and what the cards do to their list. */
export function useNewsList() {
  const [isSameSession] = useState(watchSession)
  const [dismissed, setDismissed] = useState<string[]>([])
  const isPulled = useRef(false)
  /** Confirmed since the last load began: its answer may not know of them. */
  const newLikes = useRef(new Map<string, boolean>())

  const list = useLoad(
    async () => {
      // Cleared before the request and read after it: a like confirmed while the answer was on its
      // way is laid over that answer.
      newLikes.current.clear()
      return withLikes(await loadNews(isPulled.current), newLikes.current)
    },
    [],
    {
      once: true,
      // An empty store counts as nothing stored, not as a loaded empty list.
      stored: () => storedPosts.read().then(posts => (posts.length > 0 ? posts : null)),
      onLoaded: posts => isSameSession() && storedPosts.edit(() => posts),
    },
  )
  // Ids removed before the read has finished are kept behind the stored ones.
  useEffect(() => void storedDismissed.read().then(ids => setDismissed(newer => [...ids, ...newer])), [])

  const editPosts = (change: (posts: NewsItem[]) => NewsItem[]) => {
    list.amend(change)
    if (isSameSession()) void storedPosts.edit(change)
  }
  const editDismissed = (change: (ids: string[]) => string[]) => {
    setDismissed(change)
    if (isSameSession()) void storedDismissed.edit(change)
  }

  const onLiked = useLatest(({ id }: NewsItem, liked: boolean) => {
    newLikes.current.set(id, liked)
    editPosts(posts => withLikes(posts, new Map([[id, liked]])))
  })
  // The id keeps the post hidden after later loads; the filter takes it out of the current and
  // stored lists.
  const hide = ({ id }: NewsItem) => {
    editDismissed(ids => [...ids, id])
    editPosts(posts => posts.filter(post => post.id !== id))
  }
  const onRemoved = useLatest((post: NewsItem) => {
    hide(post)
    removeFromQueue(post.id)
  })
  const onDismiss = useLatest((post: NewsItem) => {
    hide(post)
    // The post is hidden before the service answers, but leaves the playlist after its consent. On
    // failure the id is withdrawn and the post returns at the top, unless a load has already
    // brought it back.
    dismissNews(post.id).then(
      () => removeFromQueue(post.id),
      () => {
        editDismissed(ids => ids.filter(id => id !== post.id))
        list.amend(posts => (posts.some(({ id }) => id === post.id) ? posts : [post, ...posts]))
        notifyFailure('Не удалось удалить')
      },
    )
  })

  return {
    loading: list.state === 'loading',
    failed: !!list.error && !list.data?.length,
    retry: list.retry,
    posts: (list.data ?? []).filter(({ id }) => !dismissed.includes(id)),
    pull: {
      refreshing: list.pull.refreshing,
      onRefresh: () => {
        // Set first, because the load that follows reads it.
        isPulled.current = true
        return list.pull.onRefresh()
      },
    },
    onLiked,
    onRemoved,
    onDismiss,
  }
}
