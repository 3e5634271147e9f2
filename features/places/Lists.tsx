/** The user's lists of places: those they write in, and those they saved. */
import { router } from 'expo-router'
import { useState } from 'react'

import { useLoad } from '@/lib/async/useLoad'
import { listMyPlaceLists } from '@/lib/places/lists'
import type { PlaceList } from '@/lib/records'
import { Button } from '@/ui/buttons/Button'
import { EntryRow, RowGap } from '@/ui/cards/EntryRow'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { useLayout } from '@/ui/screen/layout'
import { ListBesidePane } from '@/ui/screen/ListBesidePane'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { ListState } from '@/ui/states/ListState'
import { WhenLoaded } from '@/ui/states/WhenLoaded'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { ListPane } from './ListPane'
import { listRowLine } from './lists/listTexts'

/**
 * Shared by WhenLoaded and the empty state inside ListBody, so a failed load reads the same in
 * both.
 */
const FAILED = 'Не удалось загрузить списки'

/** A heading and its lists; nothing where there are none. */
const section = (title: string, lists: PlaceList[]): (string | PlaceList)[] =>
  lists.length > 0 ? [title, ...lists] : []

/**
 * Both groups are flattened into one array where a string is a heading and an object is a list.
 * Two own lists and no saved ones give ['Ваши списки', a, b], three rows. With both groups empty
 * the array is empty too, and only then does ListEmptyComponent show. A heading is its own key and
 * a list goes by its id, so the two titles must differ and no list may stand in both groups.
 */
export function Lists() {
  const styles = useStyles()
  const { wide } = useLayout()
  // The empty dependency list means nothing on this screen changes the request. What asks for
  // fresh data is the focus option and the 'place-lists' signal, because lists can be edited on
  // other screens.
  const lists = useLoad(listMyPlaceLists, [], { onFocus: true, hears: ['place-lists'] })
  const [chosenId, setChosenId] = useState<string>()
  // On a wide layout a press only changes chosenId, and the pane beside the list follows it. On a
  // narrow one it pushes a route and leaves chosenId alone, so no row there is marked.
  const open = (id: string) => (wide ? setChosenId(id) : router.push({ pathname: '/list/[id]', params: { id } }))

  // The typeof test here must agree with the ones in keyExtractor and getItemType. On a narrow
  // screen `selected` is undefined and not false, as no row can be chosen there.
  const renderRow = ({ item }: { item: string | PlaceList }) =>
    typeof item === 'string' ? (
      <Text role="heading" level={2} style={styles.section}>
        {item}
      </Text>
    ) : (
      <EntryRow
        title={item.name}
        detail={listRowLine(item)}
        detailLines={2}
        icon="pin"
        cover={{ url: item.coverUrl }}
        mark="forward"
        selected={wide ? item.id === chosenId : undefined}
        onPress={() => open(item.id)}
      />
    )

  // The key remounts ListPane for each chosen list, so state kept for one list doesn't carry over
  // to the next.
  return (
    <ListBesidePane hint="Выберите список слева" pane={chosenId && <ListPane key={chosenId} id={chosenId} asPane />}>
      <Screen
        header={<Header title="Списки мест" noBack={wide} />}
        footer={
          <BottomBar>
            <Button label="Новый список" onPress={() => router.push('/list/edit')} />
          </BottomBar>
        }
      >
        <WhenLoaded of={lists} errorTitle={FAILED}>
          {({ mine, saved }) => (
            <ListBody
              data={[...section('Ваши списки', mine), ...section('Сохранённые', saved)]}
              keyExtractor={item => (typeof item === 'string' ? item : item.id)}
              getItemType={item => typeof item}
              renderItem={renderRow}
              ItemSeparatorComponent={RowGap}
              ListEmptyComponent={
                <ListState
                  failed={!!lists.error}
                  errorTitle={FAILED}
                  onRetry={lists.retry}
                  emptyTitle="Пока ни одного"
                  emptyHint="Список — это подборка мест: «Вкусный Петербург», «Куда сходить с детьми». Можно держать при себе, а можно открыть по ссылке."
                />
              }
            />
          )}
        </WhenLoaded>
      </Screen>
    </ListBesidePane>
  )
}

const useStyles = themedStyles(theme => ({ section: { ...TEXT.sectionTitle(theme), paddingTop: 10 } }))
