/** Who is where in several meetings at once, for the Map tab. */
import { useRef, useState } from 'react'

import { loadRoster } from '@/lib/activities/roster'
import { useAppActive } from '@/lib/async/useAppActive'
import { useLoad } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { isRefusal } from '@/lib/client/api'
import { getPositions } from '@/lib/location/api'
import type { Activity, LivePosition, PersonBasics } from '@/lib/records'

import { LIVE_POLL_MS, type PositionsAnswer, positionsAt } from './positions'
import { rulesOutSharing } from './recording/visibility'

export interface LivePerson extends LivePosition {
  activityId: string
  activityTitle: string
  /** Missing until the meeting's members have come. */
  user?: PersonBasics
}

type Meeting = Pick<Activity, 'id' | 'title' | 'host'>

/** Everybody who shares a position in one of the meetings, the user included. */
export function useLivePeople(meetings: readonly Meeting[], enabled = true): LivePerson[] {
  const isAppActive = useAppActive()
  const list = useDistinct(meetings)
  const members = useMembers(list, enabled)
  const positionsOf = usePositions(list, enabled && isAppActive)

  return list.flatMap(({ id, title }) =>
    positionsOf(id).map(position => ({
      ...position,
      activityId: id,
      activityTitle: title,
      user: members.get(position.userId),
    })),
  )
}

const idsOf = (meetings: readonly Meeting[]): string => String(meetings.map(({ id }) => id).sort())

/** Each meeting once, as the same list for as long as the ids are the same: a new one starts the requests anew. */
function useDistinct(meetings: readonly Meeting[]): Meeting[] {
  const distinct = meetings.filter((meeting, index) => meetings.findIndex(({ id }) => id === meeting.id) === index)
  const [list, setList] = useState(distinct)
  if (idsOf(list) !== idsOf(distinct)) setList(distinct)
  return list
}

/** The answers by meeting; those that failed are left out. */
async function askEach<T>(meetings: Meeting[], ask: (id: string) => Promise<T>): Promise<[string, T][]> {
  const answers = await Promise.allSettled(meetings.map(async ({ id }): Promise<[string, T]> => [id, await ask(id)]))
  return answers.flatMap(answer => (answer.status === 'fulfilled' ? [answer.value] : []))
}

/** Nobody where the service refuses them: only the next visit to the map asks again. */
const membersOf = (id: string): Promise<PersonBasics[]> =>
  loadRoster(id).catch(error => {
    if (isRefusal(error)) return []
    throw error
  })

/** Each meeting's are loaded once. */
function useMembers(meetings: Meeting[], enabled: boolean): Map<string, PersonBasics> {
  const [known, setKnown] = useState<ReadonlyMap<string, PersonBasics[]>>(new Map())
  const askForMissing = async () => {
    const missing = meetings.filter(({ id }) => !known.get(id)?.length)
    const rosters = await askEach(missing, membersOf)
    setKnown(before => new Map([...before, ...rosters]))
    // So it is tried again.
    if (rosters.length < missing.length) throw new Error('map: some members are missing')
  }
  useLoad(askForMissing, [], { enabled, follows: meetings })
  // The members may come without the host.
  const people = [...meetings.map(({ host }) => host), ...[...known.values()].flat()]
  return new Map(people.map(person => [person.id, person]))
}

/** Nobody where there is nothing to see any more. Any other failure is told. */
async function positionsIn(id: string): Promise<PositionsAnswer> {
  const positions = await getPositions(id).catch(error => {
    if (rulesOutSharing(error)) return []
    throw error
  })
  return { positions, at: Date.now() }
}

/** A meeting that doesn't answer keeps its people, who grow older meanwhile. */
function usePositions(meetings: Meeting[], enabled: boolean): (meetingId: string) => LivePosition[] {
  const now = useNow()
  const known = useRef(new Map<string, PositionsAnswer>())
  const ask = async () => {
    const answers = await askEach(meetings, positionsIn)
    return new Map([...known.current, ...answers])
  }
  const { data } = useLoad(ask, [], {
    enabled: enabled && meetings.length > 0,
    follows: meetings,
    everyMs: LIVE_POLL_MS,
    onLoaded: loaded => {
      known.current = loaded
    },
  })
  return id => {
    const answer = data?.get(id)
    return answer ? positionsAt(now, answer) : []
  }
}
