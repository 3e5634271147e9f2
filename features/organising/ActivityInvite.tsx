/** Where a host or a helper invites people in person: by name, from their circle, with a ready text or by SMS. */
import { useState } from 'react'
import { View } from 'react-native'

import { useSearch } from '@/lib/async/search'
import { searchPeople } from '@/lib/people/circle'
import { TextLink } from '@/ui/buttons/TextLink'
import { SearchField } from '@/ui/fields/SearchField'
import { BottomBar } from '@/ui/screen/BottomBar'
import { goBack } from '@/ui/screen/goBack'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { SearchFailed } from '@/ui/states/SearchFailed'
import { FoundCount } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { FoundPerson } from './invite/FoundPerson'
import { InviteSections } from './invite/InviteSections'

function emptyHint(query: string): string {
  if (query.length === 0) return 'Начните вводить имя — позовём тех, кто уже в приложении.'
  return query.length === 1 ? 'Ещё хотя бы одну букву — ищем от двух.' : 'Никого не нашлось. Попробуйте никнейм.'
}

export function ActivityInvite({ id }: { id: string }) {
  const styles = useStyles()
  const [query, setQuery] = useState('')
  const [invitedIds, setInvitedIds] = useState<string[]>([])
  const search = useSearch(query, searchPeople)
  const found = search.found ?? []

  const noteInvited = (userId: string) => setInvitedIds(ids => [...new Set([...ids, userId])])

  const dock = invitedIds.length > 0 && (
    <BottomBar style={styles.dock}>
      <Text role="alert" style={styles.invited}>
        Позвали {invitedIds.length}. Придёт уведомление — ответят сами.
      </Text>
      <TextLink label="Готово" onPress={goBack} />
    </BottomBar>
  )

  return (
    <Screen header={<Header title="Позвать" />} footer={dock}>
      <SearchField
        placeholder="Имя или никнейм"
        value={query}
        onChangeText={setQuery}
        autoCapitalize="none"
        searching={search.loading}
        style={styles.search}
      />
      <ScrollBody>
        {search.idle && <InviteSections activityId={id} onInvited={noteInvited} />}
        <FoundCount of={found} />
        <View>
          {found.map(person => (
            <FoundPerson
              key={person.id}
              activityId={id}
              person={person}
              isInvited={invitedIds.includes(person.id)}
              onInvited={noteInvited}
            />
          ))}
          {search.failed && <SearchFailed onRetry={search.retry} />}
          {found.length === 0 && !search.loading && !search.failed && (
            <Text aria-live="polite" style={styles.hint}>
              {emptyHint(query.trim())}
            </Text>
          )}
        </View>
      </ScrollBody>
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  search: { marginHorizontal: 20, marginTop: 8, marginBottom: 10 },
  hint: { ...TEXT.note(theme), marginTop: 28, textAlign: 'center' },
  dock: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  invited: { ...TEXT.body(theme), flex: 1 },
}))
