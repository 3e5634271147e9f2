/** Finds people by name and gives each a role. It only edits the list: the form around it saves. */
import { View } from 'react-native'

import type { HelperAssignment } from '@/lib/people/helpers'
import type { PersonBasics } from '@/lib/records'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { PeoplePicker } from './PeoplePicker'
import { askRole, type ByRole, isEventWord, roleTitles } from './roleTitles'

const COMMUNITY = 'сообщество'

const abilitiesFor = (what: string): ByRole =>
  what === COMMUNITY
    ? { admin: 'правит и созывает встречи', organizer: 'только созывает встречи' }
    : { admin: 'правит и приглашает', organizer: 'только приглашает' }

function noteFor(what: string): string {
  if (what === COMMUNITY) {
    return 'Админ правит сообщество и созывает встречи от его имени, организатор только созывает. Назначать других и удалять сообщество может только собственник.'
  }
  return isEventWord(what)
    ? `Соорганизатор правит ${what} и приглашает, помощник только приглашает. Назначать других и удалять ${what} может только организатор.`
    : `Админ правит ${what} и приглашает, организатор только приглашает. Назначать других и удалять ${what} может только собственник.`
}

interface Props {
  value: readonly HelperAssignment[]
  onChange: (helpers: HelperAssignment[]) => void
  /** What is helped with, in the accusative: "встречу", "поездку", "сообщество", "место". */
  what: string
}

export function HelperPicker({ value, onChange, what }: Props) {
  const styles = useStyles()
  const titles = roleTitles(what)

  const add = async (user: PersonBasics) => {
    const role = await askRole(
      { title: 'Кем назначить?', message: `Что сможет ${user.name}.` },
      titles,
      abilitiesFor(what),
    )
    if (role) onChange([...value, { user, role }])
    return role !== null
  }

  return (
    <View style={styles.picker}>
      <Text style={styles.note}>{noteFor(what)}</Text>
      <PeoplePicker
        chosen={value.map(({ user, role }) => ({ person: user, detail: titles[role] }))}
        onAdd={add}
        onRemove={({ id }) => onChange(value.filter(({ user }) => user.id !== id))}
      />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  picker: { gap: 12 },
  note: TEXT.hint(theme),
}))
