/*
 * Runs the way from a form to a saved meeting against the test service: locatePlace finds the
 * point, activityBody builds the request, and createActivity or saveEdit writes it with its
 * follow-ups. The expectations look at the requests sent, the toasts, the SMS and the scheduled
 * reminders. Many tests call locatePlace alone, to see which of the host's own places, public
 * places, addresses and map points wins. Refusals are set up after whatever a test has to load
 * undisturbed, and before the step they are meant to hit.
 */
import { waitFor } from '@testing-library/react-native'
import { cancelScheduledNotificationAsync, scheduleNotificationAsync } from 'expo-notifications'

import { cancelActivity, deleteActivity, getActivity } from '@/lib/activities/api'
import { api } from '@/lib/client/api'
import { canSendSms, openSms } from '@/lib/device/sharing/sms'
import { DEFAULT_COORDS } from '@/lib/geo/location'
import { findMyPlace } from '@/lib/places/mine'
import { legBody, listLegs, listStays, stayBody } from '@/lib/trips/plan'
import type { ActivityType, MyPlace } from '@/lib/records'
import { meetingId, myPlaceId, placeId, useTestService } from '@/test/service'
import { notify } from '@/ui/toast/toast'

import { type ActivityForm, BLANK_FORM, type FormPatch, handedPlace, typedPlace } from '../form/activityForm'
import { formOf, loadActivityForEdit } from '../form/loadActivityForEdit'
import { activityBody } from './activityBody'
import { locatePlace } from './locatePlace'
import { patchChanges } from './patchChanges'
import { postOnce } from './postOnce'
import { createActivity, saveEdit } from './saveActivity'

jest.mock('@/ui/toast/toast', () => ({ notify: jest.fn() }))
// SMS can be sent unless a test replaces one answer.
jest.mock('@/lib/device/sharing/sms', () => ({ canSendSms: jest.fn(async () => true), openSms: jest.fn() }))

const service = useTestService()

/**
 * The start is fixed, so that messages can be compared word for word: a Saturday, 19:00 local
 * time.
 */
const NEW: ActivityForm = { ...BLANK_FORM, day: '2099-03-14', time: { h: 19, m: 0 } }
/**
 * Without an id no helper matches the host, so roleAt answers 'owner' for each place whose helpers
 * can be read. Tests about friends' homes must add the id.
 */
const HOST = { country: 'Россия', city: 'Москва', center: { lat: 55.712345, lng: 37.612345 } }

/**
 * A form that isn't stored yet counts as a phrase. If the place isn't found, the null is spread
 * into nothing and the body simply has no place, so a test that needs one must type a place that
 * can be found.
 */
const bodyOf = async (form: ActivityForm) =>
  activityBody(form, !form.stored, (await locatePlace(form, !form.stored, HOST))!)
const toasts = () => jest.mocked(notify).mock.calls.map(([, message]) => message)
/**
 * Ids of 36 characters become *, so that the expected lists need not know them.
 */
const writes = () =>
  service
    .requests()
    .flatMap(({ method, path }) => (method === 'GET' ? [] : `${method} ${path.replace(/\/[\da-f-]{36}/g, '/*')}`))

const OLYA = { id: 'tel:+71', name: 'Оля', phone: '+71' } as const

/**
 * Each call gets its own postOnce, so creating the same form twice gives two meetings.
 */
const create = async (form: ActivityForm, isClosed = false) =>
  createActivity(form, await bodyOf(form), { write: postOnce(), isClosed: () => isClosed })

async function edit(loaded: ActivityForm, changes: FormPatch = {}) {
  const { id } = loaded.stored!
  // The baseline is built from the form as loaded, before the changes are merged in; otherwise
  // there would be nothing to send.
  const write = patchChanges(id, await bodyOf(loaded))
  const form = { ...loaded, ...changes }
  await saveEdit(id, form, await bodyOf(form), { write, isClosed: () => false })
}

beforeEach(async () => {
  // This forgets the recorded calls but keeps the implementations, so canSendSms goes on answering
  // true.
  jest.clearAllMocks()
  await service.signInAs('masha')
})

