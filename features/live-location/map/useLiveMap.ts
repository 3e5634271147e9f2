/** What the live map knows: the meeting, its people, and where they and the user are. */
import { useIsFocused } from 'expo-router'
import { useRef, useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { getActivity } from '@/lib/activities/api'
import { loadRoster, withHost } from '@/lib/activities/roster'
import { useStorePart } from '@/lib/async/store'
import { useAppActive } from '@/lib/async/useAppActive'
import { useLoad } from '@/lib/async/useLoad'
import { usePoll } from '@/lib/async/usePoll'
import { isGoneOrClosed } from '@/lib/client/api'
import { getCoordsOrNull } from '@/lib/geo/location'
import { getPositions } from '@/lib/location/api'
import type { Coordinates, LivePosition, PersonBasics } from '@/lib/records'

import { LIVE_POLL_MS, positionsAt } from '../positions'
import { uploads } from '../recording/upload'
import { rulesOutSharing } from '../recording/visibility'
import { liveMapPolling, peopleRows, pollError, venueOf } from './rules'

export type LiveMapData = ReturnType<typeof useLiveMap>

/** `now` moves on each minute, and with each return to the app. */
export function useLiveMap(id: string, now: number) {
  const { status, user } = useAuth()
  const isPolling = liveMapPolling(useAppActive(), useIsFocused(), status)
  const activity = useLoad(() => getActivity(id), [id], { hears: ['gap'] }).data
  // Nobody is told of those who join, arrive and leave while the map is open.
  const members = useLoad(() => loadRoster(id), [id], { enabled: isPolling, follows: now }).data ?? []
  const poll = useLoad(async () => ({ positions: await getPositions(id), at: Date.now() }), [id], {
    enabled: isPolling,
    everyMs: LIVE_POLL_MS,
    // Whoever has the line back need not read until the next poll that it is lost.
    goodForMs: LIVE_POLL_MS,
    // The user's own position is among them.
    follows: useStorePart(uploads, ({ taken }) => taken),
  })
  const own = useOwnPosition(isPolling)
  const [hasCheckedIn, setCheckedIn] = useState(false)

  const error = poll.error === undefined ? null : pollError(poll.error)
  const isRefused = rulesOutSharing(poll.error)
  const positions = (!isRefused && poll.data?.positions) || []
  const isOther = ({ userId }: LivePosition) => userId !== user?.id
  const others = positionsAt(now, { positions, at: poll.data?.at ?? now }).filter(isOther)
  const named = activity ? [activity.host, ...(activity.people ?? [])].filter(Boolean) : []
  const known = [...named, ...members]
  const people = new Map<string, PersonBasics>(known.map(person => [person.id, person]))
  // The meeting itself names only some of its people: without the members, those on the map are all that is sure.
  const listed =
    members.length > 0
      ? withHost(members, activity?.host).filter(({ id }) => id !== user?.id)
      : others.flatMap(({ userId }) => people.get(userId) ?? [])
  const arrived = new Set(members.filter(member => member.arrived).map(member => member.id))
  if (hasCheckedIn && user) arrived.add(user.id)

  return {
    isPolling,
    /** The service shows the user nobody. The others may see them all the same. */
    isRefused,
    activity,
    venue: activity && venueOf(activity),
    isHost: !!user && activity?.host?.id === user.id,
    people,
    rows: peopleRows(listed, others, own),
    arrivedCount: arrived.size,
    markArrived: () => setCheckedIn(true),

    isLoading: poll.state === 'loading',
    error,
    /** The meeting is gone, or closed to the user. Its record is from before, and may say that they are seen. */
    isGone: isGoneOrClosed(poll.error) && error?.kind !== 'tracking-off',
    /** When the positions came. */
    polledAt: poll.data?.at,
    pollAgain: poll.reload,
    positions,
    others,
    mine: positions.find(position => !isOther(position)),
    /** For when the service has taken the user off the map: the last answer, and one under way, still show them. */
    forgetMine: () => poll.update(known => ({ ...known, positions: known.positions.filter(isOther) })),
    /** As the device says, not the service. */
    own,
  }
}

function useOwnPosition(isPolling: boolean): Coordinates | null {
  const [own, setOwn] = useState<Coordinates | null>(null)
  const hasAsked = useRef(false)

  const read = async () => {
    // On Android the question itself ends in a return to the app, and so in the next read.
    const mayAsk = !hasAsked.current
    hasAsked.current = true
    const position = await getCoordsOrNull({ mayAsk })
    if (position) setOwn(position)
  }
  usePoll(read, isPolling ? LIVE_POLL_MS : undefined)

  return own
}
