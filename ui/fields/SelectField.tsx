import { useState } from 'react'
import { View } from 'react-native'

import { SheetLayer } from '../sheets/SheetLayer'
import { PickerField } from './PickerField'
import { SelectSheet, type SelectSheetProps } from './SelectSheet'

interface SelectFieldProps extends Omit<SelectSheetProps, 'onChoose'> {
  label?: string
  /** Shown while `value` is empty. */
  placeholder?: string
  onChange: (value: string) => void
  disabled?: boolean
}

/** A form field that holds one text from a list, chosen in a sheet with a search. */
export function SelectField({ label, placeholder, onChange, disabled = false, ...choice }: SelectFieldProps) {
  const [open, setOpen] = useState(false)
  return (
    <View>
      <PickerField
        label={label}
        value={choice.value}
        placeholder={placeholder}
        aria-expanded={open}
        disabled={disabled}
        onPress={() => setOpen(true)}
      />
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
