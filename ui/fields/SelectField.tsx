import { useState } from 'react'
import { View } from 'react-native'

import { Icon } from '../Icon'
import { fieldBox } from './InputFrame'
import { Pressable } from '../Pressable'
import { SelectSheet, type SelectSheetProps } from './SelectSheet'
import { SheetLayer } from '../sheets/SheetLayer'
import { Text } from '../Text'
import { PRESSED, TEXT, themedStyles, useTheme } from '../theme'

interface SelectFieldProps extends Omit<SelectSheetProps, 'onChoose'> {
  label?: string
  /** Shown while `value` is empty. */
  placeholder?: string
  onChange: (value: string) => void
  disabled?: boolean
}

/** A form field that holds one text from a list, chosen in a sheet with a search. */
export function SelectField({ label, placeholder, onChange, disabled = false, ...choice }: SelectFieldProps) {
  const theme = useTheme()
  const styles = useStyles()
  const [open, setOpen] = useState(false)
  const shown = choice.value || placeholder

  return (
    <View style={styles.column}>
      {!!label && <Text style={styles.label}>{label}</Text>}
      <Pressable
        label={[label, shown].filter(Boolean).join(', ')}
        aria-expanded={open}
        disabled={disabled}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [styles.field, pressed && PRESSED, disabled && styles.disabled]}
      >
        <Text numberOfLines={1} style={[styles.value, !choice.value && styles.placeholder]}>
          {shown}
        </Text>
        <View style={styles.chevron}>
          <Icon name="back" size={18} color={theme.muted} strokeWidth={2.2} />
        </View>
      </Pressable>
      <SheetLayer visible={open} label={label ?? placeholder} onClose={() => setOpen(false)}>
        <SelectSheet
          {...choice}
          onChoose={value => {
            onChange(value)
            setOpen(false)
          }}
        />
      </SheetLayer>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  column: { gap: 8 },
  label: TEXT.strong(theme),
  field: fieldBox(theme),
  disabled: { opacity: 0.5 },
  value: { ...TEXT.plain(theme), flex: 1 },
  placeholder: { color: theme.muted },
  chevron: { transform: [{ rotate: '180deg' }] },
}))
