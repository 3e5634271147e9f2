/** The user's communities and the search among all. On a wide window the chosen one stands beside the list. */
import { router } from 'expo-router'
import { useState } from 'react'
import { View } from 'react-native'

import { CommunityRow } from '@/features/discovery/CommunityRow'
import { type Search, useSearch } from '@/lib/async/search'
import { type Loaded, useLoad } from '@/lib/async/useLoad'
import { findCommunities, listMyCommunities } from '@/lib/communities/api'
import type { Community } from '@/lib/records'
import { Button } from '@/ui/buttons/Button'
import { SearchField } from '@/ui/fields/SearchField'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { useLayout } from '@/ui/screen/layout'
import { ListBesidePane } from '@/ui/screen/ListBesidePane'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { ListState } from '@/ui/states/ListState'
import { SearchFailed } from '@/ui/states/SearchFailed'
import { Spinner } from '@/ui/states/Spinner'
import { FoundCount } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { CommunityPane } from './CommunityPane'

/**
 * `initialQuery` is just the starting value of the field: a later change of the prop does not
 * reach the text the user is typing.
 */
export function Communities({ initialQuery = '' }: { initialQuery?: string }) {
  const styles = useStyles()
  const { wide } = useLayout()
  const [query, setQuery] = useState(initialQuery)
  // Set on a wide window alone; on a narrow one a press opens a route instead. The id outlives a
  // change of width, which is why the rows also check `wide` before they show as selected.
  const [selectedId, setSelectedId] = useState<string>()
  const search = useSearch(query, findCommunities)
  const mine = useLoad(listMyCommunities, [], {
    onFocus: true,
    hears: ['communities'],
    // Ties the two lists together: each time the user's own communities have loaded, the rows
    // found by the search are brought up to date as well.
    onLoaded: () => void renewFound(),
  })

  /** The user may have joined or left one of those found, too. */
  async function renewFound(): Promise<void> {
    // With no rows found there is nothing to renew, and no request is spent on it.
    if (search.items.length === 0) return
    // A failure counts as an empty answer, so the rows on screen keep what they had and no error
    // is shown for this quiet renewal.
    const renewed = await findCommunities(query.trim()).catch(() => [])
    // Goes through the rows shown, not the renewed ones, so their number and order stay. With A
    // and B shown and B and C renewed, the result is the old A and the new B; C is left out. Rows
    // without a match stay as they are, also when the query has changed meanwhile.
    search.update(found => found.map(shown => renewed.find(({ id }) => id === shown.id) ?? shown))
  }

  const open = ({ id }: Community) =>
    wide ? setSelectedId(id) : router.push({ pathname: '/community/[id]', params: { id } })

  const footer = (
    <BottomBar>
      <Button label="Завести сообщество" onPress={() => router.push('/community/edit')} />
    </BottomBar>
  )

  // The `key` gives each chosen community a pane of its own, so no state of the previous one
  // carries over. If the user's own list could not be loaded, `mine.data ?? []` leaves the list
  // empty, and `NoRows` then tells of the failure.
  return (
    <ListBesidePane
      hint="Выберите сообщество слева"
      pane={selectedId && <CommunityPane key={selectedId} id={selectedId} asPane />}
    >
      <Screen header={<Header title="Сообщества" noBack={wide} />} footer={footer}>
        <SearchField
          placeholder="Найти сообщество"
          autoCorrect={false}
          returnKeyType="search"
          value={query}
          onChangeText={setQuery}
          style={styles.search}
        />
        <FoundCount of={search.found} />
        {mine.state === 'loading' ? (
          <Spinner fill />
        ) : (
          <ListBody
            data={search.idle ? (mine.data ?? []) : search.items}
            keyExtractor={({ id }) => id}
            renderItem={({ item }) => (
              <View style={styles.row}>
                <CommunityRow community={item} selected={wide && item.id === selectedId} onPress={open} />
              </View>
            )}
            ListHeaderComponent={
              search.idle || search.items.length > 0 ? (
                <Text role="heading" level={2} style={styles.heading}>
                  {search.idle ? 'Ваши сообщества' : 'Найдено'}
                </Text>
              ) : null
            }
            ListEmptyComponent={<NoRows mine={mine} search={search} />}
          />
        )}
      </Screen>
    </ListBesidePane>
  )
}

/**
 * Stands where the list has no rows, and the order of the checks matters: a search under way or
 * failed comes before any word about emptiness. An error of the user's own list is told while the
 * search is idle; with a query typed, it would say nothing about the search.
 */
function NoRows({ mine, search }: { mine: Loaded<Community[]>; search: Search<Community> }) {
  const styles = useStyles()
  if (search.loading) return <Spinner style={styles.searching} />
  if (search.failed) return <SearchFailed onRetry={search.retry} />
  return search.idle ? (
    <ListState
      failed={!!mine.error}
      onRetry={mine.retry}
      emptyTitle="Пока ни одного"
      emptyHint="Сообщество — это те, кто собирается вокруг общего интереса не один раз. У него свой чат и свои встречи."
    />
  ) : (
    <ListState
      emptyTitle="Ничего не нашлось"
      emptyHint="Попробуйте другое слово — поиск смотрит на название и описание."
    />
  )
}

const useStyles = themedStyles(theme => ({
  search: { marginHorizontal: 20, marginTop: 8, marginBottom: 8 },
  heading: { ...TEXT.sectionTitle(theme), paddingVertical: 10 },
  row: { paddingBottom: 10 },
  searching: { marginTop: 60 },
}))
