/*
 * Checks who learns what about a person: their home, their profile, their meetings and the pushes
 * they cause. The tests act as sample people through the service's own routes, then compare what
 * different viewers read or which pushes were kept. Much of it turns on one meeting at Masha's
 * home, where Anya is a guest, Vera is invited and Polina is a stranger. Time passes only through
 * moveClock, which shifts the clock by a span and doesn't set it to a moment.
 */
import { DAY_MS, HOUR_MS } from '@/lib/durations'
import type { Activity, CircleLists, MyPlace, Notification, OtherUser, Page } from '@/lib/records'

import { meetingId } from '../activities/sample/meetings'
import type { Call } from '../controls'
import { myPlaceId } from '../places/sample/myPlaces'
import { useService } from '../testing'
import { personId } from './sample'

const service = useService()
const pasta = meetingId('pasta')
/**
 * The literal type has to survive here, so that a method put before this path still fits the type
 * of a call.
 */
const home = `/me/places/${myPlaceId('home')}` as const
/**
 * Returns the meeting as that person sees it, and rejects with the status if the service refuses
 * them.
 */
const read = async (who: string) =>
  (await service.act<{ activity: Activity }>(who, `GET /activities/${pasta}`)).activity

test('a home opens to guests and invited people, and to nobody else', async () => {
  await expect(read('polina')).rejects.toMatchObject({ status: 403 })
  // Once the meeting is public Polina can open it, so what is hidden from her below is hidden by
  // the rule for homes and not by the meeting's visibility.
  await service.act('masha', `PATCH /activities/${pasta}`, { visibility: 'public' })

  for (const who of ['masha', 'anya', 'vera']) {
    expect(await read(who)).toMatchObject({
      secret: expect.stringContaining('Домофон'),
      userPlace: { canSee: true, apartment: '27' },
      lat: 55.7581,
    })
  }
  // A stranger gets the name of the place and a coarser point: the latitude 55.7581 arrives as
  // 55.76. The secret must be missing altogether, with only secretLocked to tell that there is
  // one.
  const stranger = await read('polina')
  expect(stranger.userPlace).toEqual({ name: 'У Маши дома', canSee: false })
  expect(stranger).toMatchObject({ secretLocked: true, lat: 55.76, lng: 37.65 })
  expect(stranger).not.toHaveProperty('secret')
})

test('a home closes six hours after the meeting, and at once when that is cancelled', async () => {
  // The span is the time left until the meeting's end plus five hours, which lands one hour before
  // the home closes. The two hours added next make it seven, past the limit of six.
  service.moveClock(Date.parse((await read('anya')).endsAt!) - service.now() + 5 * HOUR_MS)
  expect(await read('anya')).toMatchObject({ userPlace: { apartment: '27' } })
  service.moveClock(2 * HOUR_MS)
  expect(await read('anya')).not.toHaveProperty('userPlace')

  // The clock is already past the meeting, so the cancelling has to start again from the sample's
  // state, or the home would be closed for the wrong reason.
  service.reset()
  await service.act('masha', `POST /activities/${pasta}/cancel`, { reason: 'Потоп' })
  expect(await read('anya')).not.toHaveProperty('userPlace')
})

test('a deleted home leaves everybody but the guests of a meeting still ahead there', async () => {
  await service.act('masha', `DELETE ${home}`)
  // Katya's list is read too, so the deletion must reach others who had the place and not just its
  // owner.
  for (const who of ['masha', 'katya']) expect(await service.act(who, 'GET /me/places')).toEqual({ items: [] })
  await expect(service.act('masha', `DELETE ${home}`)).rejects.toMatchObject({ status: 404 })
  expect(await read('anya')).toMatchObject({ userPlace: { canSee: true, apartment: '27' } })
  service.moveClock(30 * DAY_MS)
  expect(await read('anya')).not.toHaveProperty('userPlace')
})

test('a corrected home reaches the meetings ahead there: its pin always, its name unless they bear another', async () => {
  const { items } = await service.act<Page<MyPlace>>('masha', 'GET /me/places')
  // Sends the whole place back with a new name and latitude, so its other fields stay as they were
  // read.
  const correct = (name: string, lat: number) => service.act('masha', `PATCH ${home}`, { ...items[0], name, lat })
  await correct('Новая квартира', 55.7)
  expect(await read('anya')).toMatchObject({ place: 'Новая квартира', lat: 55.7 })

  // From here the meeting bears a name of its own while still tied to the home. The next
  // correction must therefore move the latitude to 55.6 and leave the name alone.
  const place = { place: 'Кухня', userPlaceId: myPlaceId('home'), lat: 55.7, lng: 37.6 }
  await service.act('masha', `PATCH /activities/${pasta}`, place)
  await correct('Дом', 55.6)
  expect(await read('anya')).toMatchObject({ place: 'Кухня', lat: 55.6 })
  // The meeting is over by now, so the correction to 55.5 must not touch it, and it keeps the 55.6
  // it had.
  service.moveClock(30 * DAY_MS)
  await correct('Дача', 55.5)
  expect(await read('anya')).toMatchObject({ place: 'Кухня', lat: 55.6 })
})

