import { TextField } from '@/ui/fields/TextField'

interface Props {
  value: string
  onChange: (value: string) => void
}

/** Looks for a participant by name. */
export const PeopleSearchField = ({ value, onChange }: Props) => (
  <TextField
    accessibilityLabel="Найти участника по имени"
    placeholder="Найти участника по имени"
    value={value}
    onChangeText={onChange}
    autoCorrect={false}
    dictatePrompt="Имя участника"
  />
)
