/*
 * Drives the form that creates, repeats and edits meetings and trips through a real router, and
 * holds what the user sees against the requests that the test service has recorded. A test opens
 * the form with a query string, presses its way through by visible labels, and then reads the
 * screen, the path or the recorded calls. The tests share `service`, on which answers are held,
 * refused or cut to fix the order of events; this has to be set up before the press that sends the
 * request in question. Booking picks, contacts, place details and the position come from mocks.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { scheduleNotificationAsync } from 'expo-notifications'
import { router, Stack, useLocalSearchParams } from 'expo-router'
import { Alert } from 'react-native'

import { type BookingFile, pickBooking } from '@/lib/trips/bookings'
import { delay } from '@/lib/async/waiting'
import { pickContact } from '@/lib/device/sharing/contacts'
import { DOUBLE_TAP_MS } from '@/lib/device/taps/doubleTap'
import { placeDetails } from '@/lib/places/api'
import { findMyPlace } from '@/lib/places/mine'
import type { ActivityWrite } from '@/lib/records'
import { addDays, dayKey } from '@/lib/text/format'
import { setConnected } from '@/test/comings'
import { heldCalls } from '@/test/heldCalls'
import { Blank, openApp } from '@/test/openApp'
import { communityId, meetingId, myPlaceId, personId, useTestService } from '@/test/service'
import { button, goToSteps, press, pressLast, seeToast, tap } from '@/test/steps'
import { goBack } from '@/ui/screen/goBack'

import { CreateScreen } from './CreateScreen'
import { BLANK_FORM } from './form/activityForm'
import { activityBody } from './publish/activityBody'
import { locatePlace } from './publish/locatePlace'
import { postOnce } from './publish/postOnce'

// Jest lifts these calls above the imports, so `CreateScreen` gets the mocks as well. A bare
// `jest.fn()` gives undefined until a test sets its answer.
jest.mock('@/lib/trips/bookings', () => ({ pickBooking: jest.fn() }))
jest.mock('@/lib/device/sharing/contacts', () => ({ pickContact: jest.fn() }))
// The rest of the module stays real; `placeDetails` alone is replaced, and a test that needs
// opening hours sets them itself.
jest.mock('@/lib/places/api', () => ({ ...jest.requireActual('@/lib/places/api'), placeDetails: jest.fn() }))
jest.mock('@/lib/geo/location', () => ({
  ...jest.requireActual('@/lib/geo/location'),
  // Whoever asks for the coordinates is told that there are none, so no result depends on where
  // the device is.
  getCoordsOrNull: async () => null,
}))

const service = useTestService()

/**
 * Pushes the form on top of a blank start screen, so that there is something to go back to and a
 * closed form shows as the path `/`. The form gets its params from the address by way of the
 * router, as in the app. The other routes are blank places to land on.
 */
function openForm(query = '') {
  const Create = () => <CreateScreen params={useLocalSearchParams()} />
  openApp('/', { index: Blank, feed: Blank, create: Create, 'created/[id]': Blank }, Stack)
  act(() => router.push(`/create?${query}`))
}

/**
 * Compares the method and the whole path, so the same call with another id or with a query string
 * doesn't count. Requests that a test sends itself are counted too.
 */
const sent = (call: string) => service.requests().filter(({ method, path }) => `${method} ${path}` === call)
/**
 * A path that is no search has nothing behind the split; `URLSearchParams` of undefined is empty
 * and adds no entry. What remains is the `q` of the searches.
 */
const searches = () =>
  service.requests().flatMap(({ path }) => new URLSearchParams(path.split('/places/search?')[1]).getAll('q'))

// `clearAllMocks` forgets the calls but keeps the implementations. Therefore `placeDetails` is set
// back to null by hand: the opening hours of one test would otherwise move the start in the next.
beforeEach(async () => {
  jest.clearAllMocks()
  jest.mocked(placeDetails).mockResolvedValue(null)
  await service.signInAs('masha')
})

// The 19:15 at the end holds both results: the hour 20 went with «Отмена», while the 15 minutes
// outlived the press on the backdrop and were confirmed when the clock was opened again.
test('an own time goes through the day and the clock; only the backdrop keeps an unconfirmed choice', async () => {
  openForm()
  await press(/ 19:00$/)
  await press(/^своё время/)
  await userEvent.press(screen.getByRole('radio', { name: /^Завтра/ }))
  await press('Готово')
  await press('Часы: 20')
  await press('Отмена')
  expect(screen.getByText('Заполнили за вас: 4 места — можно не менять')).toBeOnTheScreen()

  // Leads to the clock by way of the day, which is confirmed as it stands.
  const openClock = async () => {
    for (const name of ['завтра 19:00', /^своё время/, 'Готово']) await press(name)
  }
  await openClock()
  await press('Минуты: 15')
  // By default the queries pass over what is hidden from accessibility, and the backdrop would not
  // be found.
  fireEvent.press(screen.getByLabelText('Закрыть', { includeHiddenElements: true }))
  await openClock()
  await press('Готово')
  expect(screen.getByRole('button', { name: 'своё время · завтра 19:15' })).toBeSelected()
})

