import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import { Pressable, type PressableProps } from '../Pressable'
import { Text } from '../Text'
import { Fonts, SHAPE, TEXT, themedStyles, Type } from '../theme'
import { Avatar, type AvatarProps } from './Avatar'

interface Props extends Pick<PressableProps, 'onPress' | 'disabled' | 'testID'>, Pick<AvatarProps, 'size' | 'tone'> {
  person: AvatarProps & { name: string }
  nameLines?: number
  /** Stands under the name. */
  detail?: string
  detailLines?: number
  /** Spoken in place of the name; the detail follows it as a hint. */
  spoken?: string
  /** A button with a press of its own. */
  action?: ReactNode
  /** The action is wide: where it would leave the name no room, it goes below. */
  wraps?: boolean
  /** An icon, a spinner or a word that belongs to the row: a press on it is a press on the row. */
  mark?: ReactNode
  style?: StyleProp<ViewStyle>
}

/** A person in a list: face, name, a line under it, and something at the right end. */
export function PersonLine({
  person,
  size,
  tone,
  detail,
  nameLines = 1,
  detailLines = 1,
  spoken,
  action,
  wraps,
  mark,
  style,
  ...pressable
}: Props) {
  const styles = useStyles()
  const isPressable = !!pressable.onPress
  return (
    <View style={[styles.row, wraps && styles.wrapping, style]}>
      {isPressable && (
        // Lies under the whole row, so that the action beside the name stays a button of its own.
        <Pressable
          {...pressable}
          label={spoken ?? [person.name, detail].filter(Boolean).join(', ')}
          accessibilityHint={spoken && detail}
          style={({ pressed }) => [StyleSheet.absoluteFill, pressed && styles.pressed]}
        />
      )}
      <View aria-hidden={isPressable} style={[styles.person, wraps && styles.roomy]}>
        <Avatar {...person} size={size} tone={tone} />
        <View style={styles.words}>
          <Text numberOfLines={nameLines} style={styles.name}>
            {person.name}
          </Text>
          {!!detail && (
            <Text balanced numberOfLines={detailLines} style={styles.detail}>
              {detail}
            </Text>
          )}
        </View>
        {mark}
      </View>
      {action}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 8 },
  wrapping: { flexWrap: 'wrap', justifyContent: 'flex-end', rowGap: 4 },
  pressed: { borderRadius: SHAPE.radiusCard, backgroundColor: theme.panel },
  person: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, pointerEvents: 'none' },
  roomy: { minWidth: 180 },
  words: { flex: 1 },
  name: { ...TEXT.strong(theme), lineHeight: 20 },
  detail: { fontFamily: Fonts.medium, fontSize: Type.caption, lineHeight: 16, color: theme.muted },
}))
