/*
 * Drives the screens for places, lists, own places and interests the way a user does, by label and
 * text, against a test service that records requests and can refuse, delay or hold them. A test
 * usually prepares the service, opens one screen over a blank start page, acts on it, and then
 * checks what is shown, what was sent or what is stored. What others do meanwhile goes in through
 * service.act, beside the screen. A refusal or hold has to be set before the step whose call it
 * should catch, so the order of lines within a test matters.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import type { ComponentType } from 'react'
import { Dimensions } from 'react-native'

import { delay } from '@/lib/async/waiting'
import { api, path } from '@/lib/client/api'
import { uploadImage } from '@/lib/client/upload'
import { askUser } from '@/lib/device/dialogs/askUser'
import { DAY_MS } from '@/lib/durations'
import type { Activity, MyPlace, PlaceList, PlaceListItem } from '@/lib/records'
import { setAppState } from '@/test/comings'
import { Blank, openApp } from '@/test/openApp'
import { meetingId, myPlaceId, placeId, placeListId, useTestService } from '@/test/service'
import { button, goToSteps, press, pressLast } from '@/test/steps'
import { notify } from '@/ui/toast/toast'

import { InterestPane } from './InterestPane'
import { Interests } from './Interests'
import { ListEditor } from './ListEditor'
import { ListPane } from './ListPane'
import { Lists } from './Lists'
import { MyPlaceEditor } from './MyPlaceEditor'
import { MyPlacePane } from './MyPlacePane'
import { MyPlaces } from './MyPlaces'
import { resolvePlace } from './page/resolvePlace'
import { Poi } from './Poi'

jest.mock('@/ui/toast/toast')
jest.mock('@/lib/device/dialogs/askUser')
jest.mock('@/lib/client/upload')
// The gallery hands back one file without any question, so pressing the button for a photo goes
// straight on to the upload, whose outcome the tests set through uploadImage.
jest.mock('@/ui/photos/picking/pickFromGallery', () => ({ pickFromGallery: async () => ['file:///new.jpg'] }))

const service = useTestService()

beforeEach(async () => {
  // This clears the recorded calls but leaves the mocked answers in place. That is why the yes of
  // askUser is set again below: a test that made it say no would otherwise pass that on to the
  // next.
  jest.clearAllMocks()
  jest.mocked(askUser).mockResolvedValue(true)
  await service.signInAs('masha')
})

/**
 * The screen starts at /screen with the blank page at /, so the pathname alone tells whether it
 * has closed or stayed. The blank list/[id] is somewhere to land for a screen that goes to a list.
 */
const open = (Screen: ComponentType) => openApp('/screen', { index: Blank, screen: Screen, 'list/[id]': Blank })
/**
 * Requests other than GET that touch places, the user's own record or activities. A PATCH of
 * /me/places/x counts because "place" may stand anywhere, while /me counts only as the whole path.
 * Calls made through service.act and refused calls are in here too, so expected bodies must
 * include them.
 */
const writes = () =>
  service.requests().filter(({ method, path }) => method !== 'GET' && /place|^\/me$|^\/activities/.test(path))
const closed = () => waitFor(() => expect(screen).toHavePathname('/'))
/**
 * The message matters: where a screen passes on the service's own words, the notice is expected to
 * end with this text.
 */
const FORBIDDEN = { status: 403, message: 'Нельзя' }