test('the next form begins with the start that was chosen in this one, not with one that was only offered', async () => {
  // Goes back before it pushes, so that the next form is mounted anew and can know the earlier one
  // just by what was kept outside of it.
  const openNext = () => {
    act(() => router.back())
    act(() => router.push('/create'))
  }
  // A start from the address is merely offered: three days ahead here, and the next form is back
  // at today 19:00. Pressing «завтра 12:00» is a choice, and that one is carried over.
  openForm(`startsAt=${addDays(Date.now(), 3).toISOString()}`)
  await waitFor(() => expect(screen.getByTestId('phrase-time')).not.toHaveTextContent(/сегодня/))
  openNext()
  await waitFor(() => expect(screen.getByTestId('phrase-time')).toHaveTextContent(/сегодня 19:00/))
  await press(/ 19:00$/)
  await press('завтра 12:00')
  openNext()
  await waitFor(() => expect(screen.getByTestId('phrase-time')).toHaveTextContent(/завтра 12:00/))
})

test('one letter still shows the places of the kind, and a picked one moves the start into its hours', async () => {
  // Open from 8 to 12 on all seven weekdays, so that the result is the same on whichever day the
  // test runs: 19:00 lies outside the hours, and the expected 10:00 within them.
  const periods = [0, 1, 2, 3, 4, 5, 6].map(day => ({
    open: { day, hour: 8, minute: 0 },
    close: { day, hour: 12, minute: 0 },
  }))
  jest.mocked(placeDetails).mockImplementation(async id => ({ id, name: '', lat: 0, lng: 0, periods }))
  openForm()
  await press('где?')
  fireEvent.changeText(screen.getByLabelText('Место'), 'я')
  await button(/^Кофемания/)
  // Places that have just appeared don't take a press yet, lest it was meant for what stood there
  // before. The wait lets this time pass.
  await act(() => delay(DOUBLE_TAP_MS))
  await press(/^Кофемания/)
  expect(await screen.findByText(/время в часы работы/)).toBeOnTheScreen()
  expect(screen.getByTestId('phrase-time')).toHaveTextContent(/10:00/)
  // The letter «я» itself was not searched for; the word of the kind went out instead. A set is
  // compared because the same search may be sent more than once.
  expect(new Set(searches())).toEqual(new Set(['кофейня']))
})

test('a repeat keeps its series and its lack of a limit, and moves a past start on by weeks', async () => {
  await service.signInAs('timur')
  // Has no zone and is therefore local time. How many weeks are added depends on the day of the
  // run, so the checks below compare the weekday, the hour and that the start is still to come.
  const past = new Date('2020-03-10T19:00')
  // The empty entry and the unknown id between the commas must fall away: the invitation at the
  // end names one person.
  openForm(`repeatOf=${meetingId('beg')}&startsAt=${past.toISOString()}&inviteIds=${personId('anya')},,nobody`)
  await screen.findByRole('button', { name: 'Без ограничения' })
  await waitFor(() => expect(sent(`GET /users/${personId('anya')}`)).toHaveLength(1))
  expect(screen.queryByText(/Заполнили за вас/)).toBeNull()
  await press('Создать и скопировать ссылку')
  await waitFor(() => expect(sent('POST /activities')).toHaveLength(1))

  const body = sent('POST /activities')[0]!.body as ActivityWrite
  const start = new Date(body.startsAt)
  // A capacity of 0 is how «Без ограничения» is sent.
  expect(body).toMatchObject({ capacity: 0, groupId: expect.any(String), createdVia: 'manual' })
  expect([start.getDay(), start.getHours(), start.getTime() > Date.now()]).toEqual([past.getDay(), 19, true])
  await waitFor(() => expect(screen.queryByText('Новая встреча')).not.toBeOnTheScreen())
  expect(service.requests().find(({ path }) => path.endsWith('/invitations'))?.body).toEqual({
    userIds: [personId('anya')],
  })
})

test('a repeat has no form before its draft is there', async () => {
  // Held before the form opens; otherwise the draft might be there before the test can see that
  // the form is missing.
  const release = service.hold('GET /activities/*/repeat-draft')
  openForm(`repeatOf=${meetingId('pasta')}`)
  await waitFor(() => expect(sent(`GET /activities/${meetingId('pasta')}/repeat-draft`)).toHaveLength(1))
  expect(screen.queryByTestId('phrase-title')).toBeNull()
  release()
  expect(await screen.findByTestId('phrase-title')).toHaveTextContent(/Паста у меня дома/)
  // It is by invitation, and no link would open it.
  expect(screen.getByRole('button', { name: 'Создать встречу' })).toBeOnTheScreen()
})

test.each([
  ['repeat', `repeatOf=${meetingId('pasta')}`],
  ['coffee for three', 'preset=coffee3'],
])('a %s whose draft fails has a start all the same', async (_name, query) => {
  // Both drafts are refused for both rows, and each row asks for its own. The form then has to
  // find a start that isn't over, so that a single press is enough to send the meeting.
  service.refuse('GET /activities/*/repeat-draft', { status: 503 })
  service.refuse('GET /me/own-coffee-draft', { status: 503 })
  openForm(query)
  await press('Создать и скопировать ссылку')
  expect(screen.queryByText(/^Время уже прошло/)).toBeNull()
  await waitFor(() => expect(sent('POST /activities')).toHaveLength(1))
})

