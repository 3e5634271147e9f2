/** All of the user's meetings, as a guest and as a host. */
import { useTimeOfVisit } from '@/lib/async/useNow'
import { Header } from '@/ui/screen/Header'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { ListState } from '@/ui/states/ListState'
import { WhenLoaded } from '@/ui/states/WhenLoaded'

import { MyActivitiesSegment } from './activities/MyActivitiesSegment'
import { MyActivityRow } from './activities/MyActivityRow'
import { useMyActivities } from './activities/useMyActivities'

export function MyActivitiesScreen({ tab: asked }: { tab?: string }) {
  // The tab may come from the address, so it can be any string. «host» starts on the host's side;
  // «foo», or nothing, becomes undefined and leaves the choice to useMyActivities, which may still
  // move to the host's side after loading.
  const startingTab = asked === 'guest' || asked === 'host' ? asked : undefined
  // The list is already the side that tab names, while guest and host serve here only for the
  // counts. Picking a tab therefore swaps the rows without another request.
  const { loaded, tab, pickTab, guest, host, list } = useMyActivities(startingTab)
  const now = useTimeOfVisit()
  // The segment is the list's header, so an empty side still offers the way to the other one.
  return (
    <Screen header={<Header title="Мои встречи" />}>
      <WhenLoaded of={loaded} errorTitle="Не удалось загрузить встречи">
        {() => (
          <ListBody
            data={list}
            keyExtractor={({ id }) => id}
            renderItem={({ item }) => <MyActivityRow activity={item} tab={tab} now={now} />}
            ListHeaderComponent={
              <MyActivitiesSegment tab={tab} pickTab={pickTab} guest={guest.length} host={host.length} />
            }
            ListHeaderComponentStyle={{ paddingBottom: 6 }}
            ListEmptyComponent={<ListState emptyTitle="Здесь пока пусто." />}
          />
        )}
      </WhenLoaded>
    </Screen>
  )
}