describe('the place page', () => {
  const openCafe = () => open(() => <Poi id={placeId('cherny')} point={null} picking={false} />)

  test('what can be pressed below the meetings waits for them, but not for long', async () => {
    // The meetings stay unanswered until release(). The button must be missing at first and then
    // turn up with the hold still on, which shows that the page stops waiting by itself.
    const release = service.hold('GET /places/*/activities')
    openCafe()
    expect(screen.queryByRole('button', { name: 'Был(а) здесь' })).toBeNull()
    await screen.findByRole('button', { name: 'Был(а) здесь' })
    expect(screen.queryByText('Здесь собираются')).toBeNull()
    release()
    await screen.findByText('Здесь собираются')
  })

  // The point decides together with the name. In the second row the latitude is 55.77 instead of
  // 55.7625, and 0.0075 of a degree is some 830 metres, too far for the same café. The first row
  // also differs in its capital letter, which must not matter. The last has a point but only an
  // address for a name, so a business nearby must not be taken for it.
  test.each([
    ['a namesake at its point', 'даблби', { lat: 55.7625, lng: 37.6326 }, 'Даблби'],
    ['no namesake far from it', 'Даблби', { lat: 55.77, lng: 37.6325 }, undefined],
    ['a namesake where no point is known', 'Даблби', null, 'Даблби'],
    ['no business next door to an address', 'Покровка, 29', { lat: 55.7607, lng: 37.6529 }, undefined],
  ])("for a meeting's place it shows %s", async (_case, name, point, found) => {
    // Where nothing fits, the optional chaining yields undefined, which is what the table expects
    // for those rows.
    expect((await resolvePlace({ id: meetingId('kofe'), name, point }))?.name).toBe(found)
  })

  // A meeting's place is found in two calls, a search by name and then a reading of the place
  // found. Either may fail, and both must end in the same message with a retry.
  test.each([
    ['search', 'GET /places/search'],
    ['reading', `GET /places/${placeId('doubleby')}`],
  ] as const)("a failed %s of a meeting's place is told, and can be repeated", async (_step, call) => {
    // Without a times limit the refusal holds until calm(), so any repeats before the button is
    // pressed fail as well.
    service.refuse(call, { status: 503 })
    open(() => <Poi id={meetingId('kofe')} name="Даблби" point={{ lat: 55.7625, lng: 37.6326 }} picking={false} />)
    await screen.findByText('Подробности не загрузились')
    service.calm()
    await press('Повторить')
    await button('Отметить интерес')
    expect(screen.queryByText('Подробности не загрузились')).toBeNull()
  })

  test('neither a link with another place than the meeting’s own nor a home of that name moves the meeting', async () => {
    // Watches the client that the app itself uses. The changes made through service.act do not
    // pass through it, or they would show up in the list compared at the end.
    const patch = jest.spyOn(api, 'patch')
    const id = meetingId('kofe')
    const atHome = meetingId('pasta')
    const own = { place: 'Даблби', lat: 55.7625, lng: 37.6326 }
    await service.act('masha', `PATCH /activities/${id}`, own)
    // The same name and point as the other meeting, but tied to an own place. That tie alone must
    // keep the public café from being attached to it.
    await service.act('masha', `PATCH /activities/${atHome}`, { ...own, userPlaceId: myPlaceId('home') })
    // Three attempts, of which only the last may write: the first is for the meeting at home, the
    // second carries a name and point that differ from the stored ones, the third agrees with
    // them. The permitted one comes last, so that waiting for its patch leaves the others time to
    // show up too.
    await resolvePlace({ id: atHome, name: own.place, point: { lat: own.lat, lng: own.lng } })
    await resolvePlace({ id, name: 'Кофемания', point: { lat: 55.7562, lng: 37.6047 } })
    await resolvePlace({ id, name: own.place, point: { lat: own.lat, lng: own.lng } })
    await waitFor(() => expect(patch).toHaveBeenCalled())
    // The first argument of each call is the path and is dropped. One change with nothing but
    // placeId in it is the whole expectation.
    expect(patch.mock.calls.map(([, change]) => change)).toEqual([{ placeId: placeId('doubleby') }])
  })

  // Runs once as masha, who has just changed the meeting, and once as katya, who has not. The page
  // must show the found place to both.
  test.each(['masha', 'katya'])('the service learns of a meeting’s place once, whatever it answers %s', async who => {
    const patch = jest.spyOn(api, 'patch')
    const id = meetingId('kofe')
    const own = { place: 'Даблби', lat: 55.7625, lng: 37.6326 }
    await service.act('masha', `PATCH /activities/${id}`, own)
    await service.signInAs(who)
    open(() => <Poi id={id} name={own.place} point={{ lat: own.lat, lng: own.lng }} picking={false} />)
    await waitFor(() => expect(patch).toHaveBeenCalled())
    // A second patch would come after the first, so the count means something only after a pause.
    await act(() => delay(300))
    expect(patch).toHaveBeenCalledTimes(1)
    await button('Отметить интерес')
  })

  test('a guest can’t make a host’s home public', async () => {
    // Read as katya, so that the page gets the meeting with just what the service tells a guest.
    // The activity also serves as the point, since it carries the coordinates.
    const { activity } = await service.act<{ activity: Activity }>('katya', `GET /activities/${meetingId('pasta')}`)
    await service.signInAs('katya')
    open(() => <Poi id={activity.id} name={activity.place} point={activity} picking={false} />)
    await button('Маршрут')
    // Missing buttons prove nothing before the search has run. The test waits until it has been
    // sent, then 300 ms more for anything its answer might add.
    await waitFor(() => expect(service.requests().some(({ path }) => path.startsWith('/places/search'))).toBe(true))
    await act(() => delay(300))
    // The labels are compared as a complete list, so any button for marking or reviewing the place
    // would fail the test, whatever its name.
    const buttons = screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel)
    expect(buttons).toEqual(['Назад', 'Показать на карте: У Маши дома', 'Маршрут'])
  })

  test('one row offers the retry of details, meetings and history', async () => {
    for (const part of ['', '/activities', '/history'])
      service.refuse(`GET /places/*${part}`, { ...FORBIDDEN, times: 1 })
    openCafe()
    await screen.findByText('Откройте место ещё раз')
    // The buttons are counted only after five requests under /places have gone out. Counted
    // earlier, a failure still to come could add a second retry unnoticed.
    await waitFor(() => expect(service.requests().filter(({ path }) => path.startsWith('/places'))).toHaveLength(5))
    expect(screen.getAllByRole('button', { name: 'Повторить' })).toHaveLength(1)
    await press('Повторить')
    await screen.findByText('Здесь бывали')
    await screen.findByText('Здесь собираются')
  })

  test('details that stand there stay when they could not be read again', async () => {
    openCafe()
    await screen.findByText('Маршрут')
    // Set after the first load has been shown, so that it hits the second reading, the one that
    // marking an interest brings about.
    service.refuse('GET /places/*', { status: 503 })
    await press('Отметить интерес')
    await press('языки')
    // The path is compared whole, so requests for the meetings, the history or the marks of the
    // same place do not count as loads of its details.
    const loads = () => service.requests().filter(({ path }) => path === `/places/${placeId('cherny')}`)
    await waitFor(() => expect(loads()).toHaveLength(2))
    // The request is counted before its failure has reached the screen, and a message would appear
    // only after that.
    await act(() => delay(50))
    expect(screen.queryByText('Подробности не загрузились')).toBeNull()
    expect(screen.getByText('Маршрут')).toBeOnTheScreen()
  })

  test('a meeting here is joined by the bottom button and left from its card', async () => {
    await service.signInAs('katya')
    openCafe()
    // The rest of the label is left open by the pattern. The same pattern at the end shows that
    // leaving from the card has also brought the bottom button back.
    await press(/^Пойду · /)
    await press('Вы идёте, нажмите чтобы изменить')
    await press('Не пойду')
    await screen.findByRole('button', { name: /^Пойду · / })
  })

  test('a meeting of yesterday is gone for whoever comes back to the app', async () => {
    openCafe()
    await screen.findByText('Здесь собираются')
    setAppState('background')
    // Two clocks have to move by the same day while the app is in the background: the one of the
    // service, and Date.now, which the app reads. Coming back to the active state is then what
    // makes the page look again.
    service.moveClock(DAY_MS)
    const clock = jest.spyOn(Date, 'now').mockReturnValue(service.now())
    act(() => setAppState('active'))
    await waitFor(() => expect(screen.queryByText('Здесь собираются')).not.toBeOnTheScreen())
    // Clearing mocks before the next test would not undo this spy, and later tests would run with
    // a clock standing still.
    clock.mockRestore()
  })

  test('a visited mark that was refused goes back', async () => {
    service.refuse('DELETE /places/*/visited', FORBIDDEN)
    openCafe()
    await screen.findByText('Здесь бывали')
    // The pill is disabled until the marks have been read, and a press before that would do
    // nothing. It starts out selected, so this press takes the mark off and sends the DELETE
    // refused above.
    await userEvent.press(await screen.findByRole('button', { name: 'Был(а) здесь', selected: true, disabled: false }))
    await waitFor(() => expect(notify).toHaveBeenCalledWith('Отметка не сохранилась', 'Проверьте связь.'))
    expect(screen.getByRole('button', { name: 'Был(а) здесь' })).toBeSelected()
  })

  test('an interest is marked, and unmarked by a long press', async () => {
    openCafe()
    await screen.findByText('Маршрут')
    await press('Отметить интерес')
    await press('языки')
    // The panel closes once the mark has gone through, which shows in another offered tag
    // disappearing. It must be opened again, because the user's own tag, with its longer spoken
    // label, stands inside it.
    await waitFor(() => expect(screen.queryByText('спорт')).not.toBeOnTheScreen())
    await press('Отметить интерес')
    // The event goes straight to the handler of the long press, so the test need not hold the
    // finger down for the real time.
    fireEvent(await screen.findByLabelText(/^языки, ваша отметка/), 'longPress')
    await waitFor(() => expect(screen.queryByLabelText(/^языки, ваша отметка/)).not.toBeOnTheScreen())
  })

  test('what is typed while a review is sent stays, and is not left without a question', async () => {
    // With a delay and no status the review is still accepted, just 200 ms later. That leaves room
    // to go on typing.
    service.refuse('POST /places/*/reviews', { delayMs: 200 })
    await service.signInAs('anya')
    openCafe()
    const field = await screen.findByPlaceholderText('Как вам здесь?')
    fireEvent.changeText(field, 'Хорошо')
    // Not awaited, unlike the press helper, since the next line has to change the text while the
    // review is still under way.
    fireEvent.press(screen.getByRole('button', { name: 'Оставить отзыв' }))
    fireEvent.changeText(field, 'Хорошо, но шумно')
    await screen.findByText('Хорошо')
    // The sent text shows up as a review and the longer one stays in the field. It is unsent work,
    // so going back must ask, and ask once.
    expect(field).toHaveDisplayValue('Хорошо, но шумно')
    await press('Назад')
    expect(askUser).toHaveBeenCalledTimes(1)
  })
})

