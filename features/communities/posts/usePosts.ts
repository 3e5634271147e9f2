import { useRef, useState } from 'react'

import { usePages } from '@/lib/async/usePages'
import { notifyFailure } from '@/lib/client/problems'
import { createPost, deletePost, listPosts, setPostPinned, updatePost } from '@/lib/communities/posts'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { CommunityPost, CommunityPostWrite } from '@/lib/records'
import type { MenuAction } from '@/ui/messages/MessageMenu'

const tellOfFailure = (error: unknown) => notifyFailure('Не получилось', error)

/** A community's posts and what its writers do with them. `showPublished` gets the place of a new one in the list. */
export function usePosts(communityId: string, showPublished: (index: number) => void) {
  const [edited, setEdited] = useState<CommunityPost>()
  const publishedText = useRef<string>(undefined)
  const posts = usePages(cursor => listPosts(communityId, { cursor }), [communityId], {
    onFocus: true,
    onLoaded: ({ items }) => {
      if (publishedText.current) showPublished(items.findIndex(({ text }) => text === publishedText.current))
    },
  })
  const canWrite = posts.data?.canWrite ?? false

  const stopEditing = ({ id }: CommunityPost) => setEdited(current => (current?.id === id ? undefined : current))

  /** Changes the former post, or publishes a new one. Rejects when the service doesn't take it. */
  async function submit(post: CommunityPostWrite, former?: CommunityPost): Promise<void> {
    await (former ? updatePost(former.id, post) : createPost(communityId, post))
    publishedText.current = former ? undefined : post.text
    void posts.reload().then(() => (publishedText.current = undefined))
  }

  async function takeDown(post: CommunityPost): Promise<void> {
    const isSure = await askUser({
      title: 'Снять публикацию?',
      message: 'Она пропадёт из ленты вместе с обсуждением.',
      confirm: 'Снять',
      danger: true,
    })
    if (!isSure) return
    await deletePost(post.id)
    stopEditing(post)
    await posts.reload()
  }

  const writerActions = (post: CommunityPost): MenuAction[] => [
    { icon: 'edit', label: 'Изменить', onPress: () => setEdited(post) },
    {
      icon: 'pinned',
      label: post.pinned ? 'Открепить' : 'Закрепить наверху',
      onPress: () => setPostPinned(post.id, !post.pinned).then(posts.reload, tellOfFailure),
    },
    { icon: 'trash', label: 'Снять', danger: true, onPress: () => takeDown(post).catch(tellOfFailure) },
  ]

  const actionsFor = (post: CommunityPost) => (canWrite ? writerActions(post) : [])

  return { posts, canWrite, edited, stopEditing, submit, actionsFor }
}
