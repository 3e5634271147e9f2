import { useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { useLoad } from '@/lib/async/useLoad'
import { isNotFound } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import { ifAnswered } from '@/lib/client/whatBecameOf'
import { addComment, deleteComment, getPost } from '@/lib/communities/posts'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { PostComment } from '@/lib/records'
import type { MenuAction } from '@/ui/messages/MessageMenu'

import { useComments } from './useComments'

/** A post with its comments, and writing, answering and deleting those. */
export function useDiscussion(postId: string) {
  const userId = useAuth().user?.id
  const comments = useComments(postId)
  const loadPost = async () => {
    const loaded = await getPost(postId)
    // The post follows what others do by itself, the list of comments doesn't.
    if (post && post.commentCount !== loaded.post.commentCount) await comments.catchUp()
    return loaded
  }
  const opened = useLoad(loadPost, [postId], { onFocus: true })
  const [answered, setAnswered] = useState<PostComment>()
  const { post, canWrite = false, canComment = false } = opened.data ?? {}

  const stopAnswering = ({ id }: PostComment) => setAnswered(current => (current?.id === id ? undefined : current))

  /** Holds until the next load brings the service's own count. */
  const changeCount = (by: number) =>
    opened.update(shown => ({
      ...shown,
      post: { ...shown.post, commentCount: Math.max(0, shown.post.commentCount + by) },
    }))

  /** Rejects when the service doesn't take it. */
  async function submit(text: string): Promise<void> {
    const comment = await addComment(postId, { text, replyToId: answered?.id ?? null }, userId)
    changeCount(1)
    if (answered) stopAnswering(answered)
    // Coming later, what others have written meanwhile would push it out of sight.
    await ifAnswered(comments.catchUp())
    comments.add(comment)
  }

  async function remove(comment: PostComment): Promise<void> {
    const isSure = await askUser({
      title: 'Удалить комментарий?',
      message: 'Он пропадёт у всех.',
      confirm: 'Удалить',
      danger: true,
    })
    if (!isSure) return
    await deleteComment(comment.id)
    comments.drop(comment)
    changeCount(-1)
    stopAnswering(comment)
  }

  function actionsFor(comment: PostComment): MenuAction[] {
    const answer: MenuAction = { icon: 'reply', label: 'Ответить', onPress: () => setAnswered(comment) }
    const erase: MenuAction = {
      icon: 'trash',
      label: 'Удалить',
      danger: true,
      onPress: () => remove(comment).catch(error => notifyFailure('Не получилось', error)),
    }
    return [...(canComment ? [answer] : []), ...(canWrite || comment.author.id === userId ? [erase] : [])]
  }

  const problem = opened.error ?? comments.error
  const isShown = post && comments.isLoaded

  return {
    post,
    canComment,
    comments,
    /** What is shown stays through a lost connection, and goes with the post itself. */
    error: isShown && !isNotFound(problem) ? undefined : problem,
    reload: () => Promise.all([opened.reload(), comments.reload()]),
    answered,
    stopAnswering,
    submit,
    actionsFor,
  }
}
