/** What can be done with one message, and with several at once. */
import type { Message } from '@/lib/records'
import type { MenuAction } from '@/ui/messages/MessageMenu'

import { isMine, isTemporary } from '../conversation/messageRules'

/**
 * `satisfies` checks each entry against the menu's shape but keeps the literal keys, from which
 * `ActionName` is derived. `onPress` is left out because `asMenu` adds it.
 */
export const ACTIONS = {
  reply: { icon: 'reply', label: 'Ответить' },
  copy: { icon: 'copy', label: 'Копировать' },
  forward: { icon: 'forward', label: 'Переслать' },
  select: { icon: 'check', label: 'Выбрать' },
  edit: { icon: 'edit', label: 'Изменить' },
  remove: { icon: 'trash', label: 'Удалить', danger: true },
} as const satisfies Record<string, Omit<MenuAction, 'onPress'>>

export type ActionName = keyof typeof ACTIONS

interface Rights {
  userId?: string
  canEdit: boolean
  canDelete: boolean
}

const isChangeable = (message: Message, { userId }: Rights) => isMine(message, userId) && !isTemporary(message)

/**
 * A photo with a caption has a text and so can be edited; a poll can't, whatever its text.
 */
const mayEdit = (message: Message, rights: Rights) =>
  rights.canEdit && isChangeable(message, rights) && !!message.text && !message.poll

const mayDelete = (message: Message, rights: Rights) => rights.canDelete && isChangeable(message, rights)

/**
 * Keeps the names whose condition holds, in the order in which the caller wrote the keys: reply
 * true, copy false, forward true gives reply, forward. Moving a key in the callers moves its
 * button.
 */
const offered = <Name extends ActionName>(conditions: Record<Name, boolean>) =>
  (Object.keys(conditions) as Name[]).filter(name => conditions[name])

export const menuActions = (message: Message, rights: Rights) =>
  offered({
    reply: true,
    copy: !!message.text,
    forward: !message.poll,
    select: !isTemporary(message),
    edit: mayEdit(message, rights),
    remove: mayDelete(message, rights),
  })

/**
 * One message that may not be deleted takes the deletion from the whole selection, while a single
 * text is enough for copying. Forwarding is offered even for polls alone; `forwardOf` then gives
 * null.
 */
export const selectionActions = (messages: Message[], rights: Rights) =>
  offered({
    edit: messages.length === 1 && mayEdit(messages[0]!, rights),
    copy: messages.some(({ text }) => text),
    forward: true,
    remove: messages.every(message => mayDelete(message, rights)),
  })

/**
 * The empty array makes `flatMap` leave out a message without text, so no blank line appears
 * between the others.
 */
export const joinedTexts = (messages: Message[]): string => messages.flatMap(({ text }) => text || []).join('\n')

/** All texts and the first photo; null when there is neither. */
export function forwardOf(messages: Message[]): Pick<Message, 'text' | 'imageUrl'> | null {
  // Without any text the join gives an empty string, which becomes null here.
  const text = joinedTexts(messages) || null
  const imageUrl = messages.find(message => message.imageUrl)?.imageUrl ?? null
  return text || imageUrl ? { text, imageUrl } : null
}