test('a repeat of a meeting whose place was to be agreed leaves it to be agreed', async () => {
  const form = { ...BLANK_FORM, title: 'Чай', day: dayKey(addDays(Date.now(), 60)) }
  // Makes the earlier meeting out of the form's own steps, without a screen: the place is settled,
  // the body built and the body posted. The service records this as the first `POST /activities`,
  // which is why the repeat is found at index 1 below.
  await postOnce()(activityBody(form, true, (await locatePlace(form, true, { center: null }))!))
  openForm()
  await press('Повторить прошлую ›')
  await press('Чай')
  await waitFor(() => expect(screen.getByTestId('phrase-title')).toHaveTextContent(/Чай/))
  expect(screen.getByTestId('phrase-place')).toHaveTextContent(/где\?/)
  await press('Создать и скопировать ссылку')
  await waitFor(() => expect(screen.queryByText('Новая встреча')).not.toBeOnTheScreen())
  expect(sent('POST /activities')[1]!.body).toMatchObject({ title: 'Чай', placeTbd: true })
})

test('a repeat chosen in a form that was begun for somebody is for them, too', async () => {
  // The community and the guest come from the address, the rest from the repeat that is chosen
  // afterwards. Its draft may replace the title and the place, but must not wipe out whom the form
  // was begun for.
  openForm(`communityId=${communityId('knigi')}&inviteIds=${personId('vera')}`)
  await press('Повторить прошлую ›')
  await press(/^«Каркассон»/)
  await waitFor(() => expect(screen.getByTestId('phrase-title')).toHaveTextContent(/Каркассон/))
  await press('Создать и скопировать ссылку')
  await waitFor(() => expect(screen.queryByText('Новая встреча')).not.toBeOnTheScreen())
  expect(sent('POST /activities')[0]!.body).toMatchObject({ communityId: communityId('knigi') })
  const [invitation] = service.requests().filter(({ path }) => path.endsWith('/invitations'))
  expect(invitation?.body).toEqual({ userIds: [personId('vera')] })
})

test('a home stays the place when words are added to its name, also at the second attempt', async () => {
  openForm(`repeatOf=${meetingId('pasta')}`)
  await press('У Маши дома')
  // The text no longer equals the name of the own place. The id must go along nevertheless, or the
  // meeting would lose its tie to the stored home.
  fireEvent.changeText(screen.getByLabelText('Место'), 'У Маши дома, 4 этаж')
  await press('Готово')
  // Refuses one attempt and lets the second through. The body is compared for both, so a place
  // that lost its id on the retry would show.
  service.refuse('POST /activities', { status: 422, times: 1 })
  await press('Создать встречу')
  await press('Попробовать ещё раз')
  await waitFor(() => expect(screen.queryByText('Новая встреча')).not.toBeOnTheScreen())
  const atHome = { body: { place: 'У Маши дома, 4 этаж', userPlaceId: myPlaceId('home') } }
  expect(sent('POST /activities')).toMatchObject([atHome, atHome])
})

test('the phrase offers own places, which no search finds, and first those that share a word with the text', async () => {
  // The stored home without its id serves as a pattern for two more places that differ in their
  // name alone.
  const { id: _id, ...home } = (await findMyPlace(myPlaceId('home')))!
  for (const name of ['Дача', 'Старый гараж']) await service.act('masha', 'POST /me/places', { ...home, name })
  // Is not released in this test: whatever is offered can't have come from the search.
  service.hold('GET /places/search')
  openForm()
  await press('где?')
  // Shares the word «гараж» with one of the own places, though neither text contains the other.
  fireEvent.changeText(screen.getByLabelText('Место'), 'Мой гараж')
  await button(/^Старый гараж/)
  await act(() => delay(DOUBLE_TAP_MS))
  await press(/^Старый гараж/)
  expect(screen.getByTestId('phrase-place')).toHaveTextContent(/Старый гараж/)

  await press('Старый гараж')
  // Now the common word is «дома». The garage has none left in common and must go, while the home
  // is offered although the text isn't its exact name.
  fireEvent.changeText(screen.getByLabelText('Место'), 'У меня дома')
  expect(screen.queryByRole('button', { name: /^Старый гараж/ })).toBeNull()
  await press(/^У Маши дома/)
  await press('Создать и скопировать ссылку')
  await waitFor(() => expect(sent('POST /activities')).toHaveLength(1))
  expect(sent('POST /activities')[0]!.body).toMatchObject({ place: 'У Маши дома', userPlaceId: myPlaceId('home') })
})

