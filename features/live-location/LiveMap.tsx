/** Where the people of a meeting are, and whether they see the user. */
import { useEffect, useEffectEvent, useState } from 'react'

import { meetingPhase } from '@/lib/activities/phases'
import { useLoad } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { getTrack } from '@/lib/location/api'
import { formatClock } from '@/lib/text/format'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { LiveMapDock } from './map/LiveMapDock'
import { LiveMapPlaceCard } from './map/LiveMapPlaceCard'
import { MapSkeleton } from './map/MapSkeleton'
import { PeopleMap } from './map/PeopleMap'
import { PeopleSheet } from './map/PeopleSheet'
import { StatusHint } from './map/StatusHint'
import { useActions } from './map/useActions'
import { useLiveMap } from './map/useLiveMap'
import { useSharing } from './map/useSharing'
import { profileOf } from './recording/cadence'

/**
 * Loads the positions once, in useLiveMap, and hands the same result to the sharing, the actions
 * and all parts of the map. One shared clock keeps the ages and the phase in step.
 */
export function LiveMap({ id, title }: { id: string; title?: string }) {
  const styles = useStyles()
  const now = useNow()
  const map = useLiveMap(id, now)
  const { activity, polledAt } = map
  const isCancelled = activity?.status === 'cancelled'
  // A cancelled meeting counts as over whatever its times say. Before the meeting has loaded there
  // is no phase at all.
  const phase = isCancelled ? 'after' : activity && meetingPhase(activity.startsAt, activity.endsAt, now)
  const sharing = useSharing({ id, title, profile: activity && profileOf(activity) }, phase, map)
  const actions = useActions(id, map)

  const [selectedId, setSelectedId] = useState<string>()
  // Looked up anew on each render, so it follows the polled positions and becomes undefined when
  // the person leaves the map, though their id stays selected.
  const selected = map.others.find(({ userId }) => userId === selectedId)
  // The assertion holds because nothing is loaded without a selection.
  const track = useLoad(() => getTrack(id, selectedId!), [id, selectedId], { enabled: !!selectedId, onFocus: true })
  // A long way is loaded whole only once.
  const addStep = useEffectEvent(() => selected && track.amend(way => [...way, selected]))
  // Depends on the coordinates alone: a poll that brings the same place adds no point, while a new
  // place lengthens the line by one, say from 7 points to 8. As an effect event, addStep still
  // sees the latest track.
  useEffect(() => void addStep(), [selected?.lat, selected?.lng])
  // Choosing the same person again doesn't deselect them but loads their way once more, which also
  // helps after a failed load.
  const select = (userId: string) => (userId === selectedId ? void track.retry() : setSelectedId(userId))

  return (
    <Screen header={<Header title={title || 'Где все'} />}>
      {map.error?.offline && (
        <Text style={styles.banner}>
          Нет связи — показываем на {polledAt ? formatClock(polledAt) : 'последний раз'}
        </Text>
      )}
      {map.isLoading ? (
        <MapSkeleton />
      ) : (
        <>
          {/* The way of somebody who has stopped sharing goes with their marker. */}
          <PeopleMap map={map} track={(selected && track.data) || []} onSelect={select}>
            <LiveMapPlaceCard map={map} now={now} />
            {sharing.isOn && <StatusHint map={map} />}
          </PeopleMap>
          <PeopleSheet {...{ map, sharing, actions, phase, now, selectedId }} onSelect={select} />
          <LiveMapDock id={id} map={map} actions={actions} isPast={phase === 'after'} />
        </>
      )}
      {sharing.sheet}
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  banner: {
    ...TEXT.smallLabel(theme),
    paddingVertical: 8,
    paddingHorizontal: 20,
    textAlign: 'center',
    color: theme.bg,
    backgroundColor: theme.ink,
  },
}))
