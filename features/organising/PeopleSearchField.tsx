/*
 * Gives the shared search field its wording for participants; the caller keeps the text, and
 * autocorrection leaves names alone.
 */
import { SearchField } from '@/ui/fields/SearchField'

interface Props {
  value: string
  onChange: (value: string) => void
}

/** Looks for a participant by name. */
export const PeopleSearchField = ({ value, onChange }: Props) => (
  <SearchField
    placeholder="Найти участника по имени"
    value={value}
    onChangeText={onChange}
    autoCorrect={false}
    dictatePrompt="Имя участника"
  />
)
