import { useState } from 'react'

import { useBusy } from '@/lib/async/useBusy'
import { usePages, withoutKnown } from '@/lib/async/usePages'
import { isNotFound, LOOK_MS } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import { nextMoment } from '@/lib/client/requests'
import { unlessSilent } from '@/lib/client/whatBecameOf'
import { changePost, createPost, deletePost, getPost, listPosts, setPostPinned } from '@/lib/communities/posts'
import { askUser } from '@/lib/device/dialogs/askUser'
import { HOUR_MS } from '@/lib/durations'
import type { CommunityPost, CommunityPostWrite } from '@/lib/records'
import type { MenuAction } from '@/ui/messages/MessageMenu'

import type { EditedPost } from '../composer/usePostDraft'

const tellOfFailure = (error: unknown) => notifyFailure('Не получилось', error)

/** A community's posts and what its writers do with them. `showPublished` gets the place of a new one in the list. */
export function usePosts(communityId: string, showPublished: (index: number) => void) {
  const [edited, setEdited] = useState<EditedPost>()
  const [isOpeningEdit, whileOpeningEdit] = useBusy()
  const [submitted, setSubmitted] = useState<CommunityPost>()
  const posts = usePages(cursor => listPosts(communityId, { cursor }), [communityId], {
    onFocus: true,
    goodForMs: HOUR_MS,
  })
  const canWrite = posts.data?.canWrite ?? false

  /** A late save must not end the edit that was begun after it, perhaps of the same post. */
  const stopEditing = (ended: EditedPost) => setEdited(current => (current === ended ? undefined : current))

  /** Shows a change before the list has loaded again: on a slow line a new post would seem lost, and be written anew. */
  const refresh = (change: (items: CommunityPost[]) => CommunityPost[]) => {
    posts.update(shown => ({ ...shown, items: change(shown.items) }))
    return posts.reload()
  }
  const replace = (saved: CommunityPost) => refresh(items => items.map(post => (post.id === saved.id ? saved : post)))

  /** Another writer may have taken the post down. */
  const loseGone = (error: unknown): never => {
    if (isNotFound(error)) void posts.reload()
    throw error
  }

  /** Changes the former post, or publishes a new one. Rejects when the service doesn't take it. */
  async function submit(post: CommunityPostWrite, former?: EditedPost): Promise<void> {
    const saved = await (former ? former.save(post).catch(loseGone) : createPost(communityId, post))
    setSubmitted(saved)
    if (former) return void replace(saved)
    const top = [...(posts.data?.items.filter(({ pinned }) => pinned) ?? []), saved]
    void refresh(items => [...top, ...withoutKnown(items, top)])
    showPublished(top.findIndex(({ text }) => text === saved.text))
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
    setEdited(current => (current?.id === post.id ? undefined : current))
    await refresh(items => withoutKnown(items, [post]))
  }

  /** Begins with the post as it is by now: saved over the list's copy, the edit would take back another writer's. */
  async function edit(post: CommunityPost): Promise<void> {
    const askedAt = nextMoment()
    const latest = await unlessSilent(getPost(post.id), LOOK_MS).then(
      answer => answer.post,
      error => (isNotFound(error) ? loseGone(error) : post),
    )
    const begun = { ...latest, askedAt, save: changePost(latest) }
    setEdited(current => {
      if (current && current.askedAt > askedAt) return current
      // What is typed there stays, and was typed into the post as it was then.
      return current?.id === post.id ? { ...current, askedAt } : begun
    })
  }

  const writerActions = (post: CommunityPost): MenuAction[] => [
    { icon: 'edit', label: 'Изменить', onPress: () => whileOpeningEdit(() => edit(post)).catch(tellOfFailure) },
    {
      icon: 'pinned',
      label: post.pinned ? 'Открепить' : 'Закрепить наверху',
      onPress: () => setPostPinned(post.id, !post.pinned).catch(loseGone).then(replace, tellOfFailure),
    },
    { icon: 'trash', label: 'Снять', danger: true, onPress: () => takeDown(post).catch(tellOfFailure) },
  ]

  const actionsFor = (post: CommunityPost) => (canWrite ? writerActions(post) : [])

  return { posts, canWrite, isOpeningEdit, edited, stopEditing, submit, submitted, actionsFor }
}
