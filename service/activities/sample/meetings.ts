/** Puts meetings of the sample world together from a few words each. */
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/lib/durations'

import { isoOf } from '../../core/clock'
import { idFor } from '../../core/ids'
import { personId, type PersonKey } from '../../people/sample'
import type { World } from '../../world'
import { addActivity, type NewActivity, newMembership } from '../add'
import type { Membership, StoredActivity } from '../records'

interface Ties {
  going?: PersonKey[]
  /** Of those going: said so again. */
  sure?: PersonKey[]
  /** Of those who went: did not come after all. */
  absent?: PersonKey[]
  /** Have not looked back on it yet. */
  silent?: PersonKey[]
  queue?: PersonKey[]
  asked?: PersonKey[]
  refused?: PersonKey[]
  invited?: PersonKey[]
  admins?: PersonKey[]
  organizers?: PersonKey[]
  topics?: [author: PersonKey, text: string][]
}

/** The sample meetings, by what they are to the main user. */
export type MeetingKey =
  // Hosts them: within a day, full with a queue and requests, at home.
  | 'kofe'
  | 'nastolki'
  | 'pasta'
  // Helps: as admin, as organizer.
  | 'knigi'
  | 'kino'
  // Goes: now, a trip, a place to be agreed, cancelled.
  | 'sad'
  | 'kazan'
  | 'uzhin'
  | 'sobaki'
  // Is invited, has asked, waits in the queue, was refused.
  | 'imeniny'
  | 'zavtrak'
  | 'ispanski'
  | 'pitchi'
  // Knows nobody there: weekly, without a limit, far away, of a blocked person.
  | 'beg'
  | 'les'
  | 'ozero'
  | 'svoi'
  | 'voleybol'
  | 'foto'
  | 'syrniki'
  | 'shahmaty'
  | 'ekrany'
  | 'sketch'
  | 'korotkiy'
  // Past: hosted an hour ago, was there yesterday, and long ago.
  | 'obed'
  | 'vchera'
  | 'galereya'
  | 'hleb'
  | 'partiya'
  | 'dvory'
  | 'pirog'
  // Past, of the second user: a debrief that holds up the next meeting.
  | 'seans'
  | `beg ${number}`

export const meetingId = (key: MeetingKey): string => idFor(`meeting ${key}`)

export const lasting = (start: number, hours: number) => ({
  startsAt: isoOf(start),
  endsAt: isoOf(start + hours * HOUR_MS),
})

export function addMeeting(
  world: World,
  key: MeetingKey,
  host: PersonKey,
  settings: Omit<NewActivity, 'hostId'>,
  ties: Ties = {},
): StoredActivity {
  const now = world.clock.now()
  const activity = addActivity(world, { id: meetingId(key), hostId: personId(host), ...settings })
  const start = Date.parse(activity.startsAt)
  const isOver = Date.parse(activity.endsAt ?? activity.startsAt) <= now

  const tie = (people: PersonKey[] = [], fields: Partial<Membership>) => {
    for (const [place, person] of people.entries()) {
      const since = Math.min(now, start) - DAY_MS + place * HOUR_MS
      const known = activity.members.get(personId(person))
      activity.members.set(personId(person), newMembership({ since, ...known, ...fields }))
    }
  }
  tie(ties.going, { status: 'joined', checkedInAt: start < now ? isoOf(start - 5 * MINUTE_MS) : null })
  tie(ties.sure, { status: 'confirmed' })
  tie(ties.absent, { checkedInAt: null, attended: false })
  tie(ties.queue, { status: 'waitlisted' })
  tie(ties.asked, { status: 'pending' })
  tie(ties.refused, { status: 'rejected' })
  tie(ties.invited, { invitedById: activity.hostId })
  tie(ties.admins, { role: 'admin' })
  tie(ties.organizers, { role: 'organizer' })

  activity.topics = (ties.topics ?? []).map(([author, text], index) => ({
    id: idFor(`topic ${key} ${index}`),
    text,
    authorId: personId(author),
  }))
  if (isOver) lookBack(activity, ties.silent ?? [])
  return activity
}

/** Everybody but the silent ones has said how it was, and what they think of the host. */
function lookBack(activity: StoredActivity, silent: PersonKey[]): void {
  const silentIds = silent.map(personId)
  const writers = [...activity.members].filter(([id, { attended }]) => attended !== false && !silentIds.includes(id))
  for (const [index, [authorId]] of writers.entries()) {
    activity.debriefs.set(authorId, {
      rating: index % 3 === 2 ? 4 : 5,
      repeatScore: index % 5 === 4 ? 2 : 5,
      insights: null,
      highlight: index === 1 ? 'Три новых знакомства и один рецепт пирога' : null,
      highlightPublic: index === 1,
      closed: true,
    })
    if (authorId !== activity.hostId) {
      activity.reviews.push({ authorId, targetId: activity.hostId, rating: index % 4 === 3 ? 4 : 5, comment: null })
    }
  }
}
