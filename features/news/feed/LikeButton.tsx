/*
 * Draws the heart of a card and sends its presses to the service one after another. A press shows
 * at once from local state, and the list hears of it through onLiked after the request has
 * succeeded.
 */
import { useState } from 'react'

import { createQueue } from '@/lib/async/inOrder'
import { notifyFailure } from '@/lib/client/problems'
import type { NewsItem } from '@/lib/records'
import { IconButton } from '@/ui/buttons/IconButton'

import { likeNews } from '../api'

interface Props {
  post: NewsItem
  /** The service has confirmed it. */
  onLiked: (post: NewsItem, liked: boolean) => void
}

/** The heart shows the last press until that is through, and otherwise what the list says. */
export function LikeButton({ post, onLiked }: Props) {
  // Made once per mounted button: with a new queue at each render, two quick presses could
  // overtake each other.
  const [inOrder] = useState(createQueue)
  const [lastPress, setLastPress] = useState<{ liked: boolean }>()
  const { liked } = lastPress ?? post

  const toggleLike = () => {
    // Compared by identity once its request ends. After presses for true and then false, the end
    // of the first leaves the second showing; a failed last press falls back to post.liked.
    const press = { liked: !liked }
    setLastPress(press)
    inOrder(() => likeNews(post.id, press.liked))
      .then(() => onLiked(post, press.liked))
      .catch(() => notifyFailure('Не удалось отметить'))
      .finally(() => setLastPress(last => (last === press ? undefined : last)))
  }

  return (
    <IconButton
      icon="heart"
      size={20}
      fill={liked}
      muted={!liked}
      label={liked ? `Убрать сердечко: ${post.title}` : `Нравится: ${post.title}`}
      onPress={toggleLike}
    />
  )
}
