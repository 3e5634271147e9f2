/*
 * Lists the steps as numbered rows and hands the title of a pressed one to the caller. It keeps no
 * state: each row compares its own place with the index, and from that come its colours and
 * whether it can be pressed.
 */
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { Pressable } from '@/ui/Pressable'
import { SIDE_NAV_W } from '@/ui/screen/layout'
import { Text } from '@/ui/Text'
import { DIMMED, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import type { StepTitle } from '../form/steps'

interface Props {
  title: string
  steps: StepTitle[]
  /**
   * Counted from 0, while the rows show numbers from 1.
   */
  index: number
  onPick: (step: StepTitle) => void
}

/** All steps beside the current one, on a wide window. It leads back only: the way on has its checks. */
export function StepColumn({ title, steps, index, onPick }: Props) {
  const styles = useStyles()
  // The column stands outside the Screen, so it adds the top inset itself.
  const { top } = useSafeAreaInsets()
  return (
    <View role="navigation" aria-label="Шаги" style={[styles.column, { paddingTop: top + 12 }]}>
      <Text style={styles.title}>{title}</Text>
      {steps.map((step, place) => {
        const isCurrent = place === index
        // With index 2, rows 1 to 3 can be pressed and the rest are disabled.
        const isAhead = place > index
        return (
          <Pressable
            key={step}
            label={`Шаг ${place + 1}: ${step}`}
            aria-selected={isCurrent}
            disabled={isAhead}
            onPress={() => onPick(step)}
            style={({ pressed }) => [styles.row, isCurrent && styles.currentRow, pressed && DIMMED]}
          >
            <Text style={[styles.words, styles.muted, isCurrent && styles.current]}>{place + 1}</Text>
            <Text style={[styles.words, isAhead && styles.muted, isCurrent && styles.current]}>{step}</Text>
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * In the rows, current is listed after muted, so its colour wins on the dark pill.
 */
const useStyles = themedStyles(theme => ({
  column: { width: SIDE_NAV_W, gap: 4, padding: 16, borderRightWidth: SHAPE.borderWidth, borderColor: theme.line },
  title: { ...TEXT.cardTitle(theme), marginBottom: 16, paddingHorizontal: 16 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 46,
    paddingHorizontal: 16,
    borderRadius: SHAPE.radiusPill,
  },
  currentRow: { backgroundColor: theme.ink },
  words: TEXT.strong(theme),
  muted: { color: theme.muted },
  current: { color: theme.bg },
}))