test('a repeat at a home that was corrected since leads to where it is now', async () => {
  // The clock moves first because a correction doesn't reach past meetings. The old one keeps its
  // former point, so the 55.7 in the draft can only come from the home itself.
  service.moveClock(30 * DAY_MS)
  const { items } = await service.act<Page<MyPlace>>('masha', 'GET /me/places')
  await service.act('masha', `PATCH ${home}`, { ...items[0], lat: 55.7 })
  const draft = await service.act<object>('masha', `GET /activities/${pasta}/repeat-draft`)
  expect(draft).toMatchObject({ draft: { lat: 55.7 } })
})

test('a block closes the home to whoever was invited, but not to guests', async () => {
  for (const who of ['vera', 'anya'] as const) await service.act('masha', `POST /me/blocks/${personId(who)}`)
  // The answer is 404 and not the 403 that a stranger got above, so a blocked person isn't even
  // told that the meeting exists.
  await expect(read('vera')).rejects.toMatchObject({ status: 404 })
  expect(await read('anya')).toMatchObject({ joined: true, userPlace: { canSee: true } })
})

// Both directions run through the same steps, since the outcome must not depend on which of the
// two blocks the other.
test.each([
  ['masha', 'polina'],
  ['polina', 'masha'],
] as const)('a block by %s of %s ends what one waits for or helps with at the other’s meetings', async (who, whom) => {
  const [nastolki, kofe] = [meetingId('nastolki'), meetingId('kofe')]
  // Both roles are given before the block. Katya needs hers to try the approval later, and
  // Polina's is the one that the block must take away.
  await service.act('masha', `POST /activities/${nastolki}/organizers`, { userId: personId('katya'), role: 'admin' })
  await service.act('masha', `POST /activities/${pasta}/organizers`, { userId: personId('polina'), role: 'organizer' })
  await service.act(who, `POST /me/blocks/${personId(whom)}`)

  // Katya is blocked by nobody here, so the 404 means that Polina's request itself is gone.
  const approval = service.act('katya', `POST /activities/${nastolki}/members/${personId('polina')}/approve`)
  await expect(approval).rejects.toMatchObject({ status: 404 })
  expect(await service.act('masha', `GET /activities/${pasta}/organizers`)).toMatchObject({ organizers: [] })
  // A seat already taken outlasts the block, unlike a request or a helper's role.
  expect(await service.act('polina', `GET /activities/${kofe}`)).toMatchObject({ activity: { joined: true } })
})

test('no push comes from a blocked person, but a guest still learns that the meeting is off', async () => {
  const kofe = meetingId('kofe')
  // The receiver does the blocking here. The message and the new role that follow must stay
  // without a push, while the cancelling gets through, because notify lets changes of plan pass a
  // block.
  await service.act('anya', `POST /me/blocks/${personId('masha')}`)
  await service.act('masha', 'POST /messages', { activityId: kofe, text: 'Ау' })
  await service.act('masha', `POST /activities/${kofe}/organizers`, { userId: personId('anya'), role: 'organizer' })
  await service.act('masha', `POST /activities/${kofe}/cancel`, { reason: 'Потоп' })
  const pushes = service.pushes().filter(({ userId }) => userId === personId('anya'))
  expect(pushes.map(({ data }) => data.type)).toEqual(['activity_cancelled'])
})

test('a helper calls nobody to a meeting that a block hides from them', async () => {
  // The block is the host's and not Katya's, yet her invitation to Anya must come to nothing while
  // Dasha's goes out.
  await service.act('masha', `POST /me/blocks/${personId('anya')}`)
  const userIds = [personId('anya'), personId('dasha')]
  await service.act('katya', `POST /activities/${meetingId('nastolki')}/invitations`, { userIds })
  expect(service.pushes().map(({ userId }) => userId)).toEqual([personId('dasha')])
})

test('an invitation from a stranger stands in the bell, without a push', async () => {
  const { id } = service.person('roma@example.com')
  await service.act('masha', `POST /activities/${pasta}/invitations`, { userIds: [id, personId('dasha')] })
  const { items } = await service.act<{ items: Notification[] }>(id, 'GET /notifications')
  // Matching against a list also fixes its length, so the invitation must be the single entry in
  // the inbox.
  expect(items).toMatchObject([{ type: 'invitation', data: { activityId: pasta } }])
  // Dasha takes invitations from everybody.
  expect(service.pushes().map(({ userId }) => userId)).toEqual([personId('dasha')])
})

