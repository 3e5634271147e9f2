/*
 * Lets the owner search for people and turn one into a helper, and provides the row that the list
 * of candidates uses as well. The typed text drives the search, while the team state filters the
 * results, sends the invitation and answers whether the person was appointed.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { useSearch } from '@/lib/async/search'
import { searchPeople } from '@/lib/people/circle'
import { whichPerson } from '@/lib/people/person'
import type { PersonBasics } from '@/lib/records'
import { RowButton } from '@/ui/buttons/RowButton'
import { Section } from '@/ui/cards/Section'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { HelperSearchField } from '../HelperSearchField'
import type { TeamState } from './useTeam'

const RECRUIT = 'Позвать вести вместе'

/** Where the owner finds helpers among everybody. Those who go follow beneath. */
export function Recruiting({ team }: { team: TeamState }) {
  const styles = useStyles()
  const [text, setText] = useState('')
  const search = useSearch(text, searchPeople)
  const found = search.found ?? []

  // The answer is false when the question was left, the invitation failed or the rights weren't
  // given, and the typed text then stays.
  const bringIn = async (person: PersonBasics) => {
    // By then the next name may stand there.
    if (await team.inviteAndAppoint(person)) setText(typed => (typed === text ? '' : typed))
  }

  // The filter drops the owner, the helpers and the candidates, who have lines of their own on the
  // page, so nobody is offered twice. Every row is disabled while a change is running.
  return (
    <Section title={team.helpers.length === 0 ? 'Кого позвать вести вместе' : RECRUIT}>
      <Text style={styles.caption}>Найти по имени</Text>
      <HelperSearchField placeholder="Имя или никнейм" value={text} onChange={setText} search={search} />
      <View>
        {found.filter(team.isOutsider).map(person => (
          <RecruitLine
            key={person.id}
            person={person}
            detail={whichPerson(person)}
            disabled={team.busy}
            onRecruit={bringIn}
          />
        ))}
      </View>
    </Section>
  )
}

interface LineProps {
  person: PersonBasics
  detail?: string
  /** The one to press first. */
  accent?: boolean
  disabled: boolean
  /**
   * The row neither awaits nor reads the result, so plain and async handlers both fit.
   */
  onRecruit: (person: PersonBasics) => unknown
}

/**
 * Buttons in a list carry the same words, so the spoken label adds the person's name.
 */
export function RecruitLine({ person, detail, accent, disabled, onRecruit }: LineProps) {
  return (
    <PersonLine
      person={person}
      detail={detail}
      detailLines={2}
      wraps
      action={
        <RowButton
          label={RECRUIT}
          spoken={`${RECRUIT}: ${person.name}`}
          wide
          accent={accent}
          disabled={disabled}
          onPress={() => onRecruit(person)}
        />
      }
    />
  )
}

const useStyles = themedStyles(theme => ({ caption: TEXT.hint(theme) }))
