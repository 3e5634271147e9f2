import { memo } from 'react'

import type { Notification } from '@/lib/records'
import { SwipeToDelete } from '@/ui/gestures/SwipeToDelete'

import { NotificationRow } from './NotificationRow'
import { RowAnswers } from './RowAnswers'
import { notificationTarget } from './rules'
import type { Answer, Choice } from './useAnswers'

interface Props {
  item: Notification
  /** Any moment of it. */
  today: number
  isNew: boolean
  /** Its first answer stands out. */
  isHighlighted: boolean
  /** It is dragged aside and shows its delete button. */
  isSwiped: boolean
  answer?: Answer
  choicesFor: (item: Notification) => Choice[]
  onOpen: (item: Notification) => void
  /** Tells which row is dragged aside now, if any. */
  onSwipe: (id?: string) => void
  onDelete: (id: string) => void
}

/** One notification of the list. A memo: an answer in one row draws none of the other hundred again. */
export const InboxRow = memo(function InboxRow(props: Props) {
  const { item, today, isNew, isHighlighted, isSwiped, answer, choicesFor, onOpen, onSwipe, onDelete } = props
  const open = notificationTarget(item) && (() => onOpen(item))
  return (
    <SwipeToDelete
      open={isSwiped}
      onOpenChange={isOpen => onSwipe(isOpen ? item.id : undefined)}
      onDelete={() => onDelete(item.id)}
    >
      <NotificationRow item={item} today={today} isNew={isNew} onPress={isSwiped ? () => onSwipe() : open}>
        <RowAnswers answer={answer} choices={choicesFor(item)} highlighted={isHighlighted} />
      </NotificationRow>
    </SwipeToDelete>
  )
})
