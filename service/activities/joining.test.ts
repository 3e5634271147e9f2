/*
 * Plays joining, leaving, queues, invitations and check-ins through the service's routes, as
 * sample people in sample meetings. The helpers below turn a person and a meeting key into a call,
 * and a refusal arrives as a rejected promise with `status` and `code`. Most tests first bend a
 * sample meeting by a PATCH or by moving the clock, then act, and then read the result as some
 * particular person, since answers differ by viewer. The numbers they expect rest on the sample
 * data, so a changed sample meeting can break them.
 */
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/lib/durations'
import type { Activity, ActivityMember, Notification, RepeatDraft } from '@/lib/records'

import { personId } from '../people/sample'
import { myPlaceId } from '../places/sample/myPlaces'
import { useService } from '../testing'
import { meetingId, type MeetingKey } from './sample/meetings'

/**
 * Several tests change the same meetings and put nothing back, so each relies on finding the
 * sample data in its first state.
 */
const service = useService()

const join = (who: string, meeting: MeetingKey, guestRef?: string) =>
  service.act<{ membership: { status: string } }>(who, `POST /activities/${meetingId(meeting)}/join`, { guestRef })
const leave = (who: string, meeting: MeetingKey) => service.act(who, `POST /activities/${meetingId(meeting)}/leave`)
const read = async (who: string, meeting: MeetingKey) =>
  (await service.act<{ activity: Activity }>(who, `GET /activities/${meetingId(meeting)}`)).activity
const change = (who: string, meeting: MeetingKey, body: object) =>
  service.act(who, `PATCH /activities/${meetingId(meeting)}`, body)
/**
 * The link must carry a `ref`; the join helper sends it on as guestRef.
 */
const refOf = (url: string) => new URL(url).searchParams.get('ref')!

// One column holds both kinds of outcome: a membership status in lower case or a refusal code in
// capitals. Joining twice is no error: whoever is in or has asked gets their present status.
// Somebody blocked gets the answer for a meeting that doesn't exist, so they don't learn of the
// block.
test.each<[why: string, who: string, meeting: MeetingKey, outcome: string]>([
  ['a free seat', 'vera', 'kofe', 'joined'],
  ['being the host', 'masha', 'nastolki', 'joined'],
  ['a full meeting', 'vera', 'ispanski', 'waitlisted'],
  ['approval needed', 'vera', 'zavtrak', 'pending'],
  ['an invitation', 'masha', 'imeniny', 'joined'],
  ['already asked', 'masha', 'zavtrak', 'pending'],
  ['a debrief left open', 'lev', 'les', 'DEBRIEF_REQUIRED'],
  ['no invitation', 'vera', 'imeniny', 'INVITE_ONLY'],
  ['refused earlier', 'masha', 'pitchi', 'REQUEST_REJECTED'],
  ['blocked by the host', 'vadim', 'kofe', 'NOT_FOUND'],
  ['cancelled', 'vera', 'sobaki', 'ACTIVITY_CLOSED'],
  ['finished', 'vera', 'obed', 'ACTIVITY_CLOSED'],
])('%s: %s joins %s and gets %s', async (_why, who, meeting, outcome) => {
  // Both handlers return a string, so a refusal can be compared like a status instead of failing
  // the test.
  const result = await join(who, meeting).then(
    answer => answer.membership.status,
    refusal => refusal.code,
  )
  expect(result).toBe(outcome)
})

test.each([
  ['cancelled', () => service.act('masha', `POST /activities/${meetingId('kofe')}/cancel`, { reason: 'Потоп' })],
  ['over', async () => service.moveClock(2 * DAY_MS)],
])('whoever was in a meeting that is %s can only say that they won’t come', async (_how, end) => {
  await end()
  const { items } = await service.act<{ items: Notification[] }>('anya', 'GET /notifications')
  const { id } = items.find(({ data }) => data?.activityId === meetingId('kofe'))!
  const act = (action: string) => service.act('anya', `POST /notifications/${id}/action`, { action })
  // All four calls start when the list is built, before the first is awaited. None of them may
  // change the membership, or the last step would have nothing left to show.
  for (const word of [join('anya', 'kofe'), act('going'), act('on_way'), act('soon')]) {
    await expect(word).rejects.toMatchObject({ status: 409, code: 'ACTIVITY_CLOSED' })
  }
  await act('cant_go')
  expect(await read('anya', 'kofe')).toMatchObject({ joined: false })
})