test('every follow-up is tried in its turn, and each that is lost is told', async () => {
  const [anya, katya] = [service.person('anya'), service.person('katya')]
  // Without a limit of times, each of these requests is refused for the whole test. The meeting
  // itself is still created.
  for (const part of ['series', 'invitations', 'organizers', 'topics']) {
    service.refuse(`POST /activities/*/${part}`, { status: 422 })
  }
  const form: ActivityForm = {
    ...NEW,
    weekly: true,
    invitees: [anya, katya],
    helpers: [{ user: katya, role: 'admin' }],
    topicDraft: 'Кино',
    phoneInvitees: ['+71', '+72'].map(phone => ({ id: `tel:${phone}`, name: phone, phone })),
  }
  const id = await create(form)

  // The last part of each path gives the order: a refused step must not keep the next from being
  // tried.
  expect(writes().map(call => call.split('/').at(-1))).toEqual([
    'activities',
    'series',
    'invitations',
    'invitations',
    'organizers',
    'topics',
  ])
  // Of the two requests for invitations, find takes the first, which has to name both guests.
  expect(service.requests().find(({ path }) => path.endsWith('/invitations'))?.body).toEqual({
    userIds: [anya.id, katya.id],
  })
  // Five requests are refused but four messages appear: both for invitations share one.
  expect(toasts().map(text => text?.split(' ')[0])).toEqual(['Повторять', 'Приглашения', 'Назначить', 'Темы'])
  // A place to be agreed goes with its separator.
  expect(scheduleNotificationAsync).toHaveBeenCalledWith(
    expect.objectContaining({ identifier: id, content: expect.objectContaining({ body: 'Кофе' }) }),
  )
  // Both contacts get one message, even though the steps before it were refused.
  expect(openSms).toHaveBeenCalledWith(
    ['+71', '+72'],
    expect.stringMatching(/^Приглашаю: «Кофе» — сб 14 мар · 19:00\. Подробности: http/),
  )
})

test('a new meeting keeps all that its host has written about it', async () => {
  const texts = {
    title: 'Кофе и кроссворды',
    description: 'Решаем вместе',
    purpose: 'Размяться',
    rules: ['Телефоны — в стол'],
    howToFind: 'Стол у окна',
    place: 'Кафе у фонтана',
    secret: 'Домофон 12',
    interestTags: ['кроссворды'],
  } satisfies FormPatch
  const id = await create({ ...NEW, ...texts })
  // The meeting is read back from the service, so a text that was dropped from the request would
  // be missed here. The place keeps its typed words even if the point came from a hit with another
  // name.
  expect((await loadActivityForEdit(id!)).form).toMatchObject(texts)
})

test('contacts called into a meeting for the invited get a guest’s link, or none: the public one opens nothing', async () => {
  const form: ActivityForm = { ...NEW, visibility: 'inviteOnly', phoneInvitees: [OLYA] }
  await create(form)
  expect(openSms).toHaveBeenLastCalledWith(['+71'], expect.stringMatching(/19:00\. Подробности: http.*invite_guest/))
  // With the link refused, the second message has to end after the time.
  service.refuse('GET /activities/*/guest-link', { status: 500 })
  await create(form)
  expect(openSms).toHaveBeenLastCalledWith(['+71'], 'Приглашаю: «Кофе» — сб 14 мар · 19:00.')
})

test.each([
  ['on a device without SMS', () => jest.mocked(canSendSms).mockResolvedValueOnce(false)],
  ['without an app for SMS', () => jest.mocked(openSms).mockRejectedValueOnce(new Error('No messaging application'))],
])('%s the host hears that their contacts are not invited', async (_name, lack) => {
  // The replacement holds for one call, so it must be in place before the meeting is created.
  lack()
  await create({ ...NEW, phoneInvitees: [OLYA] })
  expect(toasts()).toEqual(['SMS не открылось — позовите людей на экране встречи.'])
})

test('behind a closed form no message opens: the host hears that the meeting was published', async () => {
  const form: ActivityForm = { ...NEW, phoneInvitees: [OLYA] }
  await create(form, true)
  expect(openSms).not.toHaveBeenCalled()
  expect(notify).toHaveBeenCalledWith('Встреча уже опубликована', expect.stringMatching(/Отменить встречу/))
})

test('a typed place whose search fails is not put where the host stands, nor called unknown', async () => {
  service.refuse('GET /places/search', { status: 503 })
  // Nothing is found and the search has failed, so it rejects. A null would tell the host that the
  // place doesn't exist.
  await expect(locatePlace({ ...NEW, place: 'Парк Горького' }, true, HOST)).rejects.toThrow(/Проверьте связь/)
})

