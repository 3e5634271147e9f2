/*
 * Draws one notification, with the answers passed as children below it. A row that can be pressed
 * has two layers: a button fills it and carries the spoken label, while the content above is
 * hidden from screen readers and lets touches through. Without onPress there is no button, and the
 * content takes over the label and the row's actions.
 */
import { type ReactNode, use } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Notification } from '@/lib/records'
import { formatInboxTime } from '@/lib/text/format'
import { Avatar } from '@/ui/faces/Avatar'
import { DashedCircle } from '@/ui/faces/DashedCircle'
import { Icon } from '@/ui/icons/Icon'
import { Pressable, RowActions } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { notificationIcon } from './rules'

/**
 * Sizes the avatar or the circle in its place, sets the least height of the texts and centres the
 * dot, so these move together.
 */
const PICTURE = 44
const DOT = 8

interface Props {
  item: Notification
  /** Any moment of it. */
  today: number
  isNew: boolean
  /** Without it the row can't be pressed. */
  onPress?: () => void
  /** The answers that can be given in place. */
  children?: ReactNode
}

export function NotificationRow({ item, today, isNew, onPress, children }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Comes from context and is spread on the content only when the row has no button.
  const rowActions = use(RowActions)
  const { title, body, actor } = item
  // Without a title the body moves up to be the headline, and no detail is left. A body that
  // repeats the title is dropped as well, so the same words aren't shown or read twice.
  const headline = title || body
  const detail = title && body !== title ? body : ''
  const time = formatInboxTime(item.createdAt, today)
  // Empty parts are filtered out before joining: a new notification without detail reads as
  // 'Новое', headline and time, with no stray comma.
  const label = [isNew && 'Новое', headline, detail, time].filter(Boolean).join(', ')
  return (
    <View style={styles.row}>
      {onPress && (
        // Lies under the whole row, so that the answers stay buttons of their own.
        <Pressable
          label={label}
          onPress={onPress}
          style={({ pressed }) => [StyleSheet.absoluteFill, pressed && styles.pressed]}
        />
      )}
      <View
        // Without the button, this is where a screen reader finds the row and its deletion.
        {...(onPress
          ? { 'aria-hidden': true }
          : { accessible: true, role: 'group', 'aria-label': label, tabIndex: 0, ...rowActions })}
        style={[styles.content, onPress && styles.overButton]}
      >
        {isNew && <View role="img" aria-label="Новое" style={styles.dot} />}
        {actor ? (
          <Avatar {...actor} size={PICTURE} tone="ink" />
        ) : (
          <DashedCircle size={PICTURE}>
            <Icon name={notificationIcon(item)} size={20} color={ink} />
          </DashedCircle>
        )}
        <View style={styles.texts}>
          <View style={styles.head}>
            <Text balanced numberOfLines={2} style={[styles.headline, isNew && styles.newHeadline]}>
              {headline}
            </Text>
            <Text style={styles.time}>{time}</Text>
          </View>
          {!!detail && (
            <Text numberOfLines={2} style={styles.detail}>
              {detail}
            </Text>
          )}
        </View>
      </View>
      {children}
    </View>
  )
}

/**
 * The dot is centred on the picture: (44 - 8) / 2 = 18 from the top. Its left of -14 counts from
 * the content, which the row's padding sets in by 8, so the dot begins 6 outside the row; a parent
 * that clips closely would cut it. `overButton` is what lets a press on the texts reach the button
 * beneath them.
 */
const useStyles = themedStyles(theme => ({
  row: { gap: 10, paddingVertical: 12, paddingHorizontal: 8, backgroundColor: theme.bg },
  pressed: { borderRadius: SHAPE.radiusCard, backgroundColor: theme.panel },
  content: { flexDirection: 'row', gap: 12 },
  overButton: { pointerEvents: 'none' },
  dot: {
    position: 'absolute',
    top: (PICTURE - DOT) / 2,
    left: -14,
    width: DOT,
    height: DOT,
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.ink,
  },
  texts: { flex: 1, minHeight: PICTURE, justifyContent: 'center', gap: 2 },
  head: { flexDirection: 'row', alignItems: 'baseline', gap: 10 },
  headline: { ...TEXT.plain(theme), flex: 1, lineHeight: 20 },
  newHeadline: { fontFamily: Fonts.black },
  time: TEXT.caption(theme),
  detail: { ...TEXT.note(theme), lineHeight: 19 },
}))
