/** Ready-made chat replies as a row of pills that scrolls sideways. */
import { ScrollView } from 'react-native'

import { delay } from '@/lib/async/waiting'
import { DOUBLE_TAP_MS } from '@/lib/device/taps/doubleTap'

import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { DISABLED, Fonts, hardShadow, outlinedPill, PRESSED, themedStyles, Type } from '../theme'

export interface QuickReply {
  key: string
  label: string
  /** Highlighted. */
  primary?: boolean
}

interface QuickRepliesProps {
  replies: QuickReply[]
  onPick: (reply: QuickReply) => void
  disabled?: boolean
}

export function QuickReplies({ replies, onPick, disabled }: QuickRepliesProps) {
  const styles = useStyles()
  if (replies.length === 0) return null

  // Takes no press for the time of a double tap: its second half would send the reply again.
  const pick = (reply: QuickReply) => {
    onPick(reply)
    return delay(DOUBLE_TAP_MS)
  }

  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      // A reply is taken while the keyboard is up, and the keyboard stays.
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={styles.content}
    >
      {replies.map(reply => (
        <Pressable
          key={reply.key}
          label={reply.label}
          testID={`quick-reply-${reply.key}`}
          disabled={disabled}
          onPress={() => pick(reply)}
          style={({ pressed }) => [
            styles.pill,
            reply.primary && styles.primary,
            pressed && PRESSED,
            disabled && DISABLED,
          ]}
        >
          <Text style={[styles.label, reply.primary && styles.primaryLabel]}>{reply.label}</Text>
        </Pressable>
      ))}
    </ScrollView>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexGrow: 0 },
  content: { gap: 8, paddingRight: 8, paddingBottom: 4 },
  pill: {
    ...outlinedPill(theme),
    minHeight: 36,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
    backgroundColor: theme.surface,
    // The row would cut off a ring that stood outside.
    outlineOffset: -6,
  },
  primary: { backgroundColor: theme.btn, outlineColor: theme.btnInk, ...hardShadow(theme) },
  label: { fontFamily: Fonts.semiBold, fontSize: Type.label, color: theme.ink },
  primaryLabel: { color: theme.btnInk },
}))