// A hit with the typed name goes before the nearest one and isn't held to the limit of 100 km, so
// the Kremlin in Kazan is found from afar. An address goes to the geocoder instead and keeps
// placeId null.
test.each([
  ['an address is held there, and at no business', 'Покровка, 29', null, { lat: 55.7596, lng: 37.6503 }],
  ['an address with its door is held there', 'Покровка 29, код 45', null, { lat: 55.7596, lng: 37.6503 }],
  ['the name of a place is held at that place', 'казанский кремль', placeId('kazan'), { lat: 55.7985, lng: 49.1064 }],
  ['a park is not held at its nearer car park', 'Парк Горького', placeId('gorky'), { lat: 55.7298, lng: 37.6011 }],
  ['a name without its «ё» is held there', 'кооператив «черный»', placeId('cherny'), { lat: 55.7601, lng: 37.6497 }],
])('a meeting for which the host typed %s', async (_name, place, id, point) => {
  const host = { ...HOST, center: DEFAULT_COORDS }
  expect(await locatePlace({ ...NEW, place }, true, host)).toMatchObject({ place, placeId: id, ...point })
})

// In «24, 2 подъезд» the pattern captures the 24 and drops the rest with the door. A listed city
// after the last comma is put back; one that isn't listed goes with the door. In the last row
// cutting would leave just «2», which has no letter before its digit, so the whole text is asked
// for.
test.each([
  ['Мясницкая 24, подъезд 2, домофон 45', 'Мясницкая 24'],
  ['Мясницкая 24, 2 подъезд', 'Мясницкая 24'],
  ['Мясницкая 24 корпус 2 кв. 5', 'Мясницкая 24 корпус 2'],
  ['Ленина 5, Казань', 'Ленина 5, Казань'],
  ['Лесная улица, 20, подъезд 2, Казань', 'Лесная улица, 20, Казань'],
  ['Невский 5, кв. 3, СПб', 'Невский 5, СПб'],
  ['Мясницкая 24, кв. 5, Владимир', 'Мясницкая 24'],
  ['2 подъезд, этаж 3, Мясницкая 24', '2 подъезд, этаж 3, Мясницкая 24'],
])('the address «%s» is looked for as «%s»', async (place, address) => {
  await locatePlace({ ...NEW, place }, true, HOST)
  // Paths of other requests have no part after the split, give a null q and are filtered out.
  const asked = service.requests().map(({ path }) => new URLSearchParams(path.split('/places/geocode?')[1]).get('q'))
  expect(asked.filter(Boolean)).toEqual([address])
})

// The first text holds the whole name of the place. The second is just its beginning, which will
// do because one own place begins so, the name goes on with a space, and no public hit is named
// like that.
test.each(['у Маши дома, 4 этаж', 'У Маши'])('«%s» means the host’s own place, which no search finds', async place => {
  const home = { place, userPlaceId: myPlaceId('home'), lat: 55.7581, lng: 37.6534 }
  expect(await locatePlace({ ...NEW, place }, true, HOST)).toMatchObject(home)
})

test('the beginning of an own place’s name means a public place of that name, and nothing where two begin so', async () => {
  // The id is taken off so that the copy can be posted as a place of its own.
  const { id: _id, ...home } = (await findMyPlace(myPlaceId('home')))!
  const typed = (place: string) => locatePlace({ ...NEW, place }, true, HOST)
  await service.act('masha', 'POST /me/places', { ...home, name: 'Чайка, дача' })
  // The public hit has the typed name, so the beginning of an own name no longer counts.
  expect(await typed('Чайка')).toMatchObject({ placeId: placeId('chaika') })
  service.refuse('GET /places/search', { status: 503, times: 1 })
  // After a failed search nobody knows whether a public place has that name, so the own one isn't
  // guessed.
  await expect(typed('Чайка')).rejects.toThrow('Не удалось найти это место')

  await service.act('masha', 'POST /me/places', { ...home, name: 'У Маши на даче' })
  // Two own places now begin this way, and neither is chosen.
  expect(await typed('У Маши')).toBeNull()
})

