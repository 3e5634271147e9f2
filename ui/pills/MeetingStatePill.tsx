/** A small dark pill that says where a meeting stands; nothing at all while there is nothing to say. */
import { type StyleProp, View, type ViewStyle } from 'react-native'

import { type MeetingPhase, meetingPillLabel } from '@/lib/activities/phases'
import type { TimeInput } from '@/lib/text/format'

import { Text } from '../Text'
import { Fonts, SHAPE, themedStyles, Type } from '../theme'

interface MeetingStatePillProps {
  phase: MeetingPhase
  startsAt?: TimeInput
  now?: TimeInput
  /** Stands in for the phase's own text. */
  label?: string
  style?: StyleProp<ViewStyle>
}

export function MeetingStatePill({ phase, startsAt, now, label, style }: MeetingStatePillProps) {
  const styles = useStyles()
  const text = label ?? phaseText(phase, startsAt, now)
  if (!text) return null
  return (
    <View testID="meeting-state-pill" style={[styles.pill, style]}>
      <Text style={styles.text}>{text}</Text>
    </View>
  )
}

function phaseText(phase: MeetingPhase, startsAt?: TimeInput, now?: TimeInput): string | null {
  // The eve names the start.
  if (startsAt === undefined && phase === 'eve') return null
  return meetingPillLabel(phase, startsAt ?? 0, now)
}

const useStyles = themedStyles(theme => ({
  pill: {
    alignSelf: 'flex-start',
    paddingVertical: 4,
    paddingHorizontal: 10,
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.ink,
  },
  text: { fontFamily: Fonts.semiBold, fontSize: Type.caption, lineHeight: 16, color: theme.bg },
}))
