/** Finds people by name and gives each a role. It only edits the list: the form around it saves. */
import { useState } from 'react'
import { View } from 'react-native'

import { useSearch } from '@/lib/async/search'
import type { PersonBasics } from '@/lib/records'
import { searchPeople } from '@/lib/social/circle'
import type { HelperAssignment } from '@/lib/social/helpers'
import { Avatar } from '@/ui/faces/Avatar'
import { PersonChip } from '@/ui/faces/PersonChip'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Icon } from '@/ui/Icon'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { askRole, type ByRole, isEventWord, roleTitles } from './roleTitles'
import { HelperSearchField } from './team/HelperSearchField'

/**
 * Compared with the what prop letter for letter: any other form of the word gets the general
 * wording.
 */
const COMMUNITY = 'сообщество'

/**
 * Explains each role in the question that askRole puts. It says in short what noteFor says at
 * length, so a change in what a role may do concerns both.
 */
const abilitiesFor = (what: string): ByRole =>
  what === COMMUNITY
    ? { admin: 'правит и созывает встречи', organizer: 'только созывает встречи' }
    : { admin: 'правит и приглашает', organizer: 'только приглашает' }

/**
 * Has three wordings: for a community, for an event and for anything else. The last two put the
 * word into the sentence as it comes, which is why it has to be in the accusative. With "место"
 * the admin "правит место и приглашает".
 */
function noteFor(what: string): string {
  if (what === COMMUNITY) {
    return 'Админ правит сообщество и созывает встречи от его имени, организатор только созывает. Назначать других и удалять сообщество может только собственник.'
  }
  return isEventWord(what)
    ? `Соорганизатор правит ${what} и приглашает, помощник только приглашает. Назначать других и удалять ${what} может только организатор.`
    : `Админ правит ${what} и приглашает, организатор только приглашает. Назначать других и удалять ${what} может только собственник.`
}

interface Props {
  /**
   * The list belongs to the form; the picker keeps no copy of it.
   */
  value: readonly HelperAssignment[]
  /**
   * Receives a whole new list after each addition or removal, never the old one changed in place.
   */
  onChange: (helpers: HelperAssignment[]) => void
  /** What is helped with, in the accusative: "встречу", "поездку", "сообщество", "место". */
  what: string
}

export function HelperPicker({ value, onChange, what }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const [text, setText] = useState('')
  // People already on the list are left out of the results, so nobody is added from them twice.
  // With "a" on the list and "a" and "b" found, only "b" is offered. A role is therefore changed
  // by removing the person and adding them again.
  const found = useSearch(text, searchPeople).items.filter(({ id }) => value.every(({ user }) => user.id !== id))
  const titles = roleTitles(what)

  const add = async (user: PersonBasics) => {
    // The person joins the list only once a role is chosen, because an entry can't exist without
    // one.
    const role = await askRole(
      { title: 'Кем назначить?', message: `Что сможет ${user.name}.` },
      titles,
      abilitiesFor(what),
    )
    // Without a role nothing changes: the search text stays, and another person can be tapped
    // straight away.
    if (!role) return
    onChange([...value, { user, role }])
    // Cleared only after someone was added, which leaves the field ready for the next name.
    setText('')
  }

  return (
    <View style={styles.picker}>
      <Text style={styles.note}>{noteFor(what)}</Text>
      {value.length > 0 && (
        <View style={styles.chips}>
          {value.map(({ user, role }) => (
            <PersonChip
              key={user.id}
              face={<Avatar {...user} size={24} />}
              name={user.name}
              detail={titles[role]}
              onRemove={() => onChange(value.filter(helper => helper.user.id !== user.id))}
            />
          ))}
        </View>
      )}
      <HelperSearchField placeholder="Найти по имени" value={text} onChange={setText} />
      <View>
        {found.map(person => (
          <PersonLine
            key={person.id}
            person={person}
            size={34}
            mark={<Icon name="plus" size={20} color={ink} />}
            onPress={() => add(person)}
          />
        ))}
      </View>
    </View>
  )
}

/**
 * The chips wrap onto further lines, so a long list of helpers grows downwards.
 */
const useStyles = themedStyles(theme => ({
  picker: { gap: 12 },
  note: TEXT.hint(theme),
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
}))
