import { type StyleProp, View, type ViewStyle } from 'react-native'

import { Icon, type IconName } from '../Icon'
import { Pressable } from '../Pressable'
import { PRESSED, raisedPill, themedStyles, useTheme } from '../theme'

interface Props {
  icon: IconName
  iconSize?: number
  /** Turns the icon round, and nothing else: "back" then points forward. */
  turned?: boolean
  /** What a screen reader says. */
  label: string
  onPress: () => void
  /** Sinks into its shadow under the finger. */
  sinks?: boolean
  style?: StyleProp<ViewStyle>
  testID?: string
}

/** The icon button of top bars. */
export function RoundButton({
  icon,
  iconSize = 22,
  turned = false,
  label,
  onPress,
  sinks = false,
  style,
  testID,
}: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  return (
    <Pressable
      testID={testID}
      label={label}
      onPress={onPress}
      hitSlop={10}
      style={({ pressed }) => [styles.button, style, pressed && sinks && PRESSED]}
    >
      <View style={turned && styles.turned}>
        <Icon name={icon} size={iconSize} color={ink} />
      </View>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  button: { ...raisedPill(theme), width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  turned: { transform: [{ rotate: '180deg' }] },
}))
