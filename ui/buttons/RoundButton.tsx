/*
 * A raised pill of 40 by 40 around one icon, pressed through `Pressable`. The handler is passed on
 * as it is, so if it returns a promise, further presses wait until that settles.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native'

import { Icon, type IconName } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { DISABLED, PRESSED, raisedPill, themedStyles, useTheme } from '../theme'

interface Props {
  icon: IconName
  iconSize?: number
  iconStroke?: number
  /** In degrees, clockwise: by 180, "back" points forward. */
  iconAngle?: number
  /** What a screen reader says. */
  label: string
  onPress: () => void
  disabled?: boolean
  /** Sinks into its shadow under the finger. */
  sinks?: boolean
  style?: StyleProp<ViewStyle>
  testID?: string
}

/** The icon button of top bars. */
export function RoundButton({
  icon,
  iconSize = 22,
  iconStroke,
  iconAngle = 0,
  label,
  onPress,
  disabled = false,
  sinks = false,
  style,
  testID,
}: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  // The pressed and disabled looks come after the caller's `style`, so they win where both set the
  // same property. The slop of 10 widens the reach from 40 to 60 each way. The angle turns a view
  // inside the button, not the button itself, so the pill keeps its place and shape.
  return (
    <Pressable
      testID={testID}
      label={label}
      onPress={onPress}
      disabled={disabled}
      hitSlop={10}
      style={({ pressed }) => [styles.button, style, pressed && sinks && PRESSED, disabled && DISABLED]}
    >
      <View style={iconAngle !== 0 && { transform: [{ rotate: `${iconAngle}deg` }] }}>
        <Icon name={icon} size={iconSize} color={ink} strokeWidth={iconStroke} />
      </View>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  button: { ...raisedPill(theme), width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
}))
