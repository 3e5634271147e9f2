/*
 * Builds a setting from `ChoiceRow` in its switch role and draws the track and thumb at the right
 * end. These only mirror `value`: a press hands the opposite to `onChange`, and the picture
 * changes once the caller passes the new value back.
 */
import { View } from 'react-native'

import { outlinedPill, SHAPE, themedStyles } from '../theme'
import { ChoiceRow } from './ChoiceRow'

interface Props {
  title: string
  hint: string
  value: boolean
  onChange: (value: boolean) => void
}

/** A setting that a tap anywhere on its row turns on and off. */
export function SwitchRow({ title, hint, value, onChange }: Props) {
  const styles = useStyles()
  return (
    <ChoiceRow
      role="switch"
      title={title}
      hint={hint}
      checked={value}
      onPress={() => onChange(!value)}
      right={
        <View style={[styles.track, value && styles.trackOn]}>
          <View style={[styles.thumb, value && styles.thumbOn]} />
        </View>
      }
    />
  )
}

/**
 * The track gets its height from the thumb, 18 plus twice 3 of padding, and `flex-end` moves the
 * thumb to the right.
 */
const useStyles = themedStyles(theme => ({
  track: { ...outlinedPill(theme), width: 46, padding: 3 },
  trackOn: { alignItems: 'flex-end', backgroundColor: theme.ink },
  thumb: { width: 18, height: 18, borderRadius: SHAPE.radiusPill, backgroundColor: theme.ink },
  thumbOn: { backgroundColor: theme.bg },
}))