describe('a list', () => {
  const id = placeListId('coffee')
  const openList = () => open(() => <ListPane id={id} />)
  const openEditor = () => open(() => <ListEditor id={id} />)

  test('is lost only on a 404', async () => {
    // The two refusals are used up in order: the first load meets the 403 and offers a retry, the
    // repeated one meets the 404 and says that the list is gone.
    service.refuse('GET /place-lists/*', { ...FORBIDDEN, times: 1 })
    service.refuse('GET /place-lists/*', { status: 404 })
    openList()
    await press('Повторить')
    await screen.findByText('Список не найден или он закрыт.')
  })

  test('sends a note only when it has changed', async () => {
    openList()
    // The first text is the stored note with a space at its end, so after trimming nothing has
    // changed and nothing is sent. The second is blank and is sent as null. Hence one write for
    // two visits to the field.
    for (const text of ['Фильтр и стол у окна ', '  ']) {
      await press('Фильтр и стол у окна')
      fireEvent.changeText(screen.getByLabelText('Заметка'), text)
      fireEvent(screen.getByLabelText('Заметка'), 'blur')
    }
    await waitFor(() => expect(writes().map(({ body }) => body)).toEqual([{ note: null }]))
  })

  test("leaves a co-author's note alone that arrives while its field is open", async () => {
    const { items } = await service.act<{ items: PlaceListItem[] }>('masha', `GET /place-lists/${id}`)
    openList()
    await press('Фильтр и стол у окна')
    await service.act('anya', `PATCH /place-lists/${id}/items/${items[0]!.id}`, { note: 'Закрылось' })
    // Another place is taken out while the note's field stays open. The count one lower, as in a
    // list of five that now says four, shows that the list has changed under the field.
    await pressLast('Убрать место')
    await screen.findByText(new RegExp(`· ${items.length - 1} мест`))
    // Nothing was typed, so leaving the field must not send the old text back over the co-author's
    // note.
    fireEvent(screen.getByLabelText('Заметка'), 'blur')
    await screen.findByText('Закрылось')
  })

  // Leaves the field open on purpose. A note is sent when its field loses focus, so each caller
  // chooses what happens before the blur.
  const writeNote = async (text: string) => {
    await press('Фильтр и стол у окна')
    fireEvent.changeText(screen.getByLabelText('Заметка'), text)
  }

  test('shows a note that is slow to be sent, whatever a load brings meanwhile', async () => {
    // A stack keeps this screen alive beneath a page pushed over it. Coming back then gives it
    // focus again and makes it load anew, while the note is still held.
    openApp('/screen', { index: Blank, screen: () => <ListPane id={id} /> }, Stack)
    const release = service.hold('PATCH /place-lists/*/items/*')
    await writeNote('Закрылось')
    fireEvent(screen.getByLabelText('Заметка'), 'blur')
    // The PATCH has to be on its way before the requests are counted, or it could be mistaken for
    // the load awaited below.
    await waitFor(() => expect(writes()).toHaveLength(1))
    const loads = service.requests().length
    act(() => router.push('/'))
    act(() => router.back())
    await waitFor(() => expect(service.requests().length).toBeGreaterThan(loads))
    // The load brings the old note, since the held change has not been answered. The pause lets it
    // reach the screen, where the new text must still stand.
    await delay(50)
    expect(screen.getByText('Закрылось')).toBeOnTheScreen()
    release()
  })

  test("keeps a note that did not get through, and sends it over a co-author's once its field is left again", async () => {
    const { items } = await service.act<{ items: PlaceListItem[] }>('masha', `GET /place-lists/${id}`)
    openList()
    await writeNote('Берите фильтр')
    await service.act('anya', `PATCH /place-lists/${id}/items/${items[0]!.id}`, { note: 'По средам закрыто' })
    service.refuse('PATCH /place-lists/*/items/*', { ...FORBIDDEN, times: 1 })
    fireEvent(screen.getByLabelText('Заметка'), 'blur')
    await waitFor(() => expect(notify).toHaveBeenCalledWith('Заметка не сохранилась', expect.anything()))
    await press('Берите фильтр')
    fireEvent(screen.getByLabelText('Заметка'), 'blur')
    // Three writes in order: the co-author's note, the attempt that was refused, and the second
    // attempt with the same text. Leaving the field again without typing must therefore send the
    // note that did not get through.
    const notes = ['По средам закрыто', 'Берите фильтр', 'Берите фильтр'].map(note => ({ note }))
    await waitFor(() => expect(writes().map(({ body }) => body)).toEqual(notes))
  })

  test('loses a place that a co-author has taken out, once a note on it is refused', async () => {
    const { items } = await service.act<{ items: PlaceListItem[] }>('masha', `GET /place-lists/${id}`)
    openList()
    await writeNote('Закрылось')
    await service.act('anya', `DELETE /place-lists/${id}/items/${items[0]!.id}`)
    fireEvent(screen.getByLabelText('Заметка'), 'blur')
    await waitFor(() => expect(screen.queryByText(items[0]!.place.name)).not.toBeOnTheScreen())
    // The reason is the app's own wording and not a message of the service, because here the place
    // has gone for good and repeating would not help.
    expect(notify).toHaveBeenCalledWith('Заметка не сохранилась', 'Этого места уже нет в списке')
  })

  test('sends no note for a place that is taken out with its field open', async () => {
    openList()
    await press('Фильтр и стол у окна')
    fireEvent.changeText(screen.getByLabelText('Заметка'), 'Закрылось')
    // The heading line as it reads before the removal. Once this exact text is gone, the list on
    // screen has changed.
    const before = screen.getByText(/^Ваш список/).props.children
    await userEvent.press(screen.getAllByRole('button', { name: 'Убрать место' })[0]!)
    await waitFor(() => expect(screen.queryByText(before)).not.toBeOnTheScreen())
    // A note sent for a place no longer in the list would be refused and told of, as in the test
    // above, so silence stands for no note sent.
    expect(notify).not.toHaveBeenCalled()
  })

  test('gets back a place whose removal failed', async () => {
    service.refuse('DELETE /place-lists/*/items/*', FORBIDDEN)
    openList()
    await pressLast('Убрать место')
    await waitFor(() => expect(notify).toHaveBeenCalledWith('Не получилось', 'Нельзя'))
    await screen.findByText('Кофемания')
  })

  test('cannot be saved unread, and saved unchanged stays as it is', async () => {
    const before = await service.act('masha', `GET /place-lists/${id}`)
    service.refuse('GET /place-lists/*', { ...FORBIDDEN, times: 1 })
    openEditor()
    await screen.findByText('Повторить')
    // A form that has not read the list must not offer saving, since it could only write its empty
    // fields over the stored ones.
    expect(screen.queryByText('Сохранить')).toBeNull()
    await press('Повторить')
    await press('Сохранить')
    await closed()
    expect(await service.act('masha', `GET /place-lists/${id}`)).toEqual(before)
  })

  test('is made once, as the form says last, though the first answer got lost', async () => {
    // The service makes the list but its answer is lost, and the next reading of the lists fails
    // too. The form thus cannot know that the list exists when it is saved a second time under
    // another name.
    service.refuse('POST /me/place-lists', { cut: 'answer', times: 1 })
    service.refuse('GET /me/place-lists', { status: 503, times: 1 })
    open(() => <ListEditor />)
    for (const name of ['Пышечные', 'Пышки и пончики']) {
      fireEvent.changeText(await screen.findByLabelText('Название'), name)
      await press('Сохранить')
      // The next round may begin only when the first attempt has ended, as the button for saving
      // is needed again.
      await waitFor(() => expect(screen.queryByText('Сохраняем…')).not.toBeOnTheScreen())
    }
    const { mine } = await service.act<{ mine: PlaceList[] }>('masha', 'GET /me/place-lists')
    // Both names begin with the same three letters, so a second list under either name would be
    // caught. Exactly one may be left, with the name typed last.
    expect(mine.map(({ name }) => name).filter(name => name.startsWith('Пыш'))).toEqual(['Пышки и пончики'])
  })

  test('gets back a collaborator whose removal failed', async () => {
    service.refuse('DELETE /place-lists/*/collaborators/*', FORBIDDEN)
    openEditor()
    await press(/— убрать$/)
    await waitFor(() => expect(notify).toHaveBeenCalledWith('Не получилось', 'Нельзя'))
    await screen.findByRole('button', { name: /— убрать$/ })
  })
})

