/** Finds people by name and gives each a role. It only edits the list: the form around it saves. */
import { View } from 'react-native'

import type { HelperAssignment } from '@/lib/people/helpers'
import type { PersonBasics } from '@/lib/records'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { PeoplePicker } from './PeoplePicker'
import { askRole, type ByRole, isEventWord, roleTitles } from './roleTitles'

/**
 * Compared with the caller's word exactly, so another form of the noun would fall through to the
 * texts about a place.
 */
const COMMUNITY = 'сообщество'

/**
 * What each role may do, as shown in the question. Event words are tested first, then the
 * community, and whatever remains is treated as a place.
 */
function abilitiesFor(what: string): ByRole {
  if (isEventWord(what)) return { admin: 'правит и приглашает', organizer: 'только приглашает' }
  return what === COMMUNITY
    ? { admin: 'правит, созывает, публикует', organizer: 'созывает и публикует' }
    : { admin: 'правит и проводит встречи', organizer: 'только проводит встречи' }
}

/**
 * Splits the cases just as abilitiesFor does, so a new kind or a change in a role's rights has to
 * be worded in both.
 */
function noteFor(what: string): string {
  if (isEventWord(what)) {
    return `Соорганизатор правит ${what} и приглашает, помощник только приглашает. Назначать других и удалять ${what} может только организатор.`
  }
  return what === COMMUNITY
    ? 'Организатор созывает встречи от имени сообщества и ведёт публикации, админ ещё и правит его. Назначать других и удалять сообщество может только собственник.'
    : 'Организатор проводит здесь свои встречи, админ ещё и правит место. Гости этих встреч видят адрес и домофон. Назначать других и удалять место может только собственник.'
}

interface Props {
  value: readonly HelperAssignment[]
  onChange: (helpers: HelperAssignment[]) => void
  /** What is helped with, in the accusative: "встречу", "поездку", "сообщество", "место". */
  what: string
}

/**
 * Keeps no list of its own: adding and removing both hand a new array to onChange and leave value
 * untouched.
 */
export function HelperPicker({ value, onChange, what }: Props) {
  const styles = useStyles()
  const titles = roleTitles(what)

  // Nobody is added until a role is chosen. A null role means the question was left, and the false
  // returned then keeps the typed name in PeoplePicker, while true lets it clear the field for the
  // next search.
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