test.each([
  ['GET /places/search', /^У Маши дома/, /^Кооператив «Чёрный»/],
  ['GET /me/places', /^Кооператив «Чёрный»/, /^У Маши дома/],
] as const)('a late answer to %s puts no other place under the finger', async (call, meant, late) => {
  // Each row holds back one of the two sources, the search or the own places. `meant` comes from
  // the other one and is on the screen first; `late` joins it after the release.
  const release = service.hold(call)
  openForm()
  await press('где?')
  await button(meant)
  await act(() => delay(DOUBLE_TAP_MS))
  release()
  // Pressed as soon as it appears, as by a finger that was aiming at something else. The phrase
  // still asks «где», so the press was not taken.
  fireEvent.press(await button(late))
  expect(screen.getByTestId('phrase-place')).toHaveTextContent(/^где/)
  // Once the time has passed, the list takes presses again, and the place that was there from the
  // beginning can be chosen.
  await act(() => delay(DOUBLE_TAP_MS))
  await press(meant)
  expect(screen.getByTestId('phrase-place')).toHaveTextContent(meant)
})

test('a slow answer leaves the screen that is open by then alone', async () => {
  const release = service.hold('POST /activities')
  openForm()
  await press('Создать и скопировать ссылку')
  // The host moves on while the answer is held, so the publishing ends with the form lying under
  // another screen.
  act(() => router.push('/feed'))
  release()
  // The notification shows that the answer has arrived and been dealt with. Checking the path
  // earlier would prove nothing.
  await waitFor(() => expect(scheduleNotificationAsync).toHaveBeenCalled())
  // Lets promises that are still pending settle, so that an unwanted change of screen would have
  // happened by now.
  await act(async () => {})
  expect(screen).toHavePathname('/feed')
  act(() => router.back())
  // The published form has to go as well. Hidden elements are searched too, or a form lying under
  // another screen would pass for closed.
  await waitFor(() =>
    expect(screen.queryByText('Новая встреча', { includeHiddenElements: true })).not.toBeOnTheScreen(),
  )
})

// Without an outcome the held request is simply answered. With `cut: 'answer'` the service takes
// the meeting and the reply gets lost; 422 is a clear refusal. The words must not claim more than
// the form can know in each case.
test.each([
  ['says so', undefined, 'Встреча уже опубликована'],
  ['says that nobody knows after no answer', { cut: 'answer' }, 'Встреча могла опубликоваться'],
  ['says that it was refused', { status: 422 }, 'Не удалось опубликовать'],
] as const)('a form that is closed too late to stop its meeting %s', async (_name, outcome, words) => {
  const release = service.hold('POST /activities', outcome)
  openForm()
  await press('Создать и скопировать ссылку')
  // Going back before the request is out would be another case: then nothing is published yet, and
  // the form asks first.
  await waitFor(() => expect(sent('POST /activities')).toHaveLength(1))
  await press('Назад')
  // After a lost answer the form looks among the host's own meetings for the new one. With this
  // refused too, it cannot find out, and «могла» is the honest word.
  service.refuse('GET /me/activities', { status: 503 })
  release()
  await seeToast(words)
})

test('a meeting whose answer got lost is not said to have failed, and another press finds it', async () => {
  const release = service.hold('POST /activities', { cut: 'answer' })
  openForm()
  await press('Создать и скопировать ссылку')
  await waitFor(() => expect(sent('POST /activities')).toHaveLength(1))
  // Just the first look fails. The second press may look again, and finds the meeting there.
  service.refuse('GET /me/activities', { status: 503, times: 1 })
  release()
  await screen.findByText('Встреча могла опубликоваться')
  expect(screen.queryByText(/ничего не потеряно/)).toBeNull()
  await press('Попробовать ещё раз')
  await waitFor(() => expect(screen.queryByText('Новая встреча')).not.toBeOnTheScreen())
  // Still one request after two presses: the meeting was found and not published a second time.
  expect(sent('POST /activities')).toHaveLength(1)
})

test('an edit whose answer got lost is not said to have failed, also when the next press finds no network', async () => {
  openForm(`editId=${meetingId('nastolki')}`)
  fireEvent.changeText(await screen.findByLabelText('Название встречи'), 'Лото')
  await goToSteps('время', 'место', 'кто идёт', 'доступ')
  // Set up after the steps, because the form itself has to be read first. From here on it cannot
  // look up whether the edit has arrived.
  service.refuse('GET /activities/*', { status: 503 })
  service.refuse('PATCH /activities/*', { cut: 'answer', times: 1 })
  await press('Сохранить')
  const unsure = 'Ответа не было. Правка могла сохраниться — нажмите «Сохранить» ещё раз.'
  expect(await screen.findByRole('alert')).toHaveTextContent(unsure)

  // The second attempt doesn't reach the service, but this says nothing about the first, which may
  // have been saved. The toast therefore stays as unsure as the alert was.
  const release = service.hold('PATCH /activities/*', { cut: 'connection' })
  act(() => setConnected(false))
  await press('Сохранить')
  await act(() => goBack())
  release()
  await seeToast('Правка могла сохраниться. Проверьте встречу, когда появится связь.')
})