// The request has to be made while approval is on, for without it a newcomer to the full meeting
// would be turned away at once. After the second change approve() still finds it pending, but
// there is no room and no queue to move it to, so it throws ACTIVITY_FULL.
test('a full meeting that has begun has no queue, and takes nobody in', async () => {
  const approve = () => service.act('anya', `POST /activities/${meetingId('sad')}/members/${personId('vera')}/approve`)
  await change('anya', 'sad', { requiresApproval: true })
  await join('vera', 'sad')
  await change('anya', 'sad', { requiresApproval: false, capacity: 6 })
  await expect(approve()).rejects.toMatchObject({ status: 409, code: 'ACTIVITY_FULL' })
  await expect(join('polina', 'sad')).rejects.toMatchObject({ status: 409, code: 'ACTIVITY_FULL' })
})

test('from the start on a seat waits for whoever stands at the door, without a second approval', async () => {
  const startsAt = new Date(service.now() + HOUR_MS).toISOString()
  // The old end is cleared because it might lie before the new start, which editActivity refuses.
  // Invitations and approval are switched on to show that they don't hold up somebody who had
  // queued before.
  await change('sonya', 'ispanski', { startsAt, endsAt: null, visibility: 'inviteOnly', requiresApproval: true })
  // An hour brings the start, so the meeting is now 20 minutes old.
  service.moveClock(HOUR_MS + 20 * MINUTE_MS)
  await leave('lena', 'ispanski')
  // The freed seat isn't handed out by itself any more, and the queue reads as empty. The person
  // who stood first in it has no status left, yet a plain join lets them in.
  const waited = await read('polina', 'ispanski')
  expect(waited).toMatchObject({ joined: false, waitlistCount: 0 })
  expect(waited).not.toHaveProperty('myMembershipStatus')
  expect(await join('polina', 'ispanski')).toEqual({ membership: { status: 'joined' } })
})

// The queue is polina, masha, artem. One of the five leaves and polina moves up, so 5 still go and
// masha is now first. A capacity of 7 lets in the other two, 5 + 2 = 7, and empties the queue.
// Lowering it to 3 puts nobody out.
test('a seat that comes free goes to whoever waits longest, and they hear of it', async () => {
  expect(await read('masha', 'ispanski')).toMatchObject({ waitlistPosition: 2, waitlistCount: 3 })
  await leave('lena', 'ispanski')
  expect(await read('polina', 'ispanski')).toMatchObject({ joined: true, goingCount: 5 })
  expect(await read('masha', 'ispanski')).toMatchObject({ joined: false, waitlistPosition: 1 })
  const { items } = await service.act<{ items: Notification[] }>('polina', 'GET /notifications')
  expect(items[0]).toMatchObject({ type: 'waitlist_seat', data: { activityId: meetingId('ispanski') } })

  await change('sonya', 'ispanski', { capacity: 7 })
  expect(await read('artem', 'ispanski')).toMatchObject({ joined: true, goingCount: 7, waitlistCount: 0 })
  await change('sonya', 'ispanski', { capacity: 3 })
  expect(await read('artem', 'ispanski')).toMatchObject({ joined: true, goingCount: 7 })
})

// Polina is first in the queue, so without the block the seat would be hers; masha stands second.
test('a seat passes over whoever the host has blocked', async () => {
  await service.act('sonya', `POST /me/blocks/${personId('polina')}`)
  await leave('lena', 'ispanski')
  expect(await read('masha', 'ispanski')).toMatchObject({ joined: true })
})