describe("an own place's editor", () => {
  const id = myPlaceId('home')
  // The place and its helpers are read by separate calls, so both are compared to show that a save
  // has touched neither.
  const stored = () =>
    Promise.all([service.act('masha', 'GET /me/places'), service.act('masha', `GET /me/places/${id}/helpers`)])
  // Saving is offered on the last step of the form, so even an unchanged place has to be walked
  // through to the end.
  const saveUnchanged = async () => {
    await goToSteps('как войти', 'приметы', 'доверие')
    await press('Сохранить')
  }

  test.each(['GET /me/places', 'GET /me/places/*/helpers'] as const)('changes nothing after %s failed', async call => {
    const before = await stored()
    service.refuse(call, { ...FORBIDDEN, times: 1 })
    open(() => <MyPlaceEditor id={id} picking={false} />)
    // Without the place there is no form, just a retry. Failed helpers leave the form usable, and
    // the test goes on without them to see that saving does not wipe them.
    if (call === 'GET /me/places') await press('Повторить')
    await saveUnchanged()
    await closed()
    expect(writes()).toHaveLength(1)
    expect(await stored()).toEqual(before)
  })

  test('keeps the door code that was changed elsewhere meanwhile', async () => {
    const place = (await service.act<{ items: MyPlace[] }>('masha', 'GET /me/places')).items[0]!
    open(() => <MyPlaceEditor id={id} picking={false} />)
    // Waiting for the field makes sure that the form has loaded the old door code before it is
    // changed elsewhere.
    fireEvent.changeText(await screen.findByLabelText('Название'), 'Дома')
    await service.act('masha', `PATCH /me/places/${id}`, { ...place, intercom: '1905' })
    await saveUnchanged()
    await closed()
    // Both changes must survive: the name from the form and the code from elsewhere. A form that
    // sent back all it had loaded would undo the second.
    expect((await stored())[0]).toMatchObject({ items: [{ name: 'Дома', intercom: '1905' }] })
  })

  test('saves nothing when the photo it waited for is lost', async () => {
    let lose = () => {}
    // The upload stays open until lose() rejects it. The promise runs its function at once, so
    // lose is already the real one when the screen opens.
    jest.mocked(uploadImage).mockReturnValue(new Promise((_resolve, reject) => (lose = reject)))
    open(() => <MyPlaceEditor id={id} picking={false} />)
    await goToSteps('как войти', 'приметы')
    await press('Добавить фото')
    await goToSteps('доверие')
    await press('Сохранить')
    // Saving waits for the picture. Only then is the picture lost, after which the button must
    // return with nothing written.
    await screen.findByText('Сохраняем…')
    lose()
    await screen.findByText('Сохранить')
    expect(notify).toHaveBeenCalledWith('Снимок не загрузился', expect.any(String))
    expect(writes()).toEqual([])
  })

  test('tells of a failed save and stays', async () => {
    service.refuse('PATCH /me/places/*', FORBIDDEN)
    open(() => <MyPlaceEditor id={id} picking={false} />)
    await saveUnchanged()
    await waitFor(() => expect(notify).toHaveBeenCalledWith('Не удалось сохранить', 'Нельзя'))
    expect(screen).toHavePathname('/screen')
  })
})

