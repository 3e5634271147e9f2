/*
 * Draws the bar above a chat: the way back, a face and a name with a line under it, and the
 * buttons for the chat. The title area may lead somewhere when pressed, which is worked out from
 * the props before anything is drawn. When the name would get too little width, the row wraps and
 * the buttons move beneath it. The top inset is added here, so the bar belongs at the upper edge
 * of its screen or pane.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { usePageTitle } from '@/lib/device/window/pageTitle'
import { openProfile } from '@/lib/people/person'
import { BackButton } from '@/ui/buttons/BackButton'
import { IconButton } from '@/ui/buttons/IconButton'
import { Avatar, type AvatarProps } from '@/ui/faces/Avatar'
import { Pressable } from '@/ui/Pressable'
import { goBack } from '@/ui/screen/goBack'
import { Text, useTextScale } from '@/ui/Text'
import { SHAPE, TEXT, type Theme, themedStyles } from '@/ui/theme'

export interface ChatHeaderProps {
  title?: string
  /**
   * Not shown when it merely repeats the title.
   */
  subtitle?: string
  /** Stands in the subtitle's place. */
  headerExtra?: ReactNode
  avatar?: Pick<AvatarProps, 'initials' | 'colorHex' | 'avatarUrl'>
  /** The title leads to this person, unless `onTitlePress` leads elsewhere. */
  peerId?: string
  onTitlePress?: () => void
  titleAccessibilityLabel?: string
  headerAction?: ReactNode
  onReport?: () => void
  /** Beside a list there is no way back. */
  asPane?: boolean
}

/** Shared with the bar that takes the header's place. */
export const headerBar = (theme: Theme) =>
  ({
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingBottom: 10,
    borderBottomWidth: SHAPE.borderWidth,
    borderBottomColor: theme.line,
  }) as const

/** With less than this for the name, the buttons go beneath it, as they do in large type. */
const NAME_WIDTH = 94
const FACE = 40
const GAP = 8

export function ChatHeader(props: ChatHeaderProps) {
  const { title = '', subtitle, headerExtra, avatar, peerId, onTitlePress, headerAction, onReport, asPane } = props
  const styles = useStyles()
  const { top } = useSafeAreaInsets()
  usePageTitle(title)
  // The part for the name grows with the text scale, the face does not. With a face it comes to 94
  // + 40 + 8 = 142 at scale 1, and to 141 + 48 = 189 at scale 1.5. The bar wraps when this width
  // no longer fits beside the buttons.
  const minWidth = NAME_WIDTH * useTextScale() + (avatar ? FACE + GAP : 0)

  // `onTitlePress` wins over `peerId`. With neither, `link` is falsy and nothing lies over the
  // title, so it stays plain text.
  const link = onTitlePress
    ? { label: props.titleAccessibilityLabel ?? title, onPress: onTitlePress }
    : peerId && {
        label: `Профиль: ${title}`,
        onPress: () => openProfile(peerId),
      }

  return (
    <View style={[styles.bar, { paddingTop: top + 6 }]}>
      {!asPane && <BackButton onPress={goBack} />}
      <View style={[styles.titleArea, { minWidth }]}>
        {avatar && <Avatar {...avatar} name={title} size={FACE} />}
        <View style={styles.words}>
          <Text role="heading" numberOfLines={2} style={styles.title}>
            {title}
          </Text>
          {headerExtra ||
            (!!subtitle && subtitle !== title && (
              <Text numberOfLines={1} style={styles.subtitle}>
                {subtitle}
              </Text>
            ))}
        </View>
        {/* Lies over the title: inside a button it would be no heading. */}
        {!!link && <Pressable {...link} style={StyleSheet.absoluteFill} />}
      </View>
      {(headerAction || onReport) && (
        <View style={styles.buttons}>
          {headerAction}
          {onReport && <IconButton icon="flag" size={20} label="Пожаловаться на собеседника" onPress={onReport} />}
        </View>
      )}
    </View>
  )
}

/**
 * `gap` must follow the spread of `headerBar`, whose 12 it replaces with 8. `flex-end` keeps the
 * buttons at the right when they wrap onto a line of their own. The words and the buttons are at
 * least as high as the face, so a single line of text is centred beside it.
 */
const useStyles = themedStyles(theme => ({
  bar: { ...headerBar(theme), flexWrap: 'wrap', alignItems: 'flex-start', justifyContent: 'flex-end', gap: GAP },
  titleArea: { flex: 1, flexDirection: 'row', gap: GAP },
  buttons: { minHeight: FACE, flexDirection: 'row', alignItems: 'center', gap: GAP },
  words: { flex: 1, minHeight: FACE, justifyContent: 'center' },
  title: TEXT.sectionTitle(theme),
  subtitle: TEXT.caption(theme),
}))