test('a seat kept for a friend counts, and only their link takes it', async () => {
  // The start is 48 hours away because a kept seat is given up a day before it.
  await change('pasha', 'voleybol', {
    startsAt: new Date(service.now() + 48 * HOUR_MS).toISOString(),
    endsAt: null,
    capacity: 7,
  })
  const { url } = await service.act<{ url: string }>('misha', `POST /activities/${meetingId('voleybol')}/plus-one`)
  expect(await read('misha', 'voleybol')).toMatchObject({ heldSeats: 1, myPlusOne: { held: true, guestJoined: false } })
  // The kept seat is the last of the seven, so somebody without the link has to queue, and the
  // friend with the link then goes in ahead of them. Once taken, the seat can't be given back.
  expect(await join('vera', 'voleybol')).toEqual({ membership: { status: 'waitlisted' } })
  expect(await join('zhenya', 'voleybol', refOf(url))).toEqual({ membership: { status: 'joined' } })
  expect(await read('misha', 'voleybol')).toMatchObject({ heldSeats: 0, myPlusOne: { held: false, guestJoined: true } })
  await expect(service.act('misha', `DELETE /activities/${meetingId('voleybol')}/plus-one`)).rejects.toMatchObject({
    code: 'PLUS_ONE_TAKEN',
  })
})

test('a seat nobody took goes to the queue a day before the start', async () => {
  await change('pasha', 'voleybol', {
    startsAt: new Date(service.now() + 48 * HOUR_MS).toISOString(),
    endsAt: null,
    capacity: 7,
  })
  await service.act('misha', `POST /activities/${meetingId('voleybol')}/plus-one`)
  await join('vera', 'voleybol')
  // 48 - 25 leaves 23 hours to the start. That is inside the last day, so the hold has lapsed and
  // the queue has moved.
  service.moveClock(25 * HOUR_MS)
  expect(await read('vera', 'voleybol')).toMatchObject({ joined: true, heldSeats: 0 })
})

// All three can fetch a link; what it is worth shows on joining. One from an organiser stands in
// for the approval, while the others merely lead to a request.
test.each([
  ['an organiser', 'alina', 'vera', 'joined'],
  ['a guest, who may not invite', 'dima', 'vera', 'pending'],
  ['the person themselves', 'vera', 'vera', 'pending'],
])('the guest link of %s', async (_whose, inviter, guest, outcome) => {
  const { url } = await service.act<{ url: string }>(inviter, `GET /activities/${meetingId('zavtrak')}/guest-link`)
  expect(await join(guest, 'zavtrak', refOf(url))).toEqual({ membership: { status: outcome } })
})

// Leaving mustn't wipe the refusal, or anybody refused could leave and ask again. Invite() is what
// lifts it: it sets the inviter and turns the status "rejected" back to null, so the next join is
// that of an invited person.
test('a refusal stands against links and leaving, and ends with an invitation by name', async () => {
  const { url } = await service.act<{ url: string }>('grisha', `GET /activities/${meetingId('pitchi')}/guest-link`)
  await expect(join('masha', 'pitchi', refOf(url))).rejects.toMatchObject({ code: 'REQUEST_REJECTED' })
  await leave('masha', 'pitchi')
  await expect(join('masha', 'pitchi')).rejects.toMatchObject({ code: 'REQUEST_REJECTED' })
  await service.act('grisha', `POST /activities/${meetingId('pitchi')}/invitations`, { userIds: [personId('masha')] })
  expect(await join('masha', 'pitchi')).toEqual({ membership: { status: 'joined' } })
})

test('approving into a full meeting leads to the end of the queue', async () => {
  const member = (who: 'polina', answer: string) =>
    service.act('masha', `POST /activities/${meetingId('nastolki')}/members/${personId(who)}/${answer}`)
  // The first approval finds no free seat and makes the request a place in the queue, behind four
  // others. The second returns early, so the position stays 5 and no further notice goes out.
  // After leaving there is no request left to approve, hence the 404.
  await member('polina', 'approve')
  await member('polina', 'approve')
  expect(await read('polina', 'nastolki')).toMatchObject({ myMembershipStatus: 'waitlisted', waitlistPosition: 5 })
  await leave('polina', 'nastolki')
  await expect(member('polina', 'approve')).rejects.toMatchObject({ status: 404 })
})

test('once a meeting is over, a request to it can only be turned down', async () => {
  const answer = (word: string) =>
    service.act('masha', `POST /activities/${meetingId('nastolki')}/members/${personId('polina')}/${word}`)
  // Only approve() checks whether the meeting is closed; reject() doesn't, so old requests can
  // still be cleared away.
  service.moveClock(7 * DAY_MS)
  await expect(answer('approve')).rejects.toMatchObject({ status: 409, code: 'ACTIVITY_CLOSED' })
  await answer('reject')
})