// The third column is the way to a new picture and back to where one more step leaves the screen.
// For the own place that is two steps forward, the photo and two steps back; those inner steps
// must not ask anything.
test.each([
  ["a list's cover", () => <ListEditor id={placeListId('coffee')} />, ['Сменить обложку']],
  [
    'an own place',
    () => <MyPlaceEditor id={myPlaceId('home')} picking={false} />,
    ['Далее: как войти', 'Далее: приметы', 'Добавить фото', 'Назад', 'Назад'],
  ],
])('whoever goes back is asked about a new picture of %s, though it is on its way yet', async (_name, Screen, way) => {
  jest.mocked(askUser).mockResolvedValue(false)
  // Never settles, so the picture is still on its way when the user leaves. The question is
  // answered with no, which must keep the screen open.
  jest.mocked(uploadImage).mockReturnValue(new Promise(() => {}))
  open(Screen)
  for (const name of [...way, 'Назад']) await pressLast(name)
  expect(askUser).toHaveBeenCalledTimes(1)
  expect(screen).toHavePathname('/screen')
})

test.each([
  ['a list that is taken out of the saved ones', 'lists', Lists, /^Гулять весь день/, 'Убрать из сохранённых'],
  ['an own place that is deleted', 'my-places', () => <MyPlaces picking={false} />, /^У Маши дома/, 'Удалить место'],
])('%s leaves the column beside it, which stays', async (_name, route, Screen, row, removal) => {
  const window = Dimensions.get('window')
  // Wide enough for the layout with two columns. The old window is put back at the end, since the
  // size is shared by whatever runs next.
  Dimensions.set({ window: { ...window, width: 1200 } })
  openApp('/', { index: Blank, [route]: Screen }, Stack)
  act(() => router.push(`/${route}` as never))
  await press(row)
  // The list of own places cannot be read again from here on, so the row has to vanish because of
  // the deletion itself and not thanks to a fresh load.
  service.refuse('GET /me/places', { status: 503 })
  await press(removal)
  await waitFor(() => expect(screen.queryByRole('button', { name: row })).not.toBeOnTheScreen())
  expect(screen).toHavePathname(`/${route}`)
  act(() => Dimensions.set({ window }))
})

