/** What the user is doing with a conversation's messages: the open menu, the selection, a reply, an edit. */
import { useRouter } from 'expo-router'
import { useEffect, useState } from 'react'

import { useAuth } from '@/lib/account/session'
import type { ChatCalls } from '@/lib/chats/api'
import { hapticSelection } from '@/lib/device/haptics'
import { copyText } from '@/lib/device/sharing/copyText'
import { useBackKey } from '@/lib/device/window/useBackKey'
import type { Message } from '@/lib/records'
import { usePending } from '@/shell/PendingPicks'
import { toggled } from '@/ui/choices/toggled'
import type { Anchor } from '@/ui/messages/menuPlacement'
import { type MenuAction, MessageMenu } from '@/ui/messages/MessageMenu'
import { notify } from '@/ui/toast/toast'

import { dropWordlessAnswer, hasDraft, keepDraft, keepQuote, useQuote } from '../composer/drafts'
import type { Conversation } from '../conversation/createConversation'
import { isMine, keyOf } from '../conversation/messageRules'
import { chatKeyOf } from '../conversation/storage'
import type { RowActions } from '../messages/rowActions'
import { ACTIONS, type ActionName, forwardOf, joinedTexts, menuActions, selectionActions } from './offeredActions'
import { deleteOne, deleteSeveral, edit, react, vote } from './sendActions'
import { useSelectionFocus } from './useSelectionFocus'

/**
 * Joins each offered name with its look and its handler, in the given order. `Name` ties both
 * parameters together, so the compiler asks for a handler for each name that may be offered.
 */
const asMenu = <Name extends ActionName>(names: Name[], acts: Record<Name, () => unknown>): MenuAction[] =>
  names.map(name => ({ ...ACTIONS[name as ActionName], onPress: acts[name] }))

/**
 * `messages` is the list that the selection is looked up in, and `calls` tells by its optional
 * methods what this chat allows. The result has handlers for the rows, the menu as an element, and
 * the state of reply, edit and selection; `menu` and `selection` are undefined while there is
 * none.
 */
export function useMessageActions(conversation: Conversation, messages: Message[], calls: ChatCalls) {
  const router = useRouter()
  const userId = useAuth().user?.id
  const { setForward } = usePending()
  const [pressed, setPressed] = useState<{ message: Message; anchor: Anchor | null }>()
  const chatKey = chatKeyOf(calls.match)
  const replyTarget = useQuote(chatKey)
  // The cleanup runs on leaving the screen and when the key changes, with the key of the chat that
  // is left. A quote with no words typed to it goes; one with a text stays for the next visit.
  useEffect(() => () => dropWordlessAnswer(chatKey), [chatKey])
  /** A quote that has stood here since the chat was opened asks for no keyboard. */
  const [justAnswered, setJustAnswered] = useState<Message>()
  const [edited, setEdited] = useState<Message>()
  // Keys are kept instead of messages, so that the selection is looked up anew in the current list
  // on each render.
  const [selectedKeys, setSelectedKeys] = useState<string[]>([])

  const rights = { userId, canEdit: !!calls.editMessage, canDelete: !!calls.deleteMessage }
  // A selected message may have been deleted since.
  const selected = selectedKeys.length > 0 ? messages.filter(message => selectedKeys.includes(keyOf(message))) : []
  // The first in the order of the list, not of the taps. It is undefined when nothing is selected,
  // or when all that was selected has gone, and so serves below as the test for a selection.
  const [first] = selected
  useSelectionFocus(first, messages)
  // As a boolean it changes only when a selection begins or ends, so the effect doesn't run again
  // for each further message.
  const isSelecting = !!first
  useEffect(() => conversation.setSelecting(isSelecting), [conversation, isSelecting])

  const clearSelection = () => setSelectedKeys([])
  // A handler is passed only while something is selected.
  useBackKey(first && clearSelection)

  // Without a message it takes the quote away. The quote is kept with the chat's draft, while
  // `justAnswered` is what makes the composer take the focus.
  const setReplyTarget = (message?: Message) => {
    keepQuote(chatKey, message)
    setJustAnswered(message)
  }
  // The quote goes, but the chat's own draft stays: the edit is written under the message's id,
  // not under the chat's key.
  const startEdit = (message: Message) => {
    setReplyTarget(undefined)
    setEdited(message)
    clearSelection()
  }
  const startReply = (message: Message) => {
    setReplyTarget(message)
    clearSelection()
  }
  // Polls alone give no content: the user is told, and the selection stays as it was. Otherwise
  // the content is handed over before the route opens.
  const forward = (chosen: Message[]) => {
    const content = forwardOf(chosen)
    if (!content) return notify('Опрос переслать нельзя')
    setForward(content)
    clearSelection()
    router.push('/new-message?mode=forward')
  }

  const ofRows: RowActions = {
    openMenu: (message, anchor) => setPressed({ message, anchor }),
    reply(message) {
      hapticSelection()
      setReplyTarget(message)
    },
    toggle(message) {
      hapticSelection()
      // The update works from the latest keys, so two quick taps on different rows both count.
      setSelectedKeys(keys => toggled(keys, keyOf(message)))
    },
    react: (message, emoji) => react(conversation, message, emoji),
    vote: (message, optionIds) => vote(conversation, message, optionIds),
    resend: conversation.resend,
  }

  const renderMenu = (message: Message, anchor: Anchor | null) => (
    <MessageMenu
      anchor={anchor}
      mine={isMine(message, userId)}
      chosen={message.reactions?.find(({ mine }) => mine)?.emoji}
      actions={asMenu(menuActions(message, rights), {
        reply: () => startReply(message),
        copy: () => copyText(joinedTexts([message])),
        forward: () => forward([message]),
        select: () => setSelectedKeys([keyOf(message)]),
        edit: () => startEdit(message),
        remove: () => deleteOne(conversation, message),
      })}
      onReact={emoji => react(conversation, message, emoji)}
      onClose={() => setPressed(undefined)}
    />
  )

  return {
    ofRows,
    menu: pressed && renderMenu(pressed.message, pressed.anchor),

    replyTarget,
    justAnswered,
    cancelReply: () => setReplyTarget(undefined),

    edited,
    cancelEdit(): void {
      // Without a text this drops the draft under the message's id, also from storage, so the next
      // edit begins with the message's own text.
      if (edited) keepDraft(edited.id)
      setEdited(undefined)
    },
    async saveEdit(text: string): Promise<void> {
      // The edit closes before the service has answered. `edited` below is still the message of
      // this render, as setting the state doesn't change the captured value.
      setEdited(undefined)
      if (!edited || (await edit(conversation, edited, text))) return
      // The next «Изменить» finds the words, unless others have been typed there since.
      if (!hasDraft(edited.id)) keepDraft(edited.id, text)
    },

    selection: first && {
      keys: selected.map(keyOf),
      actions: asMenu(selectionActions(selected, rights), {
        // Editing is offered only for a selection of one, so `first` is all of it.
        edit: () => startEdit(first),
        copy: () => {
          void copyText(joinedTexts(selected))
          clearSelection()
        },
        forward: () => forward(selected),
        // A «no» to the question keeps the selection. After a «yes» it is cleared even if some
        // deletions failed, since `removeAll` passes over those.
        remove: async () => (await deleteSeveral(conversation, selected)) && clearSelection(),
      }),
      reply: selected.length === 1 ? () => startReply(first) : undefined,
      forward: () => forward(selected),
      clear: clearSelection,
    },
  }
}
