import { useState } from 'react'

import { usePages, withoutKnown } from '@/lib/async/usePages'
import { listComments } from '@/lib/communities/posts'
import type { PostComment } from '@/lib/records'

/**
 * The comments of a post, the oldest first. Those sent and deleted here are kept beside the loaded ones: a load that
 * began earlier knows nothing of them.
 */
export function useComments(postId: string) {
  const [sent, setSent] = useState<PostComment[]>([])
  const [deleted, setDeleted] = useState<PostComment[]>([])
  const loadPage = async (cursor?: string) => ({
    ...(await listComments(postId, { cursor })),
    sentBefore: sent.length,
  })
  const pages = usePages(loadPage, [postId], { onFocus: true, prepends: true })

  /** Brings what others have written since. A reload would take the older pages away from whoever reads there. */
  const catchUp = async () => {
    const newest = await loadPage()
    pages.amend(shown => {
      const place = shown.items.findIndex(({ id }) => id === newest.items[0]?.id)
      if (place < 0) return newest
      return { ...newest, items: [...shown.items.slice(0, place), ...newest.items], nextCursor: shown.nextCursor }
    })
  }

  const { items = [], sentBefore = 0, nextCursor } = pages.data ?? {}
  const all = [...items, ...withoutKnown(sent.slice(sentBefore), items)]

  return {
    items: withoutKnown(all, deleted),
    isLoaded: pages.state === 'ready',
    error: pages.error,
    reload: pages.reload,
    catchUp,
    loadOlder: nextCursor ? pages.loadMore : undefined,
    add: (comment: PostComment) => setSent(before => [...before, comment]),
    drop: (comment: PostComment) => setDeleted(before => [...before, comment]),
  }
}
