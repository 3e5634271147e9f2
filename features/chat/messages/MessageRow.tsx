/** One message in the list: its bubble at its side, what stands under it, and the ways to get at it. */
import { memo, useRef } from 'react'
import { StyleSheet, View } from 'react-native'

import { hapticSelection } from '@/lib/device/haptics'
import type { Message } from '@/lib/records'
import { holdForMenu } from '@/ui/gestures/holdForMenu'
import { measureAnchor } from '@/ui/messages/measureAnchor'
import { SwipeToReply } from '@/ui/messages/SwipeToReply'
import { Pill } from '@/ui/pills/Pill'
import { Pressable } from '@/ui/Pressable'

import { SelectionMark } from '../actions/SelectionBar'
import { spokenOf } from '../conversation/messageRules'
import { Bubble } from './Bubble'
import { MessageFacts } from './MessageFacts'
import type { ListActions, RowActions } from './rowActions'

interface Props extends ListActions {
  message: Message
  mine: boolean
  /** Undefined while nothing is being selected. */
  selected?: boolean
  showSenderName?: boolean
  actions: RowActions
}

/**
 * While `selected` is undefined the bubble answers touches itself; once it is a boolean, the
 * column turns inert and `SelectionCover` takes the touches in its place. `memo` compares props
 * one by one, so a caller that builds a new `actions`, `openPhoto` or `jumpTo` at each render
 * makes this row draw again.
 */
export const MessageRow = memo(function MessageRow({ selected, actions, ...bubble }: Props) {
  const { message, mine } = bubble
  const held = useRef<View>(null)
  // False also means selecting, with this row not picked, so a plain truth test of `selected`
  // would drop the mark and the cover from unpicked rows.
  const isSelecting = selected !== undefined

  // Serves both the bubble and the cover. The anchor is measured on the bubble through `held` in
  // either case, so a hold on the cover still places the menu by the message. The menu opens only
  // when the measuring calls back.
  const openMenu = () => {
    hapticSelection()
    measureAnchor(held.current, anchor => actions.openMenu(message, anchor))
  }

  // The message id sits on the bubble or on the cover, never on both, so an element looked up by
  // id is the one that can be used at that moment. Swiping stops during a selection, as do the
  // actions inside the column.
  return (
    <SwipeToReply enabled={!isSelecting} onReply={() => actions.reply(message)}>
      <View style={styles.row}>
        {isSelecting && <SelectionMark on={selected} />}
        <View
          // Only browsers know `inert`.
          aria-hidden={isSelecting}
          {...(isSelecting && { inert: true })}
          style={[styles.column, mine && styles.mine]}
        >
          <Bubble
            {...bubble}
            ref={held}
            id={isSelecting ? undefined : message.id}
            onMenu={openMenu}
            onVote={optionIds => actions.vote(message, optionIds)}
          />
          <MessageFacts message={message} mine={mine} onReact={emoji => actions.react(message, emoji)} />
          {mine && message.status === 'failed' && (
            <Pill size="sm" label="Повторить" spoken="Повторить отправку" onPress={() => actions.resend(message)} />
          )}
        </View>
        {isSelecting && <SelectionCover {...bubble} selected={selected} onToggle={actions.toggle} onMenu={openMenu} />}
      </View>
    </SwipeToReply>
  )
})

interface CoverProps extends Pick<Props, 'message' | 'mine'> {
  selected: boolean
  onToggle: (message: Message) => void
  onMenu: () => void
}

/** Lies over the whole row: a tap on a photo, a link or a poll selects like any other. */
const SelectionCover = ({ message, mine, selected, onToggle, onMenu }: CoverProps) => (
  <Pressable
    {...holdForMenu(onMenu)}
    id={message.id}
    role="checkbox"
    label={spokenOf(message, mine)}
    aria-checked={selected}
    onPress={() => onToggle(message)}
    style={[StyleSheet.absoluteFill, styles.cover]}
  />
)

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 4, paddingHorizontal: 16 },
  column: { maxWidth: '78%', flexShrink: 1, alignItems: 'flex-start', gap: 3 },
  mine: { marginLeft: 'auto', alignItems: 'flex-end' },
  cover: { outlineOffset: -2 },
})
