/** What the user is doing with a conversation's messages: the open menu, the selection, a reply, an edit. */
import { useRouter } from 'expo-router'
import { useState } from 'react'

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

import type { Conversation } from '../conversation/createConversation'
import { isMine, keyOf } from '../conversation/messageRules'
import type { RowActions } from '../messages/rowActions'
import { ACTIONS, type ActionName, forwardOf, joinedTexts, menuActions, selectionActions } from './offeredActions'
import { deleteOne, deleteSeveral, edit, react, vote } from './sendActions'

const asMenu = <Name extends ActionName>(names: Name[], acts: Record<Name, () => unknown>): MenuAction[] =>
  names.map(name => ({ ...ACTIONS[name as ActionName], onPress: acts[name] }))

export function useMessageActions(conversation: Conversation, messages: Message[], calls: ChatCalls) {
  const router = useRouter()
  const userId = useAuth().user?.id
  const { setForward } = usePending()
  const [pressed, setPressed] = useState<{ message: Message; anchor: Anchor | null }>()
  const [replyTarget, setReplyTarget] = useState<Message>()
  /** The first is open, if there is one. The others failed meanwhile, and wait with what was typed. */
  const [edits, setEdits] = useState<(Message | undefined)[]>([])
  const [edited] = edits
  const [selectedKeys, setSelectedKeys] = useState<string[]>([])

  const rights = { userId, canEdit: !!calls.editMessage, canDelete: !!calls.deleteMessage }
  // A selected message may have been deleted since.
  const selected = selectedKeys.length > 0 ? messages.filter(message => selectedKeys.includes(keyOf(message))) : []
  const [first] = selected

  const clearSelection = () => setSelectedKeys([])
  useBackKey(first && clearSelection)

  const startEdit = (message: Message) => {
    setReplyTarget(undefined)
    setEdits(([, ...failed]) => {
      const others = failed.filter(edit => edit?.id !== message.id)
      return [failed.find(edit => edit?.id === message.id) ?? message, ...others]
    })
    clearSelection()
  }
  // The next one opens, unless its message has been deleted by now.
  const endEdit = () => setEdits(([, ...failed]) => failed.filter(edit => messages.some(({ id }) => id === edit?.id)))
  const startReply = (message: Message) => {
    setReplyTarget(message)
    clearSelection()
  }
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
      setSelectedKeys(keys => toggled(keys, keyOf(message)))
    },
    react: (message, emoji) => react(conversation, message, emoji),
    vote: (message, optionIds) => vote(conversation, message, optionIds),
    retry: conversation.flush,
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
    cancelReply: () => setReplyTarget(undefined),

    edited,
    cancelEdit: endEdit,
    async saveEdit(text: string, isWritingOn: () => boolean): Promise<void> {
      endEdit()
      if (!edited || (await edit(conversation, edited, text))) return
      setEdits(others => {
        // One of the same message that was begun since knows better.
        if (others.some(other => other?.id === edited.id)) return others
        const isFieldTaken = others.length === 0 && isWritingOn()
        return [...(isFieldTaken ? [undefined] : others), { ...edited, text }]
      })
    },

    selection: first && {
      keys: selected.map(keyOf),
      actions: asMenu(selectionActions(selected, rights), {
        edit: () => startEdit(first),
        copy: () => {
          void copyText(joinedTexts(selected))
          clearSelection()
        },
        forward: () => forward(selected),
        remove: async () => (await deleteSeveral(conversation, selected)) && clearSelection(),
      }),
      reply: selected.length === 1 ? () => startReply(first) : undefined,
      forward: () => forward(selected),
      clear: clearSelection,
    },
  }
}