// A hit with another name is dropped beyond 100 km. A trip has no such limit, and neither has a
// hit with the very name that was typed.
test.each<[ActivityType, string, boolean]>([
  ['coffee', 'Кремль, у входа', false],
  ['trip', 'Кремль, у входа', true],
  ['coffee', 'Казанский Кремль', true],
])('whether a %s for which the host typed «%s» is held 700 km away: %s', async (type, place, isFound) => {
  const found = await locatePlace({ ...NEW, type, place }, true, { ...HOST, center: DEFAULT_COORDS })
  expect(found).toEqual(isFound ? expect.objectContaining({ lat: 55.7985 }) : null)
})

test('a friend’s home is held for the host’s own only where they may edit it, and never in place of their own', async () => {
  await service.signInAs('katya')
  const { id } = service.person('katya')
  const typed = (place = 'У Маши дома') => locatePlace({ ...NEW, place }, true, { ...HOST, id })
  // The friend's home is among the listed places, but a host who may not edit it has to pick it.
  expect(await typed()).toBeNull()

  await service.act('masha', `POST /me/places/${myPlaceId('home')}/helpers`, { userId: id, role: 'admin' })
  expect(await typed()).toMatchObject({ userPlaceId: myPlaceId('home') })
  // The right to edit helps just with the whole name, not with its beginning.
  expect(await typed('У Маши')).toBeNull()

  const { id: _id, ...home } = (await findMyPlace(myPlaceId('home')))!
  const own = await service.act<MyPlace>('katya', 'POST /me/places', { ...home, lat: 55.7 })
  // Two places now share the name, and the one with the role 'owner' goes before the editable one.
  expect(await typed()).toMatchObject({ lat: 55.7 })

  service.refuse(`GET /me/places/${own.id}/helpers`, { status: 503 })
  // With one role unknown, that place might be the host's own, so even the editable home is not
  // taken.
  expect(await typed()).toBeNull()
})

const GLADE = { lat: 55.6011, lng: 37.5547 }

/**
 * The field is emptied and then filled, as when a name is typed over. Each step applies typedPlace
 * to the form left by the one before, so the point has to survive the empty text too.
 */
function renamedGlade(place: string): ActivityForm {
  const picked: ActivityForm = { ...NEW, ...handedPlace({ ...GLADE, name: 'Новоясеневский тупик, 1' }) }
  return ['', place].reduce((typed, text) => ({ ...typed, ...typedPlace(text)(typed) }), picked)
}

// A public place of the typed name doesn't move the point and leaves no placeId. A house that the
// geocoder finds does, and so does the whole name of the host's own place.
test.each([
  ['Поляна у пруда', { ...GLADE, placeId: null, userPlaceId: null }],
  ['Парк Горького', { ...GLADE, placeId: null, userPlaceId: null }],
  ['Покровка, 2 эт', GLADE],
  ['Покровка, 29', { lat: 55.7596, lng: 37.6503 }],
  ['У Маши дома', { userPlaceId: myPlaceId('home') }],
])('a point set on the map and then named «%s» is held at %j', async (place, held) => {
  expect(await locatePlace(renamedGlade(place), true, HOST)).toMatchObject({ place, ...held })
})

// The picked name is cut out of the text before digits are looked for: « у пруда» has none left,
// so the point stands and the geocoder isn't asked. Another number doesn't match the picked name,
// so its digits remain and the address is looked up.
test('words after the address of a point set on the map lead to no house, another number does', async () => {
  const picked: ActivityForm = { ...NEW, ...handedPlace({ ...GLADE, name: 'Покровка, 29' }) }
  const locate = (place: string) => locatePlace({ ...picked, ...typedPlace(place)(picked) }, true, HOST)
  expect(await locate('Покровка, 29 у пруда')).toMatchObject(GLADE)
  expect(service.requests().filter(({ path }) => path.startsWith('/places/geocode'))).toEqual([])
  expect(await locate('Покровка, 31')).toMatchObject({ lat: 55.7596 })
})

test('another address is not held at the point set before it when nobody can look for it, but a glade’s name is', async () => {
  // Search and geocoder both fail, while the host's own places can still be read. Without that
  // list even the glade's name would be refused.
  service.refuse('GET /places/*', { status: 503 })
  const locate = (place: string) => locatePlace(renamedGlade(place), true, HOST)
  await expect(locate('Покровка, 29')).rejects.toThrow(/Проверьте связь/)
  expect(await locate('Поляна у пруда')).toMatchObject(GLADE)
})