test.each([
  ['an own place', 'GET /me/places', () => <MyPlacePane id={myPlaceId('home')} />, 'Видно только гостям встречи'],
  ['the list of interests', 'GET /me/interests', Interests, 'настолки'],
  ["an interest's page", 'GET /interests/*', () => <InterestPane tag="настолки" />, /Каркассон/],
] as const)('%s that could not be read is not called gone or empty', async (_name, call, Screen, content) => {
  service.refuse(call, { status: 503, times: 1 })
  open(Screen)
  await button('Повторить')
  // A zero would present the failed reading as an empty result.
  expect(screen.queryByText('0')).toBeNull()
  await press('Повторить')
  // Hidden elements are included, because the content may be drawn where assistive technology does
  // not see it.
  await screen.findByText(content, { includeHiddenElements: true })
})

test("an interest's page offers no seat that was taken after it had loaded", async () => {
  open(() => <InterestPane tag="бег" />)
  await button('Пойду')
  // Joins past the page, through the client that the app uses. The page has no press to react to
  // and must still change its button.
  await api.post(path`/activities/${meetingId('beg')}/join`)
  await button('Иду ✓')
})

test.each([
  ['Удалить список', 'DELETE /place-lists/*', () => <ListEditor id={placeListId('coffee')} />],
  ['Удалить место', 'DELETE /me/places/*', () => <MyPlacePane id={myPlaceId('home')} />],
] as const)('«%s» tells of a refusal and stays', async (label, call, Screen) => {
  service.refuse(call, FORBIDDEN)
  open(Screen)
  await press(label)
  await waitFor(() => expect(notify).toHaveBeenCalledWith('Не получилось', 'Нельзя'))
  expect(screen).toHavePathname('/screen')
})

