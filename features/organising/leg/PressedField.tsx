import type { ReactNode } from 'react'
import { View } from 'react-native'

import { fieldBox } from '@/ui/fields/InputFrame'
import { Icon, type IconName } from '@/ui/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  label: string
  icon: IconName
  value?: string | null
  placeholder: string
  spoken: string
  error?: string
  /** A button of its own at the field's end. */
  tool?: ReactNode
  onPress: () => unknown
}

/** Looks like a text field, but its value is picked. */
export function PressedField({ label, icon, value, placeholder, spoken, error, tool, onPress }: Props) {
  const styles = useStyles()
  const { ink, muted } = useTheme()
  return (
    <View style={styles.column}>
      <Text style={styles.label}>{label}</Text>
      <View style={[styles.box, !!error && styles.failed]}>
        <Pressable label={spoken} onPress={onPress} style={({ pressed }) => [styles.content, pressed && DIMMED]}>
          <Icon name={icon} size={20} color={value ? ink : muted} />
          <Text numberOfLines={1} style={[styles.value, !value && styles.placeholder]}>
            {value || placeholder}
          </Text>
        </Pressable>
        {tool}
      </View>
      {!!error && (
        <Text role="alert" style={styles.error}>
          {error}
        </Text>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  column: { gap: 8 },
  label: TEXT.strong(theme),
  box: fieldBox(theme),
  failed: { borderColor: theme.danger },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch', gap: 10 },
  value: { ...TEXT.plain(theme), flex: 1 },
  placeholder: { color: theme.muted },
  error: { ...TEXT.caption(theme), color: theme.danger },
}))
