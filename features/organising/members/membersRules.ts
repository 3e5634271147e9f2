/** What the list of those who go says to its viewer. */
import { hostFirst, spokenAnswer, withHost } from '@/lib/activities/roster'
import { activityView, opensByLink } from '@/lib/activities/rules'
import { seatsPhrase } from '@/lib/activities/seats'
import type { Activity, ActivityMember } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf } from '@/lib/text/format'
import type { Face } from '@/ui/faces/FaceRow'
import { freeSeatsFace } from '@/ui/faces/freeSeatsFace'

/** With more people than this, a name can be searched for. */
export const MEMBERS_SEARCH_ABOVE = 12

/** Either load may have failed. */
interface Known {
  /**
   * Without it the title carries no numbers and there is no dock, yet loaded members are still
   * listed.
   */
  activity?: Activity
  /**
   * Once present it replaces the people named by the activity, even when it is empty.
   */
  members?: ActivityMember[]
  /** While a name is searched for. */
  found?: ActivityMember[]
  meId?: string
}

export interface Dock {
  label: string
  action: 'copyLink' | 'invite' | 'inviteOne'
}

interface MembersView {
  title: string
  /** Nobody goes but the host. */
  empty: boolean
  canInvite: boolean
  canSearch: boolean
  /** With the free seats as the last one. */
  faces: Face[]
  /** People who go and have no face here. */
  more: number
  /** The service tells who has confirmed. */
  statusKnown: boolean
  /** For the owner to remind. */
  unconfirmed: ActivityMember[]
  dock?: Dock
}

/**
 * The first match wins: a host looking at their own meeting reads 'ведёт' rather than 'вы', and a
 * viewer who shares a location still reads 'вы'.
 */
function roleOf({ id, sharingLocation }: ActivityMember, hostId?: string, meId?: string): string | undefined {
  if (id === hostId) return 'ведёт'
  if (id === meId) return 'вы'
  return sharingLocation ? 'на карте' : undefined
}

function dockOf(activity: Activity, empty: boolean, meId?: string): Dock | undefined {
  const { isHost, canInvite, joined, left, isOpen } = activityView(activity, { userId: meId })
  // A capacity of 0 or none means no limit, so zero seats left counts as full only where a
  // capacity is set.
  const isFull = !!activity.capacity && left === 0
  const hasLink = opensByLink(activity)
  // Fullness stops only the host here: a helper with the right to invite keeps the button in a
  // full meeting.
  if (!isOpen || (isHost && isFull)) return undefined
  // This comes after the check for an open meeting but ignores fullness, so a joined guest may
  // still call one friend when 4 of 4 are going.
  if (!canInvite) return joined && hasLink ? { label: 'Позвать одного', action: 'inviteOne' } : undefined
  if (empty) {
    return hasLink ? { label: 'Скопировать ссылку', action: 'copyLink' } : { label: 'Позвать лично', action: 'invite' }
  }
  // With 2 left the label ends in the number; with 1, none or no limit it goes without.
  return { label: left > 1 ? `Позвать ещё ${left}` : 'Позвать ещё', action: 'invite' }
}

function titleOf(activity: Activity | undefined, going: number, empty: boolean, isOpen: boolean): string {
  const capacity = activity?.capacity ?? 0
  // An empty meeting tells its size instead of a count: capacity 4 gives 'Пока никого · 4 места',
  // though the host already takes one seat.
  if (empty) return dotted('Пока никого', capacity > 0 && seatsPhrase(capacity))
  return dotted(
    isOpen ? 'Кто идёт' : 'Кто записался',
    activity && (capacity > 0 ? `${going} из ${capacity}` : `${going}`),
  )
}

export function membersView({ activity, members, found, meId }: Known): MembersView {
  const host = activity?.host
  const viewer = activity && activityView(activity, { userId: meId })
  // Without an activity the meeting counts as open, so a failed load isn't worded like a cancelled
  // one.
  const { going = 0, left = 0, isOpen = true } = viewer ?? {}
  const people: ActivityMember[] = members ?? activity?.people ?? []
  // Finds are shown as they came, without the host being put among them. An empty `found` is still
  // a search and shows nobody.
  const shown = found ?? (host ? hostFirst(withHost(people, host), host.id) : people)
  // `going` includes the host, hence 1 and not 0. The list is checked as well, so a single guest
  // in it is enough to make the meeting not empty, whatever the count says.
  const empty = isOpen && going <= 1 && shown.every(({ id }) => id === host?.id)
  const guests = members?.filter(({ id }) => id !== host?.id) ?? []
  // One status in the loaded members is enough. From then on a person without one counts as
  // unconfirmed and is shown faded.
  const statusKnown = members?.some(({ membershipStatus }) => membershipStatus) ?? false

  const faces = shown.map((person): Face => {
    const confirmed = person.membershipStatus === 'confirmed' || person.id === host?.id
    const role = roleOf(person, host?.id, meId)
    const state = statusKnown ? spokenAnswer(confirmed) : undefined
    return { ...person, name: firstNameOf(person.name), confirmed, faded: statusKnown && !confirmed, role, state }
  })
  // Added after the people so that it stands last, and left out of a search, where it would look
  // like a find.
  if (!found && isOpen && left > 0) faces.push(freeSeatsFace(left))

  // `more` stops at 0 because the list may be longer than the count: 3 going with 4 shown would
  // give -1. Only the status 'joined' puts a guest among the unconfirmed, so nobody is reminded on
  // the strength of a missing status.
  return {
    title: titleOf(activity, going, empty, isOpen),
    empty,
    canInvite: isOpen && !!viewer?.canInvite,
    canSearch: going > MEMBERS_SEARCH_ABOVE || found !== undefined,
    faces,
    more: found ? 0 : Math.max(0, going - shown.length),
    statusKnown,
    unconfirmed: isOpen && viewer?.isHost ? guests.filter(({ membershipStatus }) => membershipStatus === 'joined') : [],
    dock: activity && dockOf(activity, empty, meId),
  }
}
