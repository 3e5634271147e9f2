/*
 * Draws a field that is pressed rather than typed in: it shows the value it is given, or a muted
 * placeholder, and leaves the picking to onPress.
 */
import { fieldBox } from '@/ui/fields/InputFrame'
import { Icon, type IconName } from '@/ui/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { PRESSED, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { ForwardIcon } from '@/ui/ForwardIcon'

interface Props {
  icon: IconName
  /**
   * null while nothing is picked.
   */
  value: string | null
  placeholder: string
  onPress: () => unknown
}

/** A field whose value comes from one of the system's pickers. */
export function PickerField({ icon, value, placeholder, onPress }: Props) {
  const styles = useStyles()
  const { ink, muted } = useTheme()
  // Once there is a value, the placeholder is no longer drawn, so the label keeps it in front of
  // the value to tell which field this is.
  return (
    <Pressable
      label={value ? `${placeholder}: ${value}` : placeholder}
      onPress={onPress}
      style={({ pressed }) => [styles.box, pressed && PRESSED]}
    >
      <Icon name={icon} size={18} color={ink} />
      <Text numberOfLines={1} style={[styles.value, !value && { color: muted }]}>
        {value ?? placeholder}
      </Text>
      <ForwardIcon color={muted} />
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  box: fieldBox(theme),
  value: { ...TEXT.plain(theme), flex: 1 },
}))
