/*
 * Shows a dashed row that gives way to a search section, and hands each person picked there to the
 * caller's `onAdd`. The open flag lives in the outer component and the typed text in the inner
 * one, so closing the section unmounts the search, and opening it again starts from an empty
 * field.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { HelperSearchField } from '@/features/team/HelperSearchField'
import { useSearch } from '@/lib/async/search'
import { withoutKnown } from '@/lib/async/usePages'
import { searchPeople } from '@/lib/people/circle'
import { whichPerson } from '@/lib/people/person'
import type { PersonBasics } from '@/lib/records'
import { ActionRow } from '@/ui/buttons/ActionRow'
import { TextLink } from '@/ui/buttons/TextLink'
import { Section } from '@/ui/cards/Section'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Icon } from '@/ui/icons/Icon'
import { useTheme } from '@/ui/theme'

const TITLE = 'Добавить участников'

interface Props {
  /** Members and those who ask to be: neither are offered. */
  known: PersonBasics[]
  /**
   * Only the line of this person is disabled; the others can still be pressed.
   */
  busyId?: string
  /**
   * Resolves to whether the person was added: true lets the field be cleared, false leaves the
   * text for another try.
   */
  onAdd: (person: PersonBasics) => Promise<boolean>
}

/** A button that opens into a search among all users. */
export function AddMembers(props: Props) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <View style={{ paddingBottom: 14 }}>
      {isOpen ? (
        <Section title={TITLE} right={<TextLink label="Готово" onPress={() => setIsOpen(false)} />}>
          <PeopleSearch {...props} />
        </Section>
      ) : (
        <ActionRow dashed icon="userPlus" label={TITLE} onPress={() => setIsOpen(true)} />
      )}
    </View>
  )
}

function PeopleSearch({ known, busyId, onAdd }: Props) {
  const { ink } = useTheme()
  const [text, setText] = useState('')
  const search = useSearch(text, searchPeople)
  // Without a result yet there is nothing to map, so an empty list stands in.
  const found = search.found ?? []

  // `text` is what the field held in the render where the line was pressed, `typed` is what it
  // holds once the adding is done. Pressed under "Анна", the field is emptied if it still says
  // "Анна", and left alone if "Борис" has been typed since.
  async function add(person: PersonBasics): Promise<void> {
    // By then the next name may stand there.
    if (await onAdd(person)) setText(typed => (typed === text ? '' : typed))
  }

  return (
    <View style={{ gap: 8 }}>
      <HelperSearchField placeholder="Найти по имени" value={text} onChange={setText} search={search} />
      {withoutKnown(found, known).map(person => (
        <PersonLine
          key={person.id}
          person={person}
          detail={whichPerson(person)}
          size={40}
          spoken={`Добавить: ${person.name}`}
          mark={<Icon name="plus" size={20} color={ink} />}
          disabled={person.id === busyId}
          onPress={() => add(person)}
        />
      ))}
    </View>
  )
}
