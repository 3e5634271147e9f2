/*
 * Turns the present state of one chat into the options of an action sheet. Each label names what a
 * press will change, so a pinned chat offers to be unpinned. The menu keeps no state: it hands the
 * chat and the name of the setting to onToggle, or the chat to onRemove, and the caller makes the
 * change.
 */
import { ActionSheet, type ActionSheetOption } from '@/ui/sheets/ActionSheet'

import type { ChatTarget } from './chatRows'
import type { ChatPref } from './useChats'

interface Props {
  visible: boolean
  chat: ChatTarget
  onToggle: (chat: ChatTarget, pref: ChatPref) => void
  onRemove: (chat: ChatTarget) => void
  onClose: () => void
}

/** What a long press on a chat in the list offers. */
export function ChatMenu({ visible, chat, onToggle, onRemove, onClose }: Props) {
  const { name, unread, unreadMark, pinned, muted } = chat
  const mark: ActionSheetOption = {
    icon: 'chatUnread',
    label: unreadMark ? 'Снять пометку' : 'Пометить непрочитанным',
    onPress: () => onToggle(chat, 'unreadMark'),
  }
  // The unread mark is offered only at a count of 0. With unread messages the card shows their
  // number instead of the mark, so toggling it would change nothing there.
  const options: ActionSheetOption[] = [
    ...(unread === 0 ? [mark] : []),
    { icon: 'pinned', label: pinned ? 'Открепить' : 'Закрепить', onPress: () => onToggle(chat, 'pinned') },
    {
      icon: muted ? 'bell' : 'bellOff',
      label: muted ? 'Включить уведомления' : 'Выключить уведомления',
      onPress: () => onToggle(chat, 'muted'),
    },
    { icon: 'trash', label: 'Удалить чат', danger: true, onPress: () => onRemove(chat) },
  ]
  return <ActionSheet visible={visible} title={name} options={options} onClose={onClose} />
}
