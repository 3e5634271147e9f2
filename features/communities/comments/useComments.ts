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
  const pages = usePages(
    async cursor => ({ ...(await listComments(postId, { cursor })), sentBefore: sent.length }),
    [postId],
    { onFocus: true, prepends: true },
  )

  const { items = [], sentBefore = 0, nextCursor } = pages.data ?? {}
  const all = [...items, ...withoutKnown(sent.slice(sentBefore), items)]

  return {
    items: withoutKnown(all, deleted),
    isLoaded: pages.state === 'ready',
    error: pages.error,
    reload: pages.reload,
    loadOlder: nextCursor ? pages.loadMore : undefined,
    add: (comment: PostComment) => setSent(before => [...before, comment]),
    drop: (comment: PostComment) => setDeleted(before => [...before, comment]),
  }
}
