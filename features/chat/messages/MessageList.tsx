/** The messages of a conversation, the newest at the bottom. Only those on the screen are drawn. */
import { FlashList, type FlashListRef, type ListRenderItemInfo } from '@shopify/flash-list'
import { type Ref, useImperativeHandle, useRef, useState } from 'react'
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { useLatest } from '@/lib/async/useLatest'
import { useToday } from '@/lib/async/useNow'
import { hapticSelection } from '@/lib/device/haptics'
import { focusOn } from '@/lib/device/window/focus'
import type { IsoTime, Message } from '@/lib/records'
import { formatChatDay, isSameDay } from '@/lib/text/format'
import { RoundButton } from '@/ui/buttons/RoundButton'
import { ListCell } from '@/ui/lists/ListCell'
import { ListScroller } from '@/ui/lists/ListScroller'
import { CenteredPill } from '@/ui/messages/CenteredPill'
import { PhotoViewer } from '@/ui/photos/PhotoViewer'
import { CountBadge } from '@/ui/pills/CountBadge'
import { Spinner } from '@/ui/states/Spinner'
import { Spoken } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { isMine, isTemporary, keyOf, spokenOf } from '../conversation/messageRules'
import { MessageRow } from './MessageRow'
import type { RowActions } from './rowActions'
import { useStickToBottom } from './useStickToBottom'

export interface MessageListHandle {
  showNewest: () => void
}

interface Props {
  ref: Ref<MessageListHandle>
  messages: Message[]
  /** When the user came to the chat: what is left unsent from before is no news. */
  openedAt: IsoTime
  /** Null while the list is at its bottom. */
  unseen: number | null
  isLoadingOlder: boolean
  /** Undefined while nothing is being selected. */
  selectedKeys?: string[]
  showSenderNames?: boolean
  actions: RowActions
  onOlder: () => void
  onAtBottom: (isAtBottom: boolean) => void
}

export function MessageList(props: Props) {
  const styles = useStyles()
  return (
    <>
      {props.messages.length > 0 ? (
        <Messages {...props} />
      ) : (
        <View style={styles.empty}>
          <Text style={styles.note}>Сообщений пока нет. Начните разговор!</Text>
        </View>
      )}
      <Arrival {...props} />
    </>
  )
}

/**
 * Lets a screen reader say the newest message that has come since the list was opened, and what didn't get away. Of the
 * user's own it says photos and polls: those show only once the service has them.
 */
function Arrival({ messages, openedAt }: Pick<Props, 'messages' | 'openedAt'>) {
  const userId = useAuth().user?.id
  const newest = messages.findLast(message => !isMine(message, userId) || message.imageUrl || message.poll)
  const [seqAtFirst] = useState(newest?.seq ?? 0)
  const unsent = messages.findLast(message => isTemporary(message) && message.createdAt >= openedAt)
  const [failedId, setFailedId] = useState('')
  // Held through its retries, which would have it said again.
  if (unsent?.status === 'failed' && unsent.id !== failedId) setFailedId(unsent.id)
  return (
    <>
      <Spoken>{newest && newest.seq > seqAtFirst && spokenOf(newest, isMine(newest, userId))}</Spoken>
      <Spoken>{unsent?.id === failedId && 'Не отправлено'}</Spoken>
    </>
  )
}

const FROM_BOTTOM = { startRenderingFromBottom: true }

/** A row is reused for another message of its own side and build only: then little but its words changes. */
const buildOf = ({ kind, mine, poll, imageUrl, replyTo, linkPreview }: Message) =>
  [kind, mine, !!poll, !!imageUrl, !!replyTo, !!linkPreview].join()

function Messages(props: Props) {
  const { ref, messages, unseen, isLoadingOlder, selectedKeys, showSenderNames, actions, onOlder, onAtBottom } = props
  const styles = useStyles()
  const userId = useAuth().user?.id
  const today = useToday()
  const list = useRef<FlashListRef<Message>>(null)
  /** All as they were when one was opened: the list lets older pages go. */
  const [photos, setPhotos] = useState<{ opened: string; urls: string[] }>()
  const { onLayout, onScroll, showNewest } = useStickToBottom(list, messages, onAtBottom)
  useImperativeHandle(ref, () => ({ showNewest }))
  const goToNewest = async () => {
    await showNewest()
    focusOn(messages.at(-1)?.id)
  }

  const openPhoto = useLatest((opened: string) =>
    setPhotos({ opened, urls: messages.flatMap(({ imageUrl }) => imageUrl || []) }),
  )
  const jumpTo = useLatest((messageId: string) => {
    const index = messages.findIndex(({ id }) => id === messageId)
    if (index < 0) return
    hapticSelection()
    const scrolling = list.current?.scrollToIndex({ index, viewPosition: 0.5, animated: true })
    scrolling?.then(() => focusOn(messageId)).catch(() => {})
  })

  // A day's pill ends the row before it, and the oldest day's hangs above its row, over the header: an older page then
  // changes the height of no row on the screen.
  const renderRow = ({ item, index }: ListRenderItemInfo<Message>) => {
    const next = messages[index + 1]
    return (
      <>
        {index === 0 && (
          <View style={styles.oldestDay}>
            <CenteredPill text={formatChatDay(item.createdAt, today)} />
          </View>
        )}
        {item.kind === 'system' ? (
          <Text style={styles.note}>{item.text}</Text>
        ) : (
          <MessageRow
            message={item}
            mine={isMine(item, userId)}
            selected={selectedKeys?.includes(keyOf(item))}
            showSenderName={showSenderNames}
            actions={actions}
            openPhoto={openPhoto}
            jumpTo={jumpTo}
          />
        )}
        {next && !isSameDay(item.createdAt, next.createdAt) && (
          <CenteredPill text={formatChatDay(next.createdAt, today)} />
        )}
      </>
    )
  }

  return (
    <View style={styles.list} onLayout={onLayout}>
      {/* Before the messages: the keyboard would have to pass them all. */}
      {unseen !== null && (
        <View style={styles.toNewest}>
          <RoundButton icon="chevronDown" label="К последнему сообщению" onPress={goToNewest} sinks />
          {unseen > 0 && <CountBadge count={unseen} style={styles.unseen} />}
        </View>
      )}
      <FlashList
        ref={list}
        testID="messages"
        data={messages}
        keyExtractor={keyOf}
        getItemType={buildOf}
        renderItem={renderRow}
        CellRendererComponent={ListCell}
        renderScrollComponent={ListScroller}
        ListHeaderComponent={<View style={styles.header}>{isLoadingOlder && <Spinner tone="muted" />}</View>}
        maintainVisibleContentPosition={FROM_BOTTOM}
        onStartReached={onOlder}
        onStartReachedThreshold={0.4}
        onScroll={onScroll}
        scrollEventThrottle={32}
        keyboardShouldPersistTaps="handled"
      />
      <PhotoViewer
        visible={!!photos}
        publicUrl={photos?.opened}
        urls={photos?.urls}
        onClose={() => setPhotos(undefined)}
      />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  list: { flex: 1 },
  empty: { flex: 1, justifyContent: 'center', overflow: 'hidden' },
  note: { ...TEXT.hint(theme), paddingVertical: 8, paddingHorizontal: 32, textAlign: 'center' },
  header: { height: 72, paddingTop: 8 },
  oldestDay: { position: 'absolute', bottom: '100%', left: 0, right: 0 },
  toNewest: { position: 'absolute', right: 16, bottom: 12, zIndex: 1 },
  unseen: { position: 'absolute', top: -12, right: -4, pointerEvents: 'none' },
}))
