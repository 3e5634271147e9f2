/** The user's own places. While `picking`, a press hands one to the creation form instead of opening it. */
import { router } from 'expo-router'
import { useState } from 'react'

import { useLoad } from '@/lib/async/useLoad'
import { listMyPlaces } from '@/lib/places/mine'
import type { MyPlace } from '@/lib/records'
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

import { MyPlacePane } from './MyPlacePane'
import { useHandOver } from './own/useHandOver'

const FAILED = 'Не удалось загрузить места'

/**
 * One list serves two purposes. While picking, the pane is ruled out by listOnly, rows lose their
 * edit mark, and the footer button opens the editor with pick=1, so that a place made there goes
 * on to the form as well.
 */
export function MyPlaces({ picking }: { picking: boolean }) {
  const { wide } = useLayout()
  const handOver = useHandOver()
  const places = useLoad(listMyPlaces, [], { onFocus: true, hears: ['places'] })
  // Only the id is kept, not the place. A reload then brings the pane and the marked row the fresh
  // record, where a stored object would go stale.
  const [chosenId, setChosenId] = useState<string>()
  // Undefined until something is pressed, and again when the id is no longer in the list. After a
  // deletion onDeleted filters the item out of the loaded data, so this search finds nothing and
  // the pane gives way to the hint, with no need to reset chosenId. As the result is the very
  // object from the array, rows can compare with `===`.
  const chosen = places.data?.find(({ id }) => id === chosenId)
  // Picking wins over width: even on a wide screen a press must hand the place over and not select
  // it.
  const hasPane = wide && !picking

  // The order matters. Picking is tested first because it holds at any width, then the pane, and
  // the route is what remains for a narrow screen.
  const open = (place: MyPlace) => {
    if (picking) handOver(place)
    else if (hasPane) setChosenId(place.id)
    else router.push({ pathname: '/my-place', params: { id: place.id } })
  }

  // The key gives each place a fresh MyPlacePane, so a deletion in progress or a map region of one
  // place isn't carried over to another.
  return (
    <ListBesidePane
      hint="Выберите место слева"
      pane={
        chosen && (
          <MyPlacePane
            key={chosen.id}
            id={chosen.id}
            onDeleted={() => places.update(items => items.filter(({ id }) => id !== chosen.id))}
          />
        )
      }
      listOnly={picking}
    >
      <Screen
        header={<Header title="Свои места" noBack={wide} />}
        footer={
          <BottomBar>
            <Button
              label="Завести место"
              onPress={() => router.push(picking ? '/my-place/edit?pick=1' : '/my-place/edit')}
            />
          </BottomBar>
        }
      >
        <WhenLoaded of={places} errorTitle={FAILED}>
          {items => (
            <ListBody
              data={items}
              keyExtractor={({ id }) => id}
              ItemSeparatorComponent={RowGap}
              ListEmptyComponent={
                <ListState
                  failed={!!places.error}
                  errorTitle={FAILED}
                  onRetry={places.retry}
                  emptyTitle="Пока ни одного"
                  emptyHint="Своё место — это квартира, дача, подъезд: то, чего нет в справочнике. Адрес и домофон в нём увидят только гости встречи."
                />
              }
              renderItem={({ item }) => (
                <EntryRow
                  icon="pin"
                  title={item.name}
                  detail={item.address}
                  detailLines={2}
                  mark={picking ? undefined : 'edit'}
                  selected={hasPane ? item === chosen : undefined}
                  onPress={() => open(item)}
                />
              )}
            />
          )}
        </WhenLoaded>
      </Screen>
    </ListBesidePane>
  )
}