test('a form that is left while its place is still looked for asks first: nothing is published yet', async () => {
  // Answers the question with its first button, which keeps the form open. The empty default
  // covers an alert without buttons.
  const ask = jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, [stay] = []) => stay?.onPress?.())
  openForm()
  await press('где?')
  fireEvent.changeText(screen.getByLabelText('Место'), 'Кофемания')
  await press('Готово')
  // Publishing has to find out first where «Кофемания» is. While this search is held, no meeting
  // has been sent.
  const release = service.hold('GET /places/search')
  await press('Создать и скопировать ссылку')
  await act(() => goBack())
  expect(ask).toHaveBeenCalledTimes(1)
  // The host has stayed, so the publishing goes on from where it waited and closes the form in the
  // usual way.
  release()
  await waitFor(() => expect(screen.queryByText('Новая встреча')).not.toBeOnTheScreen())
})

test('a host who has gone on to another screen learns that their place isn’t known, and nothing published', async () => {
  openForm()
  await press('где?')
  // The search doesn't settle this text as a place, so the publishing ends before any meeting is
  // sent. The form is covered by then, which leaves the toast to say it.
  fireEvent.changeText(screen.getByLabelText('Место'), 'Кремль, у входа')
  await press('Готово')
  const release = service.hold('GET /places/search')
  await press('Создать и скопировать ссылку')
  act(() => router.push('/feed'))
  release()
  await seeToast('Не удалось опубликовать. Не удалось определить место')
})

test('whoever the address names is invited even by a host who publishes at once', async () => {
  // Stays held until the form has closed, so the invitation can rest on nothing but the id from
  // the address.
  const release = service.hold('GET /users/*')
  openForm(`inviteIds=${personId('anya')}`)
  await press('Создать и скопировать ссылку')
  await waitFor(() => expect(screen.queryByText('Новая встреча')).not.toBeOnTheScreen())
  release()
  const [invitation] = service.requests().filter(({ path }) => path.endsWith('/invitations'))
  expect(invitation?.body).toEqual({ userIds: [personId('anya')] })
})

test('a guest whose profile fails to load is invited all the same', async () => {
  const [anya, katya] = [personId('anya'), personId('katya')]
  // Refused at every attempt. A failed load says nothing against the guest, unlike the id
  // `nobody`, which is left out; the order of the address is kept in the invitation.
  service.refuse(`GET /users/${katya}`, { status: 503 })
  openForm(`inviteIds=${katya},${anya},nobody`)
  // Once the others are settled, she is asked for again.
  await waitFor(() => expect(sent(`GET /users/${katya}`)).toHaveLength(2))
  await press('Создать и скопировать ссылку')
  await waitFor(() => expect(screen.queryByText('Новая встреча')).not.toBeOnTheScreen())
  const [invitation] = service.requests().filter(({ path }) => path.endsWith('/invitations'))
  expect(invitation?.body).toEqual({ userIds: [katya, anya] })
})

test('a trip is not saved before the ticket that it is given', async () => {
  await service.signInAs('aigul')
  // Holds the picker open: the pick is pending until `answer(0, …)` settles the first call.
  const picks = heldCalls<BookingFile>()
  jest.mocked(pickBooking).mockImplementation(picks.call)
  openForm(`editId=${meetingId('kazan')}`)
  await goToSteps('время', 'место', 'маршрут')
  await pressLast('Прикрепить бронь')
  await goToSteps('жильё', 'кто идёт', 'доступ')
  // The last step is reached, but the ticket is still on its way. Saving now would store the trip
  // without it, so the button waits.
  expect(screen.getByRole('button', { name: 'Сохранить' })).toBeDisabled()

  await picks.answer(0, { url: 'https://files.test/1', name: 'билет.pdf', mime: 'application/pdf' })
  await press('Сохранить')
  await waitFor(() => expect(screen.queryByText('Правка поездки')).not.toBeOnTheScreen())
  // Collects the bodies of the edits alone. The last one counts, as it is what the trip is left
  // with.
  const bodies = service.requests().flatMap(({ method, body }) => (method === 'PATCH' ? [body] : []))
  expect(bodies.at(-1)).toMatchObject({ bookingName: 'билет.pdf' })
})

test('a leg and a stay that were typed but not yet added are saved with their trip', async () => {
  await service.signInAs('aigul')
  openForm(`editId=${meetingId('kazan')}`)
  await goToSteps('время', 'место', 'маршрут')
  await press('Добавить отрезок')
  // An untouched leg can't be added; with both ends filled in it can. «Добавить» itself is not
  // pressed, neither for the leg nor for the stay.
  expect(screen.getByRole('button', { name: 'Добавить' })).toBeDisabled()
  fireEvent.changeText(screen.getByLabelText('Откуда'), 'Казань')
  fireEvent.changeText(screen.getByLabelText('Куда'), 'Свияжск')
  expect(screen.getByRole('button', { name: 'Добавить' })).toBeEnabled()
  await goToSteps('жильё')
  await press('Добавить жильё')
  expect(screen.getByRole('button', { name: 'Добавить' })).toBeDisabled()
  fireEvent.changeText(screen.getByLabelText('Жильё'), 'У Арама')
  await goToSteps('кто идёт', 'доступ')
  await press('Сохранить')
  await waitFor(() => expect(screen.queryByText('Правка поездки')).not.toBeOnTheScreen())
  // Legs and stays go out in requests of their own. They are collected by kind, so the comparison
  // doesn't depend on which was sent first, and it allows exactly one of each.
  const added = ['legs', 'stays'].flatMap(part => sent(`POST /activities/${meetingId('kazan')}/${part}`))
  expect(added).toMatchObject([{ body: { toTitle: 'Свияжск' } }, { body: { title: 'У Арама' } }])
})