test.each([
  ['the host', 'sonya', { secret: 'Код 0412', howToFind: 'Я Соня, в красной шапке' }],
  ['the first in the queue', 'polina', {}],
])('a second table of %s goes without what another host said of their own', async (_whom, who, texts) => {
  // Both texts are set on the first table, so the empty result for polina shows that they were
  // left out and not just missing from the start.
  await change('sonya', 'ispanski', { secret: 'Код 0412', howToFind: 'Я Соня, в красной шапке' })
  const table = await service.act<{ activityId: string }>(
    who,
    `POST /activities/${meetingId('ispanski')}/waitlist-clone`,
  )
  const { activity } = await service.act<{ activity: Activity }>(who, `GET /activities/${table.activityId}`)
  const { secret, howToFind } = activity
  // toEqual ignores undefined properties, which is why {} matches an answer without the two
  // fields.
  expect({ secret, howToFind }).toEqual(texts)
})

test.each([
  ['the host', 'sonya', ['polina', 'masha', 'artem']],
  ['the first in the queue', 'polina', ['masha', 'artem']],
] as const)('whoever waits hears of a second table that %s opens', async (_who, opener, waiting) => {
  await service.act(opener, `POST /activities/${meetingId('ispanski')}/waitlist-clone`)
  const called = service.pushes().filter(({ data }) => data.type === 'invitation')
  // The order counts, too: it is that of the queue. When its first person opens the table, they
  // are its host and aren't called.
  expect(called.map(({ userId }) => userId)).toEqual(waiting.map(personId))
  expect(called[0]?.body).toMatch(/^Испанский за чашкой какао: .+ в 18:30$/)
})

test('a helper who repeats a meeting learns no more of the home than its surroundings', async () => {
  const pasta = `/activities/${meetingId('pasta')}` as const
  await service.act('masha', `POST ${pasta}/organizers`, { userId: personId('anya'), role: 'organizer' })
  const draftFor = async (who: string) =>
    (await service.act<{ draft: RepeatDraft }>(who, `GET ${pasta}/repeat-draft`)).draft
  expect(await draftFor('masha')).toMatchObject({ lat: 55.7581, lng: 37.6534 })
  const draft = await draftFor('anya')
  expect(draft).toMatchObject({ lat: 55.76, lng: 37.65 })
  expect(draft).not.toHaveProperty('userPlaceId')
})

// A new title leaves the word standing. A new start turns "confirmed" into "joined" for everybody
// but the host.
test('a new time takes back the word that guests gave for another one', async () => {
  const status = async (who: string) => (await read(who, 'kofe')).myMembershipStatus
  await change('masha', 'kofe', { title: 'Кофе и ребусы' })
  expect(await status('anya')).toBe('confirmed')
  await change('masha', 'kofe', { startsAt: new Date(service.now() + 48 * HOUR_MS).toISOString(), endsAt: null })
  expect(await status('anya')).toBe('joined')
  expect(await status('masha')).toBe('confirmed')
})

test('everybody concerned hears of a change and of the end, of a home’s address only guests and the invited', async () => {
  const pasta = `/activities/${meetingId('pasta')}` as const
  // The meeting has to be public for a stranger to ask, and to need approval for that request to
  // stay open.
  await change('masha', 'pasta', { visibility: 'public', requiresApproval: true })
  await service.act('masha', `POST ${pasta}/organizers`, { userId: personId('olya'), role: 'organizer' })
  await join('polina', 'pasta')
  // Collects just the pushes that one action causes, by cutting off those sent before. The Map
  // keeps one body per person, so a second push to somebody would replace the first.
  const toldBy = async (act: () => Promise<void>) => {
    const before = service.pushes().length
    await act()
    return new Map(
      service
        .pushes()
        .slice(before)
        .map(({ userId, body }) => [userId, body]),
    )
  }

  const startsAt = new Date(service.now() + 48 * HOUR_MS).toISOString()
  // The point goes along because placeOf refuses a place without one.
  const home = { place: 'Покровка, 5', userPlaceId: myPlaceId('home'), lat: 55.76, lng: 37.65 }
  const moved = await toldBy(() => change('masha', 'pasta', { startsAt, endsAt: null, ...home }))
  // Guests, a helper, the invited and polina, who has merely asked, are all here. The host is
  // missing, since the change is their own. Both sides are sorted because the order of pushes
  // doesn't matter.
  const concerned = (['katya', 'anya', 'olya', 'polina', 'lena', 'ilya', 'vera', 'lev'] as const).map(personId).sort()
  expect([...moved.keys()].sort()).toEqual(concerned)
  expect(moved.get(personId('anya'))).toMatch(/ в \d+:\d\d · Покровка, 5$/)
  // An open request isn't enough to learn the address; the name of the place stands in its stead.
  expect(moved.get(personId('polina'))).toMatch(/ в \d+:\d\d · У Маши дома$/)

  const cancelled = await toldBy(() => service.act('masha', `POST ${pasta}/cancel`, { reason: 'Потоп' }))
  expect([...cancelled.keys()].sort()).toEqual(concerned)
})

