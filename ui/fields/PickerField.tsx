import type { ReactNode } from 'react'
import { View } from 'react-native'

import { ForwardIcon } from '../icons/ForwardIcon'
import { Icon, type IconName } from '../icons/Icon'
import { Pressable, type PressableProps } from '../Pressable'
import { Text } from '../Text'
import { PRESSED, TEXT, themedStyles, useTheme } from '../theme'
import { fieldBox } from './InputFrame'

interface Props extends Pick<PressableProps, 'disabled' | 'aria-expanded' | 'onPress'> {
  label?: string
  icon?: IconName
  value?: string | null
  /** Shown while there is no value. */
  placeholder?: string
  /** What a screen reader says in place of the field's words. */
  spoken?: string
  error?: string
  /** A button of its own in place of the chevron. */
  tool?: ReactNode
}

/** Looks like a text field, but its value is picked: in a sheet, or in one of the system's dialogs. */
export function PickerField({ label, icon, value, placeholder, spoken, error, tool, ...pressable }: Props) {
  const styles = useStyles()
  const { ink, muted } = useTheme()
  const shown = value || placeholder
  // Without a label only the placeholder tells what the value is.
  const name = label ?? (value && placeholder)

  return (
    <View style={styles.column}>
      {!!label && <Text style={styles.label}>{label}</Text>}
      <View style={styles.line}>
        <Pressable
          {...pressable}
          label={spoken ?? [name, shown].filter(Boolean).join(', ')}
          style={({ pressed }) => [
            styles.box,
            !!tool && styles.besideTool,
            !!error && styles.failed,
            pressed && PRESSED,
            pressable.disabled && styles.disabled,
          ]}
        >
          {icon && <Icon name={icon} size={18} color={value ? ink : muted} />}
          <Text numberOfLines={value ? 1 : 2} style={[styles.value, !value && styles.placeholder]}>
            {shown}
          </Text>
          {!tool && <ForwardIcon color={muted} />}
        </Pressable>
        {/* Lies over the box: a button can't stand inside another. */}
        {!!tool && <View style={styles.tool}>{tool}</View>}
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
  line: { justifyContent: 'center' },
  box: { ...fieldBox(theme), height: 'auto', minHeight: 52, paddingVertical: 8 },
  besideTool: { paddingRight: 44 },
  failed: { borderColor: theme.danger },
  disabled: { opacity: 0.5 },
  value: { ...TEXT.plain(theme), flex: 1 },
  placeholder: { color: theme.muted },
  tool: { position: 'absolute', right: 16 },
  error: { ...TEXT.caption(theme), color: theme.danger },
}))