test('an interest on its way is not overwritten by the next, though the field was closed between them', async () => {
  // Only the first PATCH is held. The second interest is chosen while the first is unanswered,
  // with the field closed and opened again in between.
  const release = service.hold('PATCH /me', { times: 1 })
  open(Interests)
  for (const tag of ['языки', 'дела']) {
    await press('Добавить новый интерес')
    await press(tag, 'checkbox')
    await press('Готово')
  }
  release()
  await waitFor(() => expect(service.person('masha').interestTags).toContain('языки'))
  // Whichever way the second change waits for the first, no body may lack the first interest, or
  // the later write would drop it.
  for (const { body } of writes()) expect(body).toEqual({ interestTags: expect.arrayContaining(['языки']) })
})

test('an interest joins those that another device has added meanwhile', async () => {
  open(Interests)
  await press('Добавить новый интерес')
  // Replaces the interests after the page has loaded its own. The result below must hold this one
  // and the new one, and none that the page still remembers.
  await service.act('masha', 'PATCH /me', { interestTags: ['вёсла'] })
  fireEvent.changeText(await screen.findByLabelText('Новый интерес'), 'ёлки')
  await press('Добавить интерес')
  await screen.findByRole('button', { name: 'ёлки' })
  expect(service.person('masha').interestTags).toEqual(['вёсла', 'ёлки'])
})

test('an interest added after a failed load keeps the others', async () => {
  const { interestTags = [] } = service.person('masha')
  service.refuse('GET /me/interests', { ...FORBIDDEN, times: 1 })
  open(Interests)
  await press('Добавить новый интерес')
  // Typed with spaces and a capital, expected in lower case and trimmed. The others must come from
  // the service, as the page never got to read them.
  fireEvent.changeText(await screen.findByLabelText('Новый интерес'), ' Ёлки ')
  await press('Добавить интерес')
  await screen.findByRole('button', { name: 'ёлки' })
  expect(service.person('masha').interestTags).toEqual([...interestTags, 'ёлки'])
})
