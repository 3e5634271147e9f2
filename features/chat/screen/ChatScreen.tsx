/** The one screen of all conversations. A pane says which chat it is and what stands around the messages. */
import { type ReactNode, useRef, useState } from 'react'
import { View } from 'react-native'

import type { ChatCalls } from '@/lib/chats/api'
import { useBottomInset } from '@/ui/keyboard/useKeyboard'
import { QuickReplies, type QuickReply } from '@/ui/pills/QuickReplies'
import { Footer } from '@/ui/screen/Footer'
import { Screen } from '@/ui/screen/Screen'
import { ListState } from '@/ui/states/ListState'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { outlinedPill, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { SelectionFooter, SelectionHeader } from '../actions/SelectionBar'
import { useMessageActions } from '../actions/useMessageActions'
import { Composer } from '../composer/Composer'
import { EditBar, ReplyBar } from '../composer/ComposerBars'
import { useAttachments } from '../composer/useAttachments'
import { keyOf } from '../conversation/messageRules'
import { chatKeyOf } from '../conversation/storage'
import { useConversation } from '../conversation/useConversation'
import { MessageList, type MessageListHandle } from '../messages/MessageList'
import { ChatHeader, type ChatHeaderProps } from './ChatHeader'

/** What a route, or the list of chats beside it, tells a pane. Another chat needs another `key`. */
export interface ChatPaneProps {
  id: string
  /** What the opener already knows the chat by. */
  name?: string
  /**
   * Handed to `useConversation` as its second argument; a missing value counts as false there.
   */
  asPane?: boolean
}

/**
 * The whole object goes on to `useConversation`, `useMessageActions`, `useAttachments` and
 * `ChatTop`, so a field added here reaches them too.
 */
interface Props extends ChatCalls, ChatHeaderProps {
  topSlot?: ReactNode
  /**
   * Stays while messages are selected, unlike the composer, and goes only when the chat is denied
   * or closed.
   */
  aboveComposer?: ReactNode
  /** A tap sends the label. */
  quickReplies?: QuickReply[]
  /**
   * When true, the pills show only in a loaded chat with no messages. Left out, they show whenever
   * the user can write, even during loading.
   */
  quickRepliesWhenEmpty?: boolean
  emptyCaption?: string
  showSenderNames?: boolean
  /** The user may not write here: this stands in place of the messages and the composer. */
  closed?: { composerHint: string; body: ReactNode } | null
}

/**
 * Three hooks share one conversation: `useConversation` supplies the view state, while the actions
 * and the attachments work on the object it returns. They run before `closed` is looked at, so a
 * closed chat still goes through them and only its drawing differs.
 */
export function ChatScreen(props: Props) {
  const { topSlot, aboveComposer, quickReplies = [], quickRepliesWhenEmpty, emptyCaption, closed } = props
  const styles = useStyles()
  // Pads the selection footer by at least 10: an inset of 0 gives 10, an inset of 34 gives 34.
  const bottom = useBottomInset()
  // Null until the messages are drawn, since the spinner and the error states have no list. That
  // is why calls through it use `?.`.
  const list = useRef<MessageListHandle>(null)
  // Taken once per mount and kept through re-renders. A pane reused for another chat without a new
  // `key` would keep the time of the first one.
  const [openedAt] = useState(() => new Date().toISOString())
  const [view, conversation] = useConversation(props, props.asPane ?? false)
  const actions = useMessageActions(conversation, view.messages, props)
  const attachments = useAttachments(conversation, props, () => list.current?.showNewest())

  const { selection, replyTarget, edited } = actions
  // Stays false while loading or after a failure, so an unknown history is not presented as an
  // empty chat.
  const isEmpty = view.state === 'ready' && view.messages.length === 0
  // Loading and failed chats can still be written to; only a selection or a denied chat takes the
  // composer away.
  const canWrite = !selection && view.state !== 'denied'
  // Its author may have changed it since.
  const answered = replyTarget && (view.messages.find(one => keyOf(one) === keyOf(replyTarget)) ?? replyTarget)

  // Shared by the composer and the quick replies, so a tapped pill also carries the current reply
  // target and closes the reply bar.
  const send = (text: string) => {
    // A second tap during sending and a text of spaces alone both end here, with the reply target
    // untouched.
    if (view.isSending || !text.trim()) return
    // Not awaited: the reply bar closes and the list moves to the newest message without waiting
    // for the service. The target passed is the one picked, not the refreshed copy in `answered`,
    // which only feeds the bar.
    void conversation.send(text.trim(), replyTarget)
    actions.cancelReply()
    list.current?.showNewest()
  }

  // `closed` wins over every view state, so a closed chat shows neither a spinner nor a load
  // error.
  const renderBody = () => {
    if (closed) return closed.body
    switch (view.state) {
      case 'loading':
        return <Spinner fill />
      case 'denied':
        return <ListState emptyTitle="Чат недоступен" emptyHint="Чат видят только участники." />
      case 'failed':
        return <ListState failed errorTitle="Не удалось загрузить переписку" onRetry={conversation.retry} />
      case 'ready':
        return (
          <MessageList
            ref={list}
            messages={view.messages}
            openedAt={openedAt}
            unseen={view.unseen}
            isLoadingOlder={view.isLoadingOlder}
            selectedKeys={selection?.keys}
            showSenderNames={props.showSenderNames}
            actions={actions.ofRows}
            onOlder={conversation.loadOlder}
            onAtBottom={conversation.setAtBottom}
          />
        )
    }
  }

  // An edit hides the reply bar, so at most one of the two is shown. The selection bar and the
  // composer also exclude each other, because `canWrite` is false during a selection. In a denied
  // chat the rule above the footer goes together with the composer.
  const footer = closed ? (
    <Footer minBottom={10}>
      <View style={styles.closedBox}>
        <Text style={styles.muted}>{closed.composerHint}</Text>
      </View>
    </Footer>
  ) : (
    <View style={[styles.footer, canWrite && styles.ruled]}>
      {edited && <EditBar message={edited} onCancel={actions.cancelEdit} />}
      {!edited && answered && <ReplyBar message={answered} onCancel={actions.cancelReply} />}
      {!!aboveComposer && view.state !== 'denied' && <View style={styles.inset}>{aboveComposer}</View>}
      {!!emptyCaption && isEmpty && <Text style={[styles.muted, styles.inset]}>{emptyCaption}</Text>}
      {canWrite && quickReplies.length > 0 && (isEmpty || !quickRepliesWhenEmpty) && (
        <View style={styles.quickReplies}>
          <QuickReplies replies={quickReplies} disabled={view.isSending} onPick={({ label }) => send(label)} />
        </View>
      )}
      {selection && (
        <SelectionFooter onReply={selection.reply} onForward={selection.forward} paddingBottom={Math.max(bottom, 10)} />
      )}
      {canWrite && (
        <Composer
          chatKey={chatKeyOf(props.match)}
          edited={edited}
          justAnswered={actions.justAnswered}
          isSending={view.isSending}
          isSendingPhoto={attachments.isSendingPhoto}
          onAttach={attachments.open}
          onSend={send}
          onSaveEdit={actions.saveEdit}
        />
      )}
    </View>
  )

  // The sheets and the menu sit outside the body, so a change of view state does not unmount them.
  return (
    <Screen fullWidth header={<ChatTop {...props} selection={selection} />} footer={footer}>
      {topSlot}
      <View style={styles.body}>{renderBody()}</View>
      {attachments.sheets}
      {actions.menu}
    </Screen>
  )
}

interface ChatTopProps extends ChatHeaderProps {
  /**
   * Derived from the hook, so a change to what a selection holds is checked here by the compiler.
   */
  selection: ReturnType<typeof useMessageActions>['selection']
}

/** The bar over selected messages is as high as the header that it replaces: they stay where they are. */
function ChatTop({ selection, ...header }: ChatTopProps) {
  // Kept here and not in the header, because the header unmounts when a selection starts and its
  // measured height must outlive it. Until the first layout it is 0, which sets no minimum.
  const [minHeight, setMinHeight] = useState(0)
  if (!selection) {
    return (
      <View onLayout={({ nativeEvent }) => setMinHeight(nativeEvent.layout.height)}>
        <ChatHeader {...header} />
      </View>
    )
  }
  const { keys, actions, clear } = selection
  return <SelectionHeader count={keys.length} actions={actions} onClose={clear} minHeight={minHeight} />
}

const useStyles = themedStyles(theme => ({
  body: { flex: 1 },
  footer: { gap: 8 },
  ruled: { paddingTop: 8, borderTopWidth: SHAPE.borderWidth, borderTopColor: theme.line },
  inset: { paddingHorizontal: 16 },
  quickReplies: { paddingLeft: 16 },
  muted: { ...TEXT.hint(theme), textAlign: 'center' },
  closedBox: { ...outlinedPill(theme), minHeight: 46, justifyContent: 'center', borderStyle: 'dashed' },
}))