test('whoever has a seat at a host’s meeting is no stranger to them, even once it is cancelled', async () => {
  const roma = service.person('roma@example.com').id
  const kofe = `/activities/${meetingId('kofe')}` as const
  await service.act(roma, `POST ${kofe}/join`)
  // Cancelled before the invitation goes out, to show that the seat counts even at a meeting that
  // won't take place.
  await service.act('masha', `POST ${kofe}/cancel`, { reason: 'Потоп' })
  await service.act('masha', `POST /activities/${pasta}/invitations`, { userIds: [roma] })
  // Only the last push is looked at, because the steps before may have caused others.
  expect(service.pushes().at(-1)).toMatchObject({ userId: roma, data: { type: 'invitation' } })
})

test('no list tells a stranger what only guests may know', async () => {
  // Made public on purpose: the meeting has to turn up in the lists before they could give
  // anything away.
  await service.act('masha', `PATCH /activities/${pasta}`, { visibility: 'public' })
  // Some paths hold Cyrillic letters, hence encodeURI, and the mapped strings need the cast to
  // count as calls again.
  const calls: Call[] = [
    '/activities?lat=55.7558&lng=37.6173&radius=90000&sort=match',
    '/activities/map?minLat=55&maxLat=56&minLng=37&maxLng=38',
    `/activities/${pasta}/members`,
    `/activities/${pasta}/organizers`,
    `/users/${personId('masha')}`,
    '/users/search?q=ма',
    '/interests/еда',
    '/communities',
    '/circle',
  ].map(path => `GET ${encodeURI(path)}` as Call)
  const told = JSON.stringify(await Promise.all(calls.map(call => service.act<unknown>('polina', call))))
  // Guards against an empty success: if the meeting were in none of the answers, the next check
  // would pass without proving anything.
  expect(told).toContain('Паста у меня дома')
  // Looks for the door secret, the address, the exact latitude, any sample e-mail and the name of
  // the birth date field, wherever in the answers they might stand.
  expect(told).not.toMatch(/Домофон|Воронцово|55\.7581|example\.com|birthDate/)
})

test('a closed profile opens to the circle and to people met before', async () => {
  const open = (who: string) => service.act<{ user: OtherUser }>(who, `GET /users/${personId('kostya')}`)
  // Grisha is the outsider in this pair; Masha, who opens the same profile next, is let in.
  await expect(open('grisha')).rejects.toMatchObject({ status: 403 })
  await expect(open('masha')).resolves.toMatchObject({ user: { name: 'Константин Рябов' } })
})

test('blocked people do not find each other, nor their meetings', async () => {
  // Asks for the feed afresh at each call, so that the same question can be put before and after
  // the block is lifted.
  const titles = async () => {
    const feed = await service.act<Page<Activity>>('masha', 'GET /activities?lat=55.7558&lng=37.6173&radius=90000')
    return feed.items.map(({ title }) => title)
  }
  const find = (who: string, whom: string) => service.act(who, `GET /users/search?q=${whom}`)
  expect(await titles()).not.toContain('Нетворкинг для своих')
  expect(await find('masha', 'vadim')).toEqual({ users: [] })
  expect(await find('vadim', 'masha')).toEqual({ users: [] })
  // Lifting the block must bring the meeting back, which shows that the block had hidden it and
  // not the radius or the date.
  await service.act('masha', `DELETE /me/blocks/${personId('vadim')}`)
  expect(await titles()).toContain('Нетворкинг для своих')
})

test('the people met are offered without those who blocked the viewer, were blocked or have left', async () => {
  const met = async () => (await service.act<CircleLists>('masha', 'GET /circle')).met.map(({ nickname }) => nickname)
  // All three must be in the list at first, or their absence later would mean nothing.
  expect(await met()).toEqual(expect.arrayContaining(['yulia', 'lena', 'dima']))
  await service.act('masha', `POST /me/blocks/${personId('yulia')}`)
  await service.act('lena', `POST /me/blocks/${personId('masha')}`)
  const { email } = service.person('dima')
  // Leaving takes two steps: the request sends a code to the person's address, and the deletion
  // has to carry it.
  await service.act('dima', 'POST /me/deletion/request')
  await service.act('dima', 'DELETE /me', { code: service.codeFor(email) })
  const left = await met()
  expect(left).toContain('grisha')
  // The null stands in for Dima: a deleted account still in the list would show up without its
  // nickname.
  for (const gone of ['yulia', 'lena', null]) expect(left).not.toContain(gone)
})

// A whole address finds its owner even when typed with capitals, and a part of one finds nobody.
// Vadim's is complete as well, but the block between him and Masha hides him.
test.each([
  ['Lev@Example.com', ['Лев Гордеев']],
  ['lev@example', []],
  ['vadim@example.com', []],
])('a search for the address %s finds %j', async (address, names) => {
  const { users } = await service.act<{ users: OtherUser[] }>('masha', `GET /users/search?q=${address}`)
  expect(users.map(({ name }) => name)).toEqual(names)
})