test('a half-typed leg leads back to its step, and the trip is saved once it is whole', async () => {
  await service.signInAs('aigul')
  openForm(`editId=${meetingId('kazan')}`)
  await goToSteps('время', 'место', 'маршрут')
  await press('Добавить отрезок')
  await press('Поезд')
  // The number and the goal are there, the starting point is not. That is too much to be dropped
  // silently and too little to be saved.
  fireEvent.changeText(screen.getByLabelText('Номер рейса или брони'), '040Й')
  fireEvent.changeText(screen.getByLabelText('Куда'), 'Свияжск')
  await goToSteps('жильё', 'кто идёт', 'доступ')
  await press('Сохранить')
  expect(await screen.findByRole('alert')).toHaveTextContent('Отрезок не дописан: укажите, откуда.')
  fireEvent.changeText(screen.getByLabelText('Откуда'), 'Казань')
  expect(screen.queryByRole('alert')).toBeNull()
  // The same steps as before lead to the end again, which shows that the failed save went back to
  // the route.
  await goToSteps('жильё', 'кто идёт', 'доступ')
  await press('Сохранить')
  await waitFor(() => expect(screen.queryByText('Правка поездки')).not.toBeOnTheScreen())
  // The leg is sent once, with the number that was typed before the interruption.
  expect(sent(`POST /activities/${meetingId('kazan')}/legs`)).toMatchObject([{ body: { reference: '040Й' } }])
})

test('an activity that could not be read has no form to save', async () => {
  // Refuses the first read only, so that «Повторить» gets the meeting.
  service.refuse('GET /activities/*', { status: 503, times: 1 })
  openForm(`editId=${meetingId('nastolki')}`)
  await screen.findByText('Не удалось загрузить для правки. Проверьте связь и откройте ещё раз.')
  expect(screen.queryByRole('button', { name: /Далее|Сохранить/ })).toBeNull()
  await press('Повторить')
  expect(await screen.findByDisplayValue('«Каркассон» и яблочный пирог')).toBeOnTheScreen()
})

// The rows are stored meetings of different shapes: with legs and stays, without a limit, with an
// open place, with an own place. Whatever the form makes of them while it is walked through must
// still equal what was stored, or leaving would ask about changes that nobody made.
test.each([
  ['a meeting', 'nastolki', 'masha'],
  ['a trip', 'kazan', 'aigul'],
  ['a meeting without a limit', 'beg', 'timur'],
  ['a meeting whose place is to be agreed', 'uzhin', 'lena'],
  ['a meeting at an own place', 'pasta', 'masha'],
] as const)('an edit of %s is left with a question only once something was changed', async (_kind, name, host) => {
  const ask = jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, [stay] = []) => stay?.onPress?.())
  await service.signInAs(host)
  openForm(`editId=${meetingId(name)}`)
  // A trip has two steps more than a meeting, and `goToSteps` has to name them in their order.
  const steps = name === 'kazan' ? ['маршрут', 'жильё'] : []
  await goToSteps('время', 'место', ...steps, 'кто идёт', 'доступ')
  await act(() => goBack())
  expect(ask).not.toHaveBeenCalled()
  expect(screen).toHavePathname('/')

  // The same meeting once more, now with another start. The question comes, its first button keeps
  // the form, and so the path is still `/create`.
  act(() => router.push(`/create?editId=${meetingId(name)}`))
  await goToSteps('время')
  await press('День · 13:00')
  await act(() => goBack())
  expect(ask).toHaveBeenCalledTimes(1)
  expect(screen).toHavePathname('/create')
})

test('an edited trip asks before another hotel is dropped, but not after a leg was saved as it was', async () => {
  const ask = jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, [stay] = []) => stay?.onPress?.())
  await service.signInAs('aigul')
  openForm(`editId=${meetingId('kazan')}`)
  await goToSteps('время', 'место', 'маршрут')
  // Opens a stored leg and saves it untouched. This must count as no change, although the leg has
  // been through its own small form.
  fireEvent.press(screen.getAllByRole('button', { name: /^Править отрезок/ })[0]!)
  await press('Сохранить')
  await act(() => goBack())
  expect(ask).not.toHaveBeenCalled()

  act(() => router.push(`/create?editId=${meetingId('kazan')}`))
  await goToSteps('время', 'место', 'маршрут', 'жильё')
  // One stay goes and another comes, so the number of stays alone would not give the change away.
  await press('Убрать жильё')
  await press('Добавить жильё')
  fireEvent.changeText(screen.getByLabelText('Жильё'), 'У Арама')
  await press('Добавить')
  await act(() => goBack())
  expect(ask).toHaveBeenCalledTimes(1)
})

