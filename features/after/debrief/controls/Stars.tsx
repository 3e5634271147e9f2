/** A rating from 1 to 5, in two looks. Pressing the chosen one asks to take it back, with `null`. */
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedPill, TEXT, themedStyles, useTheme } from '@/ui/theme'

import type { Rating } from '../answers'

/**
 * Typed as Rating[], so a pressed number reaches onChange without a cast.
 */
const RATINGS: Rating[] = [1, 2, 3, 4, 5]

interface Props {
  value: number | null
  onChange: (value: Rating | null) => void
}

/**
 * Holds the behaviour both looks share, and leaves only the drawing to draw. Every rating up to
 * the value counts as reached: a value of 3 fills 1, 2 and 3, while aria-selected marks 3 alone. A
 * null value is compared as 0, so nothing is reached. The row keeps no state, so it changes only
 * when the caller feeds the new value back.
 */
function Scale({ value, onChange, draw }: Props & { draw: (isReached: boolean, rating: Rating) => ReactNode }) {
  const styles = useStyles()
  return (
    <View style={styles.row}>
      {RATINGS.map(rating => (
        <Pressable
          key={rating}
          label={`Оценка ${rating} из 5`}
          aria-selected={rating === value}
          onPress={() => onChange(rating === value ? null : rating)}
          style={({ pressed }) => pressed && DIMMED}
        >
          {draw(rating <= (value ?? 0), rating)}
        </Pressable>
      ))}
    </View>
  )
}

/** For a meeting. */
export function StarRow(props: Props) {
  // The stars differ only in being filled or not, so the rating that Scale also passes to draw is
  // ignored here.
  const { ink } = useTheme()
  return (
    <Scale
      {...props}
      draw={isReached => <Icon name="star" size={44} strokeWidth={1.1} color={ink} fill={isReached} />}
    />
  )
}

/** For a person: digits in circles. */
export function Stars(props: Props) {
  // A reached circle turns to ink, so its digit switches to the background colour to stay
  // readable.
  const styles = useStyles()
  return (
    <Scale
      {...props}
      draw={(isReached, rating) => (
        <View style={[styles.circle, isReached && styles.reached]}>
          <Text style={[styles.digit, isReached && styles.reachedDigit]}>{rating}</Text>
        </View>
      )}
    />
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', gap: 8 },
  circle: { ...outlinedPill(theme), width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  reached: { backgroundColor: theme.ink },
  digit: TEXT.strong(theme),
  reachedDigit: { color: theme.bg },
}))
