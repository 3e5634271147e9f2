/*
 * Lays out one row with emoji, title and detail, and an optional action at its end. Given press,
 * the content becomes a button; the action stays its sibling, not its child, so pressing one does
 * not press the other.
 */
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  emoji: string
  title: string
  detail: string
  /** Makes the row a button. */
  press?: { label: string; onPress: () => void }
  /** A button of its own at the row's end. */
  action?: ReactNode
}

/** A leg, a stay or a setting in the plan of a trip. */
export function PlanRow({ emoji, title, detail, press, action }: Props) {
  const styles = useStyles()
  // Built once, so that the pressable and the plain row look alike. The emoji is decoration and
  // kept from screen readers.
  const content = (
    <>
      <Text aria-hidden style={styles.emoji}>
        {emoji}
      </Text>
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.detail}>{detail}</Text>
      </View>
    </>
  )
  return (
    <View style={styles.row}>
      {press ? (
        <Pressable {...press} accessibilityHint={detail} style={({ pressed }) => [styles.content, pressed && DIMMED]}>
          {content}
        </Pressable>
      ) : (
        <View style={styles.content}>{content}</View>
      )}
      {action}
    </View>
  )
}

/**
 * The vertical padding sits on the content and not on the row, which makes it part of the area
 * that can be pressed. The content takes the width that the action leaves.
 */
const useStyles = themedStyles(theme => ({
  row: { ...outlinedCard(theme), flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12 },
  emoji: TEXT.cardTitle(theme),
  words: { flex: 1, gap: 2 },
  title: TEXT.strong(theme),
  detail: TEXT.hint(theme),
}))
