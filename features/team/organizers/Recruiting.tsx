import { useState } from 'react'
import { View } from 'react-native'

import { useSearch } from '@/lib/async/search'
import { searchPeople } from '@/lib/people/circle'
import type { PersonBasics } from '@/lib/records'
import { RowButton } from '@/ui/buttons/RowButton'
import { Section } from '@/ui/cards/Section'
import { PersonLine } from '@/ui/faces/PersonLine'
import { FailedRow } from '@/ui/states/FailedRow'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { HelperSearchField } from '../HelperSearchField'
import type { TeamState } from './useTeam'

const RECRUIT = 'Позвать вести вместе'

/** Where the owner finds helpers: among those who go, or among everybody. */
export function Recruiting({ team }: { team: TeamState }) {
  const styles = useStyles()
  const [text, setText] = useState('')
  const search = useSearch(text, searchPeople)
  const found = search.found ?? []
  const { helpers, members, candidates, nouns, busy } = team
  const isAlone = helpers.length === 0

  const bringIn = async (person: PersonBasics) => {
    // By then the next name may stand there.
    if (await team.inviteAndAppoint(person)) setText(typed => (typed === text ? '' : typed))
  }

  return (
    <Section title={isAlone ? 'Кого позвать вести вместе' : RECRUIT}>
      <View>
        {candidates.map((member, index) => (
          <PersonLine
            key={member.id}
            person={member}
            detail={`идёт на ${nouns.accusative}`}
            detailLines={2}
            wraps
            action={
              <RowButton
                label={RECRUIT}
                wide
                accent={isAlone && index === 0}
                disabled={busy}
                onPress={() => team.appoint(member)}
              />
            }
          />
        ))}
        {members.state === 'failed' && <FailedRow onRetry={members.reload} />}
        {members.data && candidates.length === 0 && (
          <Text style={styles.note}>Пока некого звать: помощником становится тот, кто уже идёт или приглашён.</Text>
        )}
      </View>
      <Text style={styles.caption}>Найти по имени</Text>
      <HelperSearchField placeholder="Имя или никнейм" value={text} onChange={setText} search={search} />
      <View>
        {found.filter(team.isOutsider).map(person => (
          <PersonLine
            key={person.id}
            person={person}
            wraps
            action={<RowButton label={RECRUIT} wide disabled={busy} onPress={() => bringIn(person)} />}
          />
        ))}
      </View>
    </Section>
  )
}

const useStyles = themedStyles(theme => ({
  note: TEXT.note(theme),
  caption: TEXT.hint(theme),
}))
