/** The bars above the composer that name the message being answered or changed. */
import type { Message } from '@/lib/records'
import { ComposerBar } from '@/ui/messages/ComposerRow'
import { Quote } from '@/ui/messages/Quote'

import { gistOf } from '../conversation/messageRules'

interface Props {
  message: Message
  onCancel: () => void
}

/**
 * The title takes the sender's name, else «вы» for a message marked as mine, else nothing after
 * the dot.
 */
export function ReplyBar({ message, onCancel }: Props) {
  const author = message.senderName ?? (message.mine ? 'вы' : '')
  const text = gistOf(message)
  return (
    <ComposerBar cancel="Отменить ответ" onCancel={onCancel}>
      <Quote title={`Ответ · ${author}`} text={text} imageUrl={message.imageUrl} />
    </ComposerBar>
  )
}

/**
 * Shows the text of the message as it was passed in, not what is being typed in the field; a null
 * text leaves the quote empty.
 */
export const EditBar = ({ message, onCancel }: Props) => (
  <ComposerBar cancel="Отменить правку" onCancel={onCancel}>
    <Quote title="Правка" text={message.text ?? ''} />
  </ComposerBar>
)
