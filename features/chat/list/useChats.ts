/** The user's chats and what can be set for each. A change shows at once and is taken back when it fails. */
import { useEffect, useState } from 'react'

import { watchSession } from '@/lib/account/deviceWipe'
import { changeAtOnce } from '@/lib/async/changeAtOnce'
import { useWhileFocused } from '@/lib/async/focus'
import { useLoad } from '@/lib/async/useLoad'
import { removeChat, saveChatPrefs } from '@/lib/chats/api'
import { listChats, onChatRead, watchChatLists } from '@/lib/chats/lists'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { ChatPrefsWrite } from '@/lib/records'
import { quoted } from '@/lib/text/quotes'
import { notify } from '@/ui/toast/toast'

import { chatIdOf, identityOf } from '../conversation/chatId'
import { type ChatTarget, withRow } from './chatRows'
import { NO_CHATS, readStoredLists, storeLists } from './storedLists'

/** A row's preferences as the service takes them. */
const PREFS = {
  muted: muted => ({ muted }),
  pinned: pinned => ({ pinned }),
  // The one preference whose name differs between the two sides: the row's unreadMark goes out as
  // unread.
  unreadMark: unread => ({ unread }),
} satisfies Record<string, (isOn: boolean) => ChatPrefsWrite>

export type ChatPref = keyof typeof PREFS

export function useChats() {
  // Given as the initializer, watchSession runs when the hook mounts, and the function it returns
  // is kept for later renders.
  const [isSameSession] = useState(watchSession)
  const { state, data, error, pull, reload, amend } = useLoad(listChats, [], {
    hears: ['chats'],
    onFocus: true,
    stored: readStoredLists,
    // A load can end after the session has changed; its lists are then not written, so they don't
    // land in the next session's cache.
    onLoaded: lists => isSameSession() && storeLists(lists),
  })

  useWhileFocused(() => watchChatLists(reload))
  // Clears both the count and the manual mark of a chat that has been read, without a reload. What
  // onChatRead returns serves as the effect's cleanup.
  useEffect(
    () => onChatRead(chat => amend(lists => withRow(lists, chatIdOf(chat), { unread: 0, unreadMark: false }))),
    [amend],
  )

  // Both the new value and the request come from the row as it was when pressed: for a chat with
  // muted false, show can be given true, and send saves { muted: true }. The record's key joins
  // the preference and the chat, so muting and pinning one chat are separate records.
  const toggle = (chat: ChatTarget, pref: ChatPref) =>
    changeAtOnce({
      record: `${pref}:${identityOf(chat)}`,
      from: chat[pref],
      to: !chat[pref],
      show: isOn => amend(lists => withRow(lists, chat, { [pref]: isOn })),
      send: () => saveChatPrefs(chat.kind, chat.id, PREFS[pref](!chat[pref])),
    }).catch(() => notify('Не получилось', 'Настройка чата не сохранилась. Проверьте связь.'))

  // Nothing changes until the user confirms; then the row leaves the list before the request goes
  // out.
  const remove = async (chat: ChatTarget) => {
    const isConfirmed = await askUser({
      title: 'Удалить чат?',
      message: `${quoted(chat.name)} исчезнет из вашего списка. У собеседников переписка останется, и чат вернётся, если вам напишут.`,
      confirm: 'Удалить',
      danger: true,
    })
    if (!isConfirmed) return
    amend(lists => withRow(lists, chat, null))
    await removeChat(chat.kind, chat.id).catch(() => notify('Не получилось', 'Чат не удалился. Проверьте связь.'))
  }

  return { lists: data ?? NO_CHATS, isLoading: state === 'loading', failed: !!error, pull, toggle, remove }
}
