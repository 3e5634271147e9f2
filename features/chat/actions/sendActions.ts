/** The actions that change a message on the service, with their questions and what they say when they fail. */
import { succeeds } from '@/lib/async/succeeds'
import { postReaction, postVote } from '@/lib/chats/api'
import { notifyFailure } from '@/lib/client/problems'
import { askUser } from '@/lib/device/dialogs/askUser'
import { hapticSelection } from '@/lib/device/haptics'
import { focusOn } from '@/lib/device/window/focus'
import type { Message } from '@/lib/records'
import { counted } from '@/lib/text/format'

import type { Conversation } from '../conversation/createConversation'
import { isTemporary } from '../conversation/messageRules'

export async function react({ match, showAnswer }: Conversation, message: Message, emoji: string): Promise<void> {
  if (isTemporary(message)) return
  hapticSelection()
  const { id } = message
  await showAnswer(id, async () => ({ reactions: await postReaction(match, id, emoji) })).catch(() => {})
}

/** Rejects when the vote didn't count, so that the card keeps what was picked. */
export async function vote({ read, showAnswer }: Conversation, { id }: Message, optionIds: string[]): Promise<void> {
  hapticSelection()
  try {
    await showAnswer(id, async () => ({ poll: await postVote(id, optionIds) }))
  } catch (error) {
    const poll = read().messages.find(message => message.id === id)?.poll
    // Only the answer was lost.
    if (poll?.options.every(option => option.mine === optionIds.includes(option.id))) return
    notifyFailure('Голос не ушёл', error)
    throw error
  }
}

/** Tells whether the service has the new text. */
export const edit = (conversation: Conversation, message: Message, text: string): Promise<boolean> =>
  succeeds(conversation.edit(message, text), () => notifyFailure('Не получилось изменить сообщение'))

const DELETING = { title: 'Удалить сообщение?', confirm: 'Удалить', danger: true }

export async function deleteOne(conversation: Conversation, { id }: Message): Promise<void> {
  if (!(await askUser(DELETING))) return
  const { messages } = conversation.read()
  const at = messages.findIndex(message => message.id === id)
  // The list may show any other message in its row next, and the keyboard would be there.
  focusOn((messages[at + 1] ?? messages[at - 1])?.id)
  await conversation.remove(id).catch(() => notifyFailure('Не удалось удалить сообщение'))
}

/** Tells whether the user went through with it. */
export async function deleteSeveral(conversation: Conversation, messages: Message[]): Promise<boolean> {
  const count = messages.length
  const isConfirmed = await askUser({
    ...DELETING,
    message: 'Его больше не увидит никто из участников.',
    ...(count > 1 && {
      title: `Удалить ${counted(count, 'сообщение', 'сообщения', 'сообщений')}?`,
      message: 'Их больше не увидит никто из участников.',
    }),
  })
  if (isConfirmed) await conversation.removeAll(messages.map(({ id }) => id))
  return isConfirmed
}
