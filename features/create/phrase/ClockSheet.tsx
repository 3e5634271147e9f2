/*
 * Shows a sheet that picks a clock time on two wheels, one for hours and one for minutes. It
 * starts from the form's time, and both wheels edit one pending value held by usePendingChoice: a
 * tap replaces that value with a copy in which one part has changed. The buttons below get their
 * handlers from the same hook. A wheel keeps no state of its own; it shows the number it is given
 * and works out both neighbours from it with the step function.
 */
import { View } from 'react-native'

import { type ClockTime, stepHour, stepMinute } from '@/lib/activities/create/times'
import { twoDigits } from '@/lib/text/format'
import { TextLink } from '@/ui/buttons/TextLink'
import { SheetFrame } from '@/ui/sheets/SheetFrame'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import { EVENING } from '../form/when'
import { CancelDone, type SheetProps } from './sheetParts'
import { usePendingChoice } from './usePendingChoice'

interface Props extends SheetProps {
  time: ClockTime | null
  onPick: (time: ClockTime) => void
}

export function ClockSheet({ visible, onClose, time, onPick }: Props) {
  const styles = useStyles()
  // A null time starts at EVENING, so the wheels have numbers to show. What is left in `answers`
  // must include the onCancel and onDone that CancelDone requires.
  const { chosen, choose, ...answers } = usePendingChoice(time ?? EVENING, onPick, onClose)
  return (
    <SheetFrame visible={visible} onClose={onClose} title="Во сколько?">
      <View style={styles.clock}>
        <Wheel name="Часы" value={chosen.h} step={stepHour} write={String} onChange={h => choose({ ...chosen, h })} />
        <Text style={styles.digits}>:</Text>
        <Wheel
          name="Минуты"
          value={chosen.m}
          step={stepMinute}
          write={twoDigits}
          onChange={m => choose({ ...chosen, m })}
        />
      </View>
      <CancelDone {...answers} />
    </SheetFrame>
  )
}

interface WheelProps {
  name: string
  value: number
  /**
   * Called with -1 and 1 for the two neighbours. What follows the last number is up to this
   * function, as the wheel checks no bounds.
   */
  step: (value: number, by: number) => number
  write: (value: number) => string
  onChange: (value: number) => void
}

/** A number between its neighbours; a tap on one of them turns to it. */
function Wheel({ name, value, step, write, onChange }: WheelProps) {
  const styles = useStyles()
  // The spoken text names the wheel as well, such as «Часы: 20», because a bare number does not
  // say what it would change.
  const neighbour = (other: number) => (
    <TextLink
      label={write(other)}
      spoken={`${name}: ${write(other)}`}
      hitSlop={0}
      onPress={() => onChange(other)}
      textStyle={styles.neighbour}
    />
  )
  return (
    <View style={styles.wheel}>
      {neighbour(step(value, -1))}
      <View style={styles.box}>
        <Text aria-live="polite" style={styles.digits}>
          {write(value)}
        </Text>
      </View>
      {neighbour(step(value, 1))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  clock: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 12 },
  wheel: { minWidth: 92 },
  box: { ...outlinedCard(theme), alignItems: 'center', paddingVertical: 8 },
  digits: { ...TEXT.hero(theme), fontSize: 34 },
  neighbour: { ...TEXT.title(theme), paddingVertical: 12, textAlign: 'center', color: theme.muted },
}))