test('nor is it held there when the search for it gets no answer', async () => {
  service.hold('GET /places/geocode')
  // The fake clock also runs along with real time, so that the requests before the held one can
  // finish.
  jest.useFakeTimers({ advanceTimers: true })
  // The expectation is attached before time is moved on, so the rejection finds a handler when it
  // comes.
  const refused = expect(locatePlace(renamedGlade('Покровка, 29'), true, HOST)).rejects.toThrow(/Проверьте связь/)
  // The geocoder must have been asked before the clock jumps, or the wait for its answer would not
  // have begun.
  await waitFor(() => expect(service.requests().at(-1)?.path).toMatch(/geocode/))
  await jest.advanceTimersByTimeAsync(5000)
  await refused
})

test('nor is the host’s home, when nobody can say which places are theirs', async () => {
  const locate = () => locatePlace(renamedGlade('У Маши дома'), true, HOST)
  service.refuse('GET /me/places/*/helpers', { status: 503 })
  // An unknown role gives null even though a point is set: the name may mean a home that lies
  // elsewhere.
  expect(await locate()).toBeNull()
  service.refuse('GET /me/places', { status: 503 })
  // Without the list there is no own place to compare with, and the point that was set must not
  // stand in for it.
  await expect(locate()).rejects.toThrow(/Проверьте связь/)
})

test('an edit leaves out what is open or switched off, and no end stays none', async () => {
  const body = await bodyOf(formOf({ ...(await getActivity(meetingId('uzhin'))), endsAt: null }))
  // These keys must be absent, not null, since null would be a value to save. The end is the
  // opposite: its null says that there is none.
  for (const key of ['place', 'lat', 'travelMode', 'groupId']) expect(body).not.toHaveProperty(key)
  expect(body.endsAt).toBeNull()
})

// The missing rules must become the same value in the baseline and in the edited body, or they
// would be sent as a change.
test('a new purpose is saved, and nothing else, also where a service leaves out empty rules', async () => {
  const { rules: _rules, ...activity } = await getActivity(meetingId('nastolki'))
  await edit(formOf(activity), { purpose: 'Размяться' })
  expect(service.requests().flatMap(({ method, body }) => (method === 'PATCH' ? [body] : []))).toEqual([
    { purpose: 'Размяться' },
  ])
})

test('an edit is saved also where the service answers with a meeting without a place', async () => {
  const activity = await getActivity(meetingId('nastolki'))
  // The answer is replaced once, below the functions under test. The save passes if it doesn't
  // reject on the null place.
  jest.spyOn(api, 'patch').mockResolvedValueOnce({ activity: { ...activity, place: null } })
  await edit(formOf(activity), { title: 'Игры' })
})

test('an edited trip sends only the changes of its plan, and counts the lost ones', async () => {
  await service.signInAs('aigul')
  const id = meetingId('kazan')
  const { form } = await loadActivityForEdit(id)
  const [first, second] = form.draftLegs
  // The first leg keeps its id and is patched. The second has lost its id, so it is posted as new
  // and the stored one is deleted: three requests, of which the refused deletion is the one
  // counted as lost.
  const draftLegs = [
    { ...first!, reference: 'SU 1' },
    { ...second!, id: undefined },
  ]
  service.refuse('DELETE /activities/*/legs/*', { status: 403 })
  await edit(form, { draftLegs })

  expect(writes().sort()).toEqual([
    'DELETE /activities/*/legs/*',
    'PATCH /activities/*/legs/*',
    'POST /activities/*/legs',
  ])
  expect(toasts()).toEqual(['Маршрут и жильё доехали не полностью (1 из 3). Проверьте на экране поездки.'])
})

test('what is added to a plan counts as there when only the answer was lost', async () => {
  await service.signInAs('aigul')
  const { form } = await loadActivityForEdit(meetingId('kazan'))
  const [leg, stay] = [form.draftLegs[0]!, form.draftStays[0]!]
  service.refuse('POST /activities/*/legs', { cut: 'answer', times: 1 })
  service.refuse('POST /activities/*/stays', { cut: 'answer', times: 1 })
  await edit(form, {
    draftLegs: [...form.draftLegs, { ...leg, id: undefined, toTitle: 'Свияжск' }],
    draftStays: [...form.draftStays, { ...stay, id: undefined, title: 'Хостел' }],
  })
  // One request each: the lost answers must lead neither to a second leg or stay nor to a message.
  expect(writes().sort()).toEqual(['POST /activities/*/legs', 'POST /activities/*/stays'])
  expect(toasts()).toEqual([])
})