// The signed-in person may edit this meeting without owning it: the number of people is open to
// them, the team is not.
test('only its owner can choose who helps with a stored meeting', async () => {
  openForm(`editId=${meetingId('knigi')}`)
  await goToSteps('время', 'место', 'кто идёт')
  expect(screen.getByText('Сколько человек')).toBeOnTheScreen()
  expect(screen.queryByText('Команда')).toBeNull()
})

test('a form takes no corrections while it is saved, for it closes without them', async () => {
  openForm(`editId=${meetingId('nastolki')}`)
  await goToSteps('время', 'место', 'кто идёт', 'доступ')
  // Saving begins with a read of the meeting. Holding that keeps the form in the middle of its
  // saving, and the 503 gives it back to the user afterwards.
  const release = service.hold('GET /activities/*', { status: 503 })
  await press('Сохранить')
  const secret = screen.getByLabelText('Секрет встречи', { includeHiddenElements: true })
  // Typed while the save is under way, and not taken. The same field accepts the same text once
  // the save has failed and the button is enabled again.
  await userEvent.type(secret, 'код 12')
  expect(secret).toHaveDisplayValue('')
  release()
  await waitFor(() => expect(screen.getByRole('button', { name: 'Сохранить' })).toBeEnabled())
  await userEvent.type(secret, 'код 12')
  expect(secret).toHaveDisplayValue('код 12')
})

test('what stands typed in a step is listed at «Далее», and published as it is listed', async () => {
  openForm('place=Парк')
  await press('Все настройки по шагам ›', 'link')
  fireEvent.changeText(screen.getByLabelText('Название встречи'), 'Чай')
  // Neither the interest nor the rule is confirmed with a button of its own. Going on to the next
  // step adds them, and the way back shows them listed.
  await press('Добавить свой интерес')
  fireEvent.changeText(screen.getByLabelText('Свой интерес'), 'Выпечка')
  await goToSteps('о чём')
  fireEvent.changeText(screen.getByLabelText('Своё правило'), 'Орехи не приносим')
  await goToSteps('время')
  await press('Назад')
  await button('Убрать правило «Орехи не приносим»')
  await press('Назад')
  // Unticking shows that the typed interest has become an ordinary one that can be dropped again:
  // it is missing from the body, while the rule is in it.
  await press('выпечка', 'checkbox')
  await goToSteps('о чём', 'время', 'место', 'кто идёт', 'доступ')
  await press('Опубликовать встречу')
  await waitFor(() => expect(sent('POST /activities')).toHaveLength(1))
  expect(sent('POST /activities')[0]!.body).toMatchObject({ rules: ['Орехи не приносим'], interestTags: [] })
})

test('a rule typed for a trip outlasts the change to a dinner, whose phrase has no field for it', async () => {
  openForm('type=trip')
  fireEvent.changeText(await screen.findByLabelText('Своё правило'), 'Орехи не приносим')
  // Changes the type, and with it the form, after the rule was typed. The rule is no longer in
  // sight, yet it belongs to the meeting and is sent.
  await press('Еда')
  await press('Создать и скопировать ссылку')
  await waitFor(() => expect(sent('POST /activities')).toHaveLength(1))
  expect(sent('POST /activities')[0]!.body).toMatchObject({ type: 'dinner', rules: ['Орехи не приносим'] })
})

test('the second half of a double tap on «Назад» leaves the first step and its texts alone', async () => {
  openForm('type=trip')
  fireEvent.changeText(await screen.findByLabelText('Название поездки'), 'Волга')
  await goToSteps('время')
  await tap('Назад')
  // The 200 makes this the second half of a double tap. It must not count as a press of its own,
  // which would leave the first step and lose «Волга».
  await tap('Назад', 200)
  await act(async () => {})
  expect(screen.getByDisplayValue('Волга')).toBeOnTheScreen()
})

test('the second half of a double tap on «Далее» skips no step', async () => {
  openForm('place=Парк')
  await press('Все настройки по шагам ›', 'link')
  fireEvent.changeText(screen.getByLabelText('Название встречи'), 'Чай')
  await goToSteps('о чём')
  await tap('Далее: время')
  await tap(/^Далее/, 200)
  expect(screen.getByText(/ · Время$/)).toBeOnTheScreen()
  // Without the short interval this is a press in its own right, so the form goes on by one step,
  // from the time to the place.
  await tap(/^Далее/)
  expect(screen.getByText(/ · Место$/)).toBeOnTheScreen()
})

