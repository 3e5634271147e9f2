import type { StyleProp, ViewStyle } from 'react-native'

import { Icon, type IconName } from '../Icon'
import { Pressable } from '../Pressable'
import { hardShadow, PRESSED, SHAPE, themedStyles, useTheme } from '../theme'

interface Props {
  icon: IconName
  iconSize?: number
  /** What a screen reader says. */
  label: string
  onPress: () => void
  /** Sinks into its shadow under the finger. */
  sinks?: boolean
  style?: StyleProp<ViewStyle>
  testID?: string
}

/** The icon button of top bars. */
export function RoundButton({ icon, iconSize = 22, label, onPress, sinks = false, style, testID }: Props) {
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
      <Icon name={icon} size={iconSize} color={ink} />
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  button: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    ...hardShadow(theme),
  },
}))
