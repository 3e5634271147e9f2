import { View } from 'react-native'

import type { Activity } from '@/lib/records'
import { Pressable } from '@/ui/Pressable'
import { TextWithSigns } from '@/ui/TextWithSigns'
import { PRESSED, raisedPill, TEXT, themedStyles } from '@/ui/theme'

import { cardButton } from './cardTexts'

interface Props {
  activity: Activity
  now: number
  onOpen: (activity: Activity) => void
  /** Without it the button opens the meeting. */
  onJoin?: (activity: Activity) => void
  blocked: boolean
}

/** The button of a card: joins, leaves, or says why there is nothing to press. */
export function JoinButton({ activity, now, onOpen, onJoin, blocked }: Props) {
  const styles = useStyles()
  const { label, spoken = label, press } = cardButton(activity, now, onJoin !== undefined)
  const text = (
    <TextWithSigns maxFontSizeMultiplier={1.4} style={[styles.label, !press && styles.still]}>
      {label}
    </TextWithSigns>
  )
  if (!press) return <View style={styles.button}>{text}</View>

  const act = press === 'open' ? onOpen : (onJoin ?? onOpen)
  return (
    <Pressable
      // The second half of a double tap must not leave again.
      key={press}
      label={spoken}
      accessibilityHint={blocked && press === 'join' ? 'Сначала разбор прошлой встречи' : activity.title}
      hitSlop={8}
      // Hands no promise on: the button would wait for it, perhaps on a card that shows another meeting by then.
      onPress={() => void act(activity)}
      style={({ pressed }) => [styles.button, pressed && PRESSED]}
    >
      {text}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  button: {
    ...raisedPill(theme),
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 20,
  },
  label: TEXT.strong(theme),
  still: { color: theme.muted },
}))