test('the return key invites whom the text names now, not whom it named before', async () => {
  openForm('place=Парк')
  await press('Все настройки по шагам ›', 'link')
  // Without a title the form stays on its step and says why; the same call goes through once «Чай»
  // is typed.
  await goToSteps('о чём')
  expect(screen.getByText('Введите название')).toBeOnTheScreen()
  fireEvent.changeText(screen.getByLabelText('Название встречи'), 'Чай')
  await goToSteps('о чём', 'время', 'место', 'кто идёт')

  const field = screen.getByLabelText('Имя пользователя')
  fireEvent.changeText(field, 'anya')
  await screen.findByRole('button', { name: 'Анна Белова, В круге · @anya' })
  fireEvent.changeText(field, 'katya')
  // Until the next answer, so that nothing moves under the finger.
  expect(screen.getByRole('button', { name: /^Анна Белова/ })).toBeOnTheScreen()
  // The list still shows the answer for «anya» while the field says «katya». Taking the first row
  // here would invite the wrong person.
  fireEvent(field, 'submitEditing')
  expect(await screen.findByRole('button', { name: /убрать$/ })).toHaveTextContent(
    new RegExp(service.person('katya').name),
  )

  // Refuses searches until `calm()`. Someone who can't be looked up is reported, and not replaced
  // by whoever was listed before.
  service.refuse('GET /users/search', { status: 503 })
  fireEvent.changeText(field, 'timur')
  fireEvent(field, 'submitEditing')
  await seeToast('Не удалось выполнить поиск')
  service.calm()

  // Who is invited already is found too, and not invited twice.
  fireEvent.changeText(field, 'katya')
  fireEvent(field, 'submitEditing')
  // The emptied field shows that the return key was dealt with. The count of one after it then
  // means that the guest was recognised, not that nothing has happened yet.
  await waitFor(() => expect(field).toHaveDisplayValue(''))
  expect(screen.getAllByRole('button', { name: /убрать$/ })).toHaveLength(1)
})

test('the return key takes the only friend who fits or an exact nickname, and leaves strangers to a press', async () => {
  // Gives a stranger the bare name «Анна», so that the same text fits both her and the friend Анна
  // Белова.
  await service.act('polina', 'PATCH /me', { firstName: 'Анна', lastName: '' })
  openForm('place=Парк')
  await press('Все настройки по шагам ›', 'link')
  fireEvent.changeText(screen.getByLabelText('Название встречи'), 'Чай')
  await goToSteps('о чём', 'время', 'место', 'кто идёт')
  const field = screen.getByLabelText('Имя пользователя')
  const submit = (text: string) => {
    fireEvent.changeText(field, text)
    fireEvent(field, 'submitEditing')
  }
  const invited = () => screen.queryAllByRole('button', { name: /убрать$/ })

  // Two people fit, but one of them is a friend, and the return key takes her.
  submit('анна')
  await waitFor(() => expect(invited()).toHaveLength(1))
  expect(invited()[0]).toHaveTextContent(/Анна Белова$/)

  service.refuse('GET /users/search', { status: 503, times: 1 })
  // Counting the requests makes sure that the single refusal is spent on the typed text, before
  // the return key asks again.
  const asked = service.requests().length
  fireEvent.changeText(field, 'анна')
  await waitFor(() => expect(service.requests()).toHaveLength(asked + 1))
  submit('анна')
  await screen.findByRole('button', { name: 'Анна, @polina' })
  // With the friend invited already, just the stranger is left. She is shown, the text stays in
  // the field, and inviting her takes a press.
  expect(invited()).toHaveLength(1)
  expect(field).toHaveDisplayValue('анна')

  // An exact nickname names one person beyond doubt, so a stranger is taken too. The at sign and
  // the capital letter make no difference.
  submit('@Polina')
  await waitFor(() => expect(invited()).toHaveLength(2))
})

test('a friend is invited by their whole name when the host goes on at once, but no stranger by a first name', async () => {
  await service.act('polina', 'PATCH /me', { firstName: 'Анна', lastName: '' })
  openForm('place=Парк')
  await press('Все настройки по шагам ›', 'link')
  fireEvent.changeText(screen.getByLabelText('Название встречи'), 'Чай')
  await goToSteps('о чём', 'время', 'место', 'кто идёт')
  fireEvent.changeText(screen.getByLabelText('Имя пользователя'), 'анна')
  // Waits until the stranger is listed. Otherwise the form might go on before there was anybody it
  // could have invited by mistake.
  await screen.findByRole('button', { name: /^Анна,/ })
  await goToSteps('доступ')
  expect(screen.getByRole('button', { name: 'Опубликовать встречу' })).toBeOnTheScreen()

  await press('Назад')
  // First name and surname together name the friend, so going on invites her without a press, and
  // the button counts one guest.
  fireEvent.changeText(screen.getByLabelText('Имя пользователя'), 'анна белова')
  await goToSteps('доступ')
  expect(await screen.findByRole('button', { name: 'Опубликовать и пригласить 1' })).toBeOnTheScreen()
})

test('a contact picked twice is invited once, and by its number when it has no name', async () => {
  // A name of nothing but a space counts as no name, and the empty number is passed over for the
  // next one.
  jest.mocked(pickContact).mockResolvedValue({ name: ' ', phones: ['', '+79990001122'] })
  openForm('place=Парк')
  await press('Все настройки по шагам ›', 'link')
  fireEvent.changeText(screen.getByLabelText('Название встречи'), 'Чай')
  await goToSteps('о чём', 'время', 'место', 'кто идёт')
  await press('Добавить по номеру телефона')
  await press('Добавить по номеру телефона')
  // `getByRole` throws when it finds more than one, so this line also proves that the second pick
  // added nobody.
  expect(screen.getByRole('button', { name: /убрать$/ })).toHaveTextContent('+79990001122')
  await goToSteps('доступ')
  expect(screen.getByRole('button', { name: 'Опубликовать и пригласить 1' })).toBeOnTheScreen()
})
