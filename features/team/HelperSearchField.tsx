import { TextField } from '@/ui/fields/TextField'
import { Icon } from '@/ui/icons/Icon'
import { useTheme } from '@/ui/theme'

interface Props {
  placeholder: string
  value: string
  onChange: (value: string) => void
}

/** Looks for somebody among all users. */
export function HelperSearchField({ placeholder, value, onChange }: Props) {
  const { muted } = useTheme()
  return (
    <TextField
      accessibilityLabel="Найти по имени"
      placeholder={placeholder}
      value={value}
      onChangeText={onChange}
      autoCapitalize="none"
      returnKeyType="done"
      left={<Icon name="userPlus" size={20} color={muted} />}
    />
  )
}