test('an edit of the plan alone is not called saved where the service can’t be reached', async () => {
  await service.signInAs('aigul')
  const { form } = await loadActivityForEdit(meetingId('kazan'))
  // The activity's own fields are unchanged, so patchChanges sends nothing and reads the activity
  // instead. That read fails, which has to stop the save before the plan is touched.
  service.refuse('GET /activities/*', { status: 503 })
  await expect(edit(form, { draftLegs: form.draftLegs.slice(1) })).rejects.toMatchObject({ status: 503 })
  expect([writes(), toasts()]).toEqual([[], []])
})

test('an edited plan keeps what another organiser has changed of the same leg and stay', async () => {
  await service.signInAs('aigul')
  const id = meetingId('kazan')
  const { form } = await loadActivityForEdit(id)
  const { draftLegs, draftStays } = form
  const [leg, stay] = [draftLegs[0]!, draftStays[0]!]
  // This changes the leg after the form was loaded, so the form still holds the old title. Sending
  // the whole leg from it would undo the change.
  await service.act('aigul', `PATCH /activities/${id}/legs/${leg.id}`, { ...legBody(leg), toTitle: 'Казань, вокзал' })
  await service.act('aigul', `PATCH /activities/${id}/stays/${stay.id}`, { ...stayBody(stay), address: 'Баумана, 7' })
  await edit(form, {
    draftLegs: [{ ...leg, reference: 'SU 1' }, ...draftLegs.slice(1)],
    draftStays: [{ ...stay, title: 'Хостел' }, ...draftStays.slice(1)],
  })
  expect(await listLegs(id)).toContainEqual(
    expect.objectContaining({ id: leg.id, reference: 'SU 1', toTitle: 'Казань, вокзал' }),
  )
  expect(await listStays(id)).toContainEqual(
    expect.objectContaining({ id: stay.id, title: 'Хостел', address: 'Баумана, 7' }),
  )
})

test('helpers who could not be read are not dismissed by a save', async () => {
  // The refusal must come before loading, so that the form opens without its helpers. An empty
  // list then means unknown, not dismissed.
  service.refuse('GET /activities/*/organizers', { status: 503 })
  const { form, error } = await loadActivityForEdit(meetingId('nastolki'))
  await edit(form, { title: 'Лото' })
  expect(error).toMatch(/кто распоряжается/)
  expect(writes()).toEqual(['PATCH /activities/*'])
})

test('a new title leaves the time alone that another organiser has set meanwhile, and so does the reminder', async () => {
  const id = meetingId('nastolki')
  const { form } = await loadActivityForEdit(id)
  const startsAt = new Date('2099-03-14T19:00').toISOString()
  await service.act('masha', `PATCH /activities/${id}`, { startsAt, endsAt: null })
  await edit(form, { title: 'Лото' })
  // The form still holds the old start, but it equals its baseline and isn't sent.
  expect(await getActivity(id)).toMatchObject({ title: 'Лото', startsAt })
  // The reminder is due an hour before the start that the service has, 18:00 for 19:00, not before
  // the one in the form.
  expect(scheduleNotificationAsync).toHaveBeenCalledWith(
    expect.objectContaining({ trigger: expect.objectContaining({ date: new Date('2099-03-14T18:00') }) }),
  )
})

test('the phone of a helper who has saved an edit doesn’t remind them: the service does, as any guest', async () => {
  await edit((await loadActivityForEdit(meetingId('knigi'))).form, { title: 'Белая гвардия' })
  expect(scheduleNotificationAsync).not.toHaveBeenCalled()
})

test('the reminder follows an edit, and goes with the meeting', async () => {
  const id = meetingId('nastolki')
  await edit((await loadActivityForEdit(id)).form, { day: NEW.day, time: NEW.time })
  expect(scheduleNotificationAsync).toHaveBeenCalledWith(
    expect.objectContaining({
      identifier: id,
      trigger: expect.objectContaining({ date: new Date('2099-03-14T18:00') }),
    }),
  )

  await cancelActivity(id, 'Заболела')
  await deleteActivity(meetingId('pasta'))
  // The edit and the cancelling together withdraw the first meeting's reminder twice, and the
  // deletion withdraws the other's once.
  expect(jest.mocked(cancelScheduledNotificationAsync).mock.calls.flat()).toEqual([id, id, meetingId('pasta')])
})
