/*
 * A text field that adds its entry by the keyboard's done key or by a plus button.
 */
import type { TextInputProps } from 'react-native'

import { IconButton } from '@/ui/buttons/IconButton'
import { ActionField } from '@/ui/fields/ActionField'

interface Props extends Pick<TextInputProps, 'placeholder' | 'maxLength' | 'onChangeText'> {
  label: string
  value: string
  addLabel: string
  onAdd: () => void
}

/** Where the next entry of a list is typed. */
export function EntryField({ label, addLabel, onAdd, ...input }: Props) {
  // The button hides while the text is blank, but the done key still calls onAdd, so onAdd must
  // cope with blank text.
  return (
    <ActionField
      {...input}
      accessibilityLabel={label}
      returnKeyType="done"
      onSubmitEditing={onAdd}
      right={input.value.trim() !== '' && <IconButton size={18} icon="plus" label={addLabel} onPress={onAdd} />}
    />
  )
}
