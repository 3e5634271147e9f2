/** Whom a new message can go to: the people that a search has found, else those whom the user has met. */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { listMyActivities } from '@/lib/activities/mine'
import { useSearch } from '@/lib/async/search'
import { useLoad } from '@/lib/async/useLoad'
import { searchPeople } from '@/lib/people/circle'
import { inviteFriends } from '@/lib/people/inviteTexts'
import { whichPerson } from '@/lib/people/person'
import type { PersonBasics } from '@/lib/records'
import { PersonLine } from '@/ui/faces/PersonLine'
import { ListBody } from '@/ui/screen/ListBody'
import { EmptyAction } from '@/ui/states/EmptyAction'
import { ListState } from '@/ui/states/ListState'
import { SearchFailed } from '@/ui/states/SearchFailed'
import { Spinner } from '@/ui/states/Spinner'
import { FoundCount } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { circleFrom, metLine } from './metPeople'

interface Props {
  query: string
  /** Over the people met. */
  heading: string
  /**
   * Id of the person to draw in the 'ink' tone. Left out, it equals no row's id and all rows stay
   * plain.
   */
  pickedId?: string
  onPress: (person: PersonBasics) => unknown
}

/**
 * Both sources are set up on every render, and search.idle picks between them: people met while
 * idle, search results otherwise. The same flag must decide the rows, the heading, the empty state
 * and which failure counts, or the screen would mix the two.
 */
export function Recipients({ query, heading, pickedId, onPress }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const userId = useAuth().user?.id
  // The user's id is a dependency because circleFrom leaves that person out of the result. Without
  // an id nobody is left out, so the list has to be worked out again once the id is there.
  const met = useLoad(async () => circleFrom(await listMyActivities(), userId), [userId], { once: true })
  const search = useSearch(query, searchPeople)

  // Both sources take one shape here, so a single renderItem serves them; only the detail differs,
  // being where they met or what whichPerson tells. People not loaded yet count as an empty list,
  // which is why renderList looks at the loading state before the number of rows.
  const rows: { person: PersonBasics; detail?: string }[] = search.idle
    ? (met.data ?? []).map(person => ({ person, detail: metLine(person) }))
    : search.items.map(person => ({ person, detail: whichPerson(person) }))

  const renderNobody = () =>
    search.idle ? (
      <EmptyAction
        title="Пока никого"
        body="Здесь появятся люди с ваших встреч."
        primary={{ label: 'Найти встречу рядом', onPress: () => router.dismissTo('/feed') }}
      />
    ) : (
      <EmptyAction
        title={`Никого с именем «${query.trim()}»`}
        body="Писать можно тем, с кем вы уже встречались. Остальных — позвать по ссылке."
        secondary={{ label: 'Позвать по ссылке ›', onPress: inviteFriends }}
      />
    )

  // The order of the checks matters: rows are also empty while something loads or after it failed,
  // so "nobody" may be concluded only after both are ruled out. The state of the people met counts
  // just while the search is idle; a search shows its results even if that load has failed.
  const renderList = () => {
    if (search.idle ? met.state === 'loading' : search.loading) return <Spinner fill />
    if (search.failed) return <SearchFailed onRetry={search.retry} />
    if (search.idle && met.state === 'failed') return <ListState failed onRetry={met.retry} />
    if (rows.length === 0) return <View style={styles.nobody}>{renderNobody()}</View>
    return (
      <ListBody
        data={rows}
        keyExtractor={({ person }) => person.id}
        renderItem={({ item }) => (
          <PersonLine
            {...item}
            size={52}
            detailLines={2}
            tone={item.person.id === pickedId ? 'ink' : 'plain'}
            spoken={item.person.name}
            onPress={() => onPress(item.person)}
          />
        )}
        ListHeaderComponent={
          <Text role="heading" level={2} style={styles.heading}>
            {search.idle ? heading : 'Результаты'}
          </Text>
        }
      />
    )
  }

  // The count stands outside renderList, so it stays mounted while the spinner, a failure or the
  // list take turns below it.
  return (
    <>
      <FoundCount of={search.found} />
      {renderList()}
    </>
  )
}

const useStyles = themedStyles(theme => ({
  heading: { ...TEXT.sectionTitle(theme), paddingBottom: 4 },
  nobody: { flex: 1, padding: 20 },
}))