test('only organisers answer requests, mark people and change the meeting', async () => {
  const id = meetingId('nastolki')
  // None of the three may see requests or edit. Marking attendance is a wider right: katya,
  // refused here, may do it below, while ilya may not.
  for (const who of ['ilya', 'katya', 'vera']) {
    await expect(service.act(who, `GET /activities/${id}/members/pending`)).rejects.toMatchObject({ status: 403 })
    await expect(change(who, 'nastolki', { title: 'Моя встреча' })).rejects.toMatchObject({ status: 403 })
  }
  const entries = [{ userId: personId('ilya'), attended: false }]
  await expect(service.act('ilya', `POST /activities/${id}/attendance`, { entries })).rejects.toMatchObject({
    status: 403,
  })
  await service.act('katya', `POST /activities/${id}/attendance`, { entries })

  const marks = async (who: string, query = '') => {
    const { members } = await service.act<{ members: ActivityMember[] }>(who, `GET /activities/${id}/members${query}`)
    // The field is left out for viewers who mayn't see marks, whereas null means that nobody has
    // marked the person yet. So the test looks for the key and not for a value.
    return members.filter(member => 'attended' in member).map(({ name, attended }) => [name, attended])
  }
  expect(await marks('masha')).toEqual([
    ['Мария Соколова', null],
    ['Илья Кузнецов', false],
  ])
  expect(await marks('masha', '?q=илья')).toHaveLength(1)
  expect(await marks('artem')).toEqual([])
})

const walk = `/activities/${meetingId('sad')}` as const
/** The one guest of the walk who hasn't checked in yet. */
const kostya = async () => {
  // Read afresh on each call, so every expectation sees the present state. The search has to match
  // one guest alone, as the first hit is taken.
  const { members } = await service.act<{ members: ActivityMember[] }>('anya', `GET ${walk}/members?q=константин`)
  return members[0]
}

test('an organiser’s scan checks a guest in, but only the guest’s own word tells that they have arrived', async () => {
  const { token } = await service.act<{ token: string }>('kostya', 'GET /me/qr-token')
  await service.act('anya', `POST ${walk}/checkins/scan`, { qrToken: token })
  expect(await kostya()).toMatchObject({ checkedIn: true, arrived: false })
  // The second check-in keeps the time of the first and just sets `scanned` back to false, which
  // is what makes the guest count as arrived.
  await service.act('kostya', `POST ${walk}/checkins`, { method: 'manual' })
  expect(await kostya()).toMatchObject({ checkedIn: true, arrived: true })
})

// Before the end, a first check-in turns the stored false into null, and the answer then has no
// `attended`. Three hours later the meeting is over but check-in is still open, as it closes six
// hours after the end; the mark stays false.
test.each([
  ['takes back an "absent" of before', 0, undefined],
  ['leaves it once the meeting is over', 3 * HOUR_MS, false],
])('a first check-in %s', async (_what, later, attended) => {
  const markAbsent = () =>
    service.act('anya', `POST ${walk}/attendance`, { entries: [{ userId: personId('kostya'), attended: false }] })
  const checkIn = () => service.act('kostya', `POST ${walk}/checkins`, { method: 'manual' })
  await markAbsent()
  service.moveClock(later)
  await checkIn()
  expect((await kostya())?.attended).toBe(attended)
  // The guest has checked in by now, so checking in again no longer touches a mark, and this newer
  // "absent" stands in both cases.
  await markAbsent()
  await checkIn()
  expect((await kostya())?.attended).toBe(false)
})
