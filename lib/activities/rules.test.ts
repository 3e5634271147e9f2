/*
 * Checks how a meeting's record is read for one viewer: how many go, what a change of their seat
 * does to that number, and which rights and states the page shows. Most cases are table rows that
 * override a few fields of a sample activity and compare only the facts they name. The counts come
 * first because `withStatus` and `activityView` both start from `goingCount`.
 */
import { goingCount } from './seats'
import type { Activity, JoinStatus } from '../records'
import { activityOf } from '@/test/activity'

import { activityView, type ActivityView, categoryOf, type Viewer, withStatus } from './rules'

// Each row takes away the source before it, in the order in which `goingCount` falls back.
test.each<[string, Partial<Activity>, number]>([
  ['the count', { goingCount: 5, peopleCount: 3 }, 5],
  ['its older name', { goingCount: undefined, peopleCount: 3 }, 3],
  ['the people', { goingCount: undefined, people: [{ id: '1', name: 'Яна', initials: 'Я', colorHex: '#101010' }] }, 1],
  ['nothing', { goingCount: undefined }, 0],
])('reads how many go from %s', (_from, fields, going) => {
  expect(goingCount(activityOf(fields))).toBe(going)
})

// The viewer's old seat is taken off before the new one is added, so joining twice gives 4 - 1 + 1
// = 4. A seat given up while somebody queues is passed on at once, and the count stays at 4.
test.each<[string, Partial<Activity>, JoinStatus | 'left', number]>([
  ['a new seat', { goingCount: 4 }, 'joined', 5],
  ['a seat that counts already', { goingCount: 4, joined: true }, 'joined', 4],
  ['a place in the queue', { goingCount: 4 }, 'waitlisted', 4],
  ['a seat given up', { goingCount: 4, myMembershipStatus: 'confirmed' }, 'left', 3],
  ['one that others wait for', { goingCount: 4, joined: true, waitlistCount: 1 }, 'left', 4],
])('counts who goes after %s', (_name, fields, status, going) => {
  expect(withStatus(activityOf(fields), status)).toMatchObject({ joined: status === 'joined', goingCount: going })
})

// Free seats are 6 - 4 - 1 = 1 in the first row, and 4 - 5 is raised to 0 in the second. A
// capacity of 0 also gives 0 here, although `seatsLeft` gives `Infinity` for it. Guests are the
// going less the host, so a count of 1 leaves nobody to cancel for. Previewing as a guest stops
// mattering once the meeting is no longer open.
test.each<[string, Partial<Activity>, Viewer, Partial<ActivityView>]>([
  ['held seats are taken', { capacity: 6, goingCount: 4, heldSeats: 1 }, {}, { left: 1 }],
  ['an overfull meeting has no less than none left', { capacity: 4, goingCount: 5 }, {}, { left: 0 }],
  ['without a capacity there is nothing to count', { capacity: undefined }, {}, { left: 0 }],
  ['nor with one of 0', { capacity: 0, goingCount: 3 }, {}, { left: 0 }],

  ['the host is known by id', {}, { userId: 'host' }, { isHost: true, isActingHost: true, canEdit: true }],
  ['the host previews', {}, { userId: 'host', previewsAsGuest: true }, { isHost: true, isActingHost: false }],
  ['until it is over', { status: 'cancelled' }, { userId: 'host', previewsAsGuest: true }, { isActingHost: true }],
  ['an organizer invites only', { myRole: 'organizer' }, {}, { isHost: false, canInvite: true, canEdit: false }],

  ['the older flag joins', { joined: true }, {}, { joined: true, confirmed: false }],
  ['who left is out', { myMembershipStatus: 'left' }, {}, { joined: false }],
  ['a refusal stands', { myMembershipStatus: 'rejected' }, {}, { rejected: true }],
  ['until an invitation', { myMembershipStatus: 'rejected', myRole: 'invited' }, {}, { rejected: false }],

  ['a host alone deletes', { goingCount: 1 }, { userId: 'host' }, { guests: 0, canCancel: false }],
  ['a host with guests cancels', { goingCount: 2 }, { userId: 'host' }, { guests: 1, canCancel: true }],
  ['a cancelled meeting stays so', { goingCount: 2, status: 'cancelled' }, { userId: 'host' }, { canCancel: false }],
])('%s', (_rule, fields, viewer, facts) => {
  // `toMatchObject` ignores the facts that a row does not name.
  expect(activityView(activityOf(fields), viewer)).toMatchObject(facts)
})

test('counts the guests of a past meeting by its member list', () => {
  const member = { name: 'Яна', initials: 'Я', colorHex: '#101010' }
  const roster = ['host', 'a', 'b'].map(id => ({ ...member, id }))
  const past = activityOf({ status: 'completed', goingCount: 1 })
  // The record's count of 1 would give no guests; the loaded list, less the host, gives 2.
  expect(activityView(past, { userId: 'host' }, roster).guests).toBe(2)
  // An empty list counts as not loaded, so the record decides: 1 - 1 = 0.
  expect(activityView(past, { userId: 'host' }, []).guests).toBe(0)
})

test('shows a type that it does not know as a coffee', () => {
  // The cast lets in a type outside the union, as a record from a newer service could hold.
  expect(categoryOf('chess' as Activity['type']).type).toBe('coffee')
})
