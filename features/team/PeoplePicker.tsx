/*
 * Shows the chosen people as removable chips and, beneath them, a search for more. The parent owns
 * the chosen list, and only the typed text lives here. That text drives the search, the results
 * are narrowed to people not yet chosen, and a press goes to onAdd, whose answer decides whether
 * the text is cleared.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useSearch } from '@/lib/async/search'
import { searchPeople } from '@/lib/people/circle'
import { whichPerson } from '@/lib/people/person'
import type { PersonBasics } from '@/lib/records'
import { Avatar } from '@/ui/faces/Avatar'
import { PersonChip } from '@/ui/faces/PersonChip'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Icon } from '@/ui/icons/Icon'
import { PillRow } from '@/ui/pills/PillRow'
import { ChosenCount } from '@/ui/states/Spoken'
import { useTheme } from '@/ui/theme'

import { HelperSearchField } from './HelperSearchField'

interface Props {
  /**
   * Ids must be distinct: they are the keys of the chips and tell who is already taken.
   */
  chosen: readonly { person: PersonBasics; detail?: string }[]
  /** Answers whether the person was taken: the search then begins anew. */
  onAdd: (person: PersonBasics) => boolean | Promise<boolean>
  onRemove: (person: PersonBasics) => void
}

/** The people who are chosen for something, and a search by name for more. */
export function PeoplePicker({ chosen, onAdd, onRemove }: Props) {
  const { ink } = useTheme()
  const [text, setText] = useState('')
  const search = useSearch(text, searchPeople)
  const found = search.found ?? []
  // Worked out on each render, so somebody removed from the chosen is offered again without a new
  // search. The field below gets the unfiltered search, so it doesn't claim that nobody was found
  // when all the matches are chosen.
  const offered = found.filter(({ id }) => chosen.every(({ person }) => person.id !== id))

  // Here text is what stood in the field at the press. If it was «ма» and the field now holds
  // «маша», the longer text stays; if it is still «ма», it is cleared.
  const add = async (person: PersonBasics) => {
    // By then the next name may stand there.
    if (await onAdd(person)) setText(typed => (typed === text ? '' : typed))
  }

  return (
    <View style={styles.picker}>
      {chosen.length > 0 && (
        <PillRow>
          {chosen.map(({ person, detail }) => (
            <PersonChip
              key={person.id}
              face={<Avatar {...person} size={24} />}
              name={person.name}
              detail={detail}
              onRemove={() => onRemove(person)}
            />
          ))}
        </PillRow>
      )}
      <ChosenCount of={chosen} />
      <HelperSearchField placeholder="Найти по имени" value={text} onChange={setText} search={search} />
      <View>
        {offered.map(person => (
          <PersonLine
            key={person.id}
            person={person}
            detail={whichPerson(person)}
            size={34}
            mark={<Icon name="plus" size={20} color={ink} />}
            onPress={() => add(person)}
          />
        ))}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({ picker: { gap: 12 } })
