import { type StyleProp, View, type ViewStyle } from 'react-native'

import { Text } from '../Text'
import { TEXT, themedStyles } from '../theme'
import { Toggle } from './Toggle'

export interface ToggleRowProps {
  title: string
  hint: string
  value: boolean
  disabled?: boolean
  onChange: (value: boolean) => void
  /** The row's frame; it has none of its own. */
  style?: StyleProp<ViewStyle>
}

/** A setting that only its switch changes, not a tap on its words as in `SwitchRow`. */
export function ToggleRow({ title, hint, value, disabled, onChange, style }: ToggleRowProps) {
  const styles = useStyles()
  return (
    <View style={[styles.row, style]}>
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text balanced style={styles.hint}>
          {hint}
        </Text>
      </View>
      <Toggle accessibilityLabel={title} value={value} disabled={disabled} onValueChange={onChange} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  words: { flex: 1, gap: 2 },
  title: TEXT.strong(theme),
  hint: TEXT.hint(theme),
}))
