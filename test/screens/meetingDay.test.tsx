/*
 * Renders the activity page and the check-in screen and drives them by their visible labels
 * against a test service that answers their requests. A test usually prepares data with
 * service.act or a fault with service.refuse or service.hold, opens a screen as one person through
 * open(), presses controls, and then checks the text, the path or the bodies that were posted. A
 * fault meant for the first load has to be set before open(); one set later meets only the
 * requests that follow. Sending the app to the background and back is how tests make a screen read
 * its data again. The service and the spy on Alert are shared by the tests, and the spy is emptied
 * before each of them.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { Alert } from 'react-native'

import ActivityDetail from '@/app/activity/[id]'
import CheckinRoute from '@/app/checkin/[id]'
import * as recapCalls from '@/lib/activities/after/recaps'
import { saveAttendance } from '@/lib/activities/api'
import { delay } from '@/lib/async/waiting'
import * as billCalls from '@/lib/bills/api'
import { DOUBLE_TAP_MS } from '@/lib/device/taps/doubleTap'
import { DAY_MS, HOUR_MS } from '@/lib/durations'
import type { Activity, AttendanceEntry, Series } from '@/lib/records'
import type { MeetingKey } from '@/service/activities/sample/meetings'

import { setAppState } from '../comings'
import '../liveSocket'
import { Blank, GatedStack, openApp } from '../openApp'
import { meetingId, myPlaceId, personId, useTestService } from '../service'
import { button, press, seeToast, toasts } from '../steps'

// The camera becomes a plain View that keeps its props, so a test can call onBarcodeScanned
// itself. Jest lifts this call above the imports, which is why the factory requires react-native
// instead of using an imported name.
jest.mock('expo-camera', () => ({
  CameraView: require('react-native').View,
  useCameraPermissions: () => [{ granted: true }],
}))

const service = useTestService()
/**
 * A native dialog is not part of the rendered tree, so its title, text and buttons are read from
 * the calls this spy records.
 */
const alert = jest.spyOn(Alert, 'alert')

/**
 * Signs in before the app is opened, so that the first requests are already made as that person.
 * It does not wait for the screen to load: the caller must first await some text or button. Routes
 * that are only arrived at are Blank, which is enough to check the path.
 */
async function open(who: string, key: MeetingKey, screenName = 'activity') {
  await service.signInAs(who)
  const screens = {
    'activity/[id]': ActivityDetail,
    'activity-chat/[id]': Blank,
    'checkin/[id]': CheckinRoute,
    create: Blank,
    index: Blank,
    'user/[id]': Blank,
  }
  openApp(`/${screenName}/${meetingId(key)}`, screens, GatedStack)
}

const tapFace = (name: string) => press(name, 'switch')
const text = (words: string | RegExp) => screen.findByText(words)
/**
 * Gives the bodies in the order of the requests. Only the end of the path is compared, so
 * '/attendance' matches whichever meeting the call was for.
 */
const posted = (call: string) =>
  service
    .requests()
    .filter(({ method, path }) => method === 'POST' && path.endsWith(call))
    .map(({ body }) => body)

/**
 * Waits until the latest alert has this title, then calls onPress of the button with the given
 * text. Running it inside act lets the state changes it causes be applied before the test goes on.
 */
async function answerDialog(title: string, choice: string) {
  await waitFor(() => expect(alert.mock.lastCall?.[0]).toBe(title))
  await act(async () => alert.mock.lastCall?.[2]?.find(({ text }) => text === choice)?.onPress?.())
}

/** Until it has come, the screen may know nothing of it. */
async function answerOf(call: jest.SpyInstance): Promise<void> {
  await waitFor(() => expect(call).toHaveBeenCalled())
  // The recorded value is the same promise the screen was given. Awaiting it inside act lets the
  // updates that follow the answer reach the screen before the next step.
  await act(() => call.mock.results.at(-1)?.value)
}

// Without this, lastCall could still hold a dialog of the previous test, and answerDialog would
// take it for the new one. void keeps the hook from returning the mock.
beforeEach(() => void alert.mockClear())

describe('a guest on the day', () => {
  test('a check-in does not free «Я в пути» while its message is still on the way', async () => {
    // The message stays unanswered until release(), while the check-in goes through and raises the
    // count from 4 to 5. If the refreshed page enabled the button again, the same message could be
    // sent twice.
    const release = service.hold('POST /messages')
    await open('kostya', 'sad')
    await text('на месте 4')
    await press('Я в пути')
    await press('Я на месте')
    await text('на месте 5')
    expect(screen.getByTestId('now-way')).toBeDisabled()
    release()
    await button('Написали')
    expect(posted('/messages')).toMatchObject([{ activityId: meetingId('sad'), text: 'Я в пути' }])
  })

  test('whoever has come meanwhile is counted when the guest looks again', async () => {
    await open('kostya', 'sad')
    await text('на месте 4')
    await service.act('anya', `POST /activities/${meetingId('sad')}/checkins`, { method: 'manual' })
    // The check-in above was made outside this screen, so the count of 5 can only come from the
    // reading that the return to the foreground sets off.
    setAppState('background')
    setAppState('active')
    await text('на месте 5')
  })

  test('a place that is to be settled in the chat leads there', async () => {
    // Coordinates are given as well, yet placeTbd decides: the name of the place links to the
    // chat.
    const place = { place: 'Место уточним в чате', lat: 55.7, lng: 37.6, placeTbd: true }
    await service.act('masha', `PATCH /activities/${meetingId('kofe')}`, place)
    await open('anya', 'kofe')
    await press('Место уточним в чате', 'link')
    expect(screen).toHavePathname(`/activity-chat/${meetingId('kofe')}`)
  })

  // As const keeps the keys as literal names, which open() and meetingId() need for their types;
  // plain strings would not be accepted.
  test.each([
    ['on the eve', 'masha', 'kofe', 'anya'],
    ['during it', 'anya', 'sad', 'kostya'],
  ] as const)('%s a guest reads what the host wrote, and finds the chat', async (_when, host, key, guest) => {
    const words = { rules: ['Возьмите коврик'], description: 'Вход со двора', purpose: null }
    await service.act(host, `PATCH /activities/${meetingId(key)}`, words)
    await service.act(host, 'POST /messages', { activityId: meetingId(key), text: 'Я у ворот' })
    await open(guest, key)
    await text('Возьмите коврик')
    await text('О встрече')
    await text('Вход со двора')
    await press(/^Чат встречи · новых: \d+$/)
    expect(screen).toHavePathname(`/activity-chat/${meetingId(key)}`)
  })

  test('a press on «Приду» as the meeting begins checks nobody in who is still at home', async () => {
    const startsAt = new Date(Date.now() + HOUR_MS).toISOString()
    await service.act('masha', `PATCH /activities/${meetingId('kofe')}`, { startsAt, endsAt: null })
    await open('anya', 'kofe')
    await button(/^Не смогу/)
    // The real function is kept apart because the mock below calls it; calling Date.now there
    // would make the mock call itself without end.
    const { now } = Date
    // The mocked clock runs an hour ahead but keeps running. The start was set one hour after the
    // test began, so the page, read again, finds the meeting just begun and offers «Я на месте»
    // where the guest may still be pressing the earlier button.
    const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() + HOUR_MS)
    setAppState('background')
    setAppState('active')
    await press('Я на месте')
    // The first press comes right after the buttons have changed, so it counts as meant for the
    // old one and sends nothing. Once DOUBLE_TAP_MS has passed, the same press checks in, exactly
    // once.
    expect(posted('/checkins')).toEqual([])
    await act(() => delay(DOUBLE_TAP_MS))
    await press('Я на месте')
    await waitFor(() => expect(posted('/checkins')).toHaveLength(1))
    clock.mockRestore()
  })

  // Both refusals carry the same message. The first case shows it after the page's own words,
  // while ALREADY_CHECKED_IN has fixed words and leaves the message out.
  test.each([
    [422, 'CHECKIN_CLOSED', 'Не получилось отметиться. Отметка закрыта'],
    [409, 'ALREADY_CHECKED_IN', 'Приход уже отмечен'],
  ])('a check-in that is refused with %d %s says «%s»', async (status, code, words) => {
    service.refuse('POST /activities/*/checkins', { status, code, message: 'Отметка закрыта' })
    await open('kostya', 'sad')
    await press('Я на месте')
    await waitFor(() => expect(toasts()).toEqual([words]))
  })
})

describe('the host at the door', () => {
  test('a tap sends one mark and a failed one is taken back; «Готово» sends only those present', async () => {
    await open('anya', 'sad', 'checkin')
    await text('На месте 5 из 6')
    await tapFace('Лев: с отметкой')
    await waitFor(() =>
      expect(posted('/attendance')).toEqual([{ entries: [{ userId: personId('lev'), attended: false }] }]),
    )

    // With times: 1 only the next mark fails, and the later save by «Готово» goes through.
    service.refuse('POST /activities/*/attendance', { status: 503, times: 1 })
    await tapFace('Константин: без отметки')
    await seeToast('Отметка не сохранилась')
    await press('Готово — нас было 4')
    await waitFor(() => expect(screen).toHavePathname(`/activity/${meetingId('sad')}`))
    // Five were present at first: these four and Лев. Лев was unmarked and the failed mark of
    // Константин was taken back, which leaves 4. Neither is sent as absent; the list just does not
    // name them.
    const present = (['anya', 'masha', 'nastya', 'olya'] as const).map(who => ({
      userId: personId(who),
      attended: true,
    }))
    expect(posted('/attendance').at(-1)).toEqual({ entries: present })
  })

  test('«Готово» waits for the marks, also for those made meanwhile, and stays when one of them fails', async () => {
    await open('anya', 'sad', 'checkin')
    // There is one hold for each of the two marks: the mark of Лев is stored when store() is
    // called, and that of Константин fails when fail() is called. «Готово» is pressed between the
    // two taps, while the first mark is still unanswered.
    const store = service.hold('POST /activities/*/attendance', { times: 1 })
    const fail = service.hold('POST /activities/*/attendance', { status: 503, times: 1 })
    await tapFace('Лев: с отметкой')
    await press('Готово — нас было 4')
    await tapFace('Константин: без отметки')
    store()
    // Gives «Готово» time to leave if it waited only for the mark that was open when it was
    // pressed. The screen would then be gone before the second mark fails.
    await act(() => delay(50))
    fail()
    await seeToast('Отметка не сохранилась')
    // The count went from 5 to 4 with Лев, to 5 with Константин, and back to 4 when his mark
    // failed.
    await press('Готово — нас было 4')
    await waitFor(() => expect(screen).toHavePathname(`/activity/${meetingId('sad')}`))
    // Two marks and one final save: the first press on «Готово» must have sent nothing of its own.
    expect(posted('/attendance')).toHaveLength(3)
  })

  test('a list of guests that did not load is not taken for nobody, and can be loaded again', async () => {
    service.refuse('GET /activities/*/members', { status: 500 })
    await open('anya', 'sad', 'checkin')
    await text('Список гостей не загрузился')
    // Neither a count nor «Готово» may show, because a count made without the list would be taken
    // for a real one and could be saved.
    expect(screen.queryByText(/\d из \d|нас было/)).toBeNull()
    // Lifts the refusal, which has no times and would otherwise meet the retry as well.
    service.calm()
    await press('Повторить')
    await text('На месте 5 из 6')
    expect(screen.queryByText('Список гостей не загрузился')).toBeNull()
  })

  test('«Готово» leaves the marks of another organiser', async () => {
    await open('anya', 'sad', 'checkin')
    await text('На месте 5 из 6')
    const absent = { userId: personId('lev'), attended: false }
    await service.act('anya', `POST /activities/${meetingId('sad')}/attendance`, { entries: [absent] })
    // The screen has not read the people again, so it still counts Лев among the 5 although he has
    // just been marked absent elsewhere.
    await press('Готово — нас было 5')
    await waitFor(() => expect(screen).toHavePathname(`/activity/${meetingId('sad')}`))
    // Passes for whatever list lacks this one entry. Sending Лев as present would overwrite the
    // other mark with what this screen last knew.
    expect(posted('/attendance').at(-1)).toEqual({
      entries: expect.not.arrayContaining([{ ...absent, attended: true }]),
    })
  })

  test('a mark that fails late does not take back the next one', async () => {
    // Only the first of three marks is held and fails. By then the switch has gone on, off and on
    // again, so taking the first one back blindly would turn off the last.
    const release = service.hold('POST /activities/*/attendance', { status: 503, times: 1 })
    await open('anya', 'sad', 'checkin')
    await tapFace('Константин: без отметки')
    await tapFace('Константин: с отметкой')
    await tapFace('Константин: без отметки')
    release()
    await seeToast('Отметка не сохранилась')
    expect(screen.getByRole('switch', { name: 'Константин: с отметкой' })).toBeOnTheScreen()
    // The posts are awaited, since later marks may go out only after the first has been answered.
    await waitFor(() => expect(posted('/attendance')).toHaveLength(3))
    const marks = posted('/attendance').map(body => (body as { entries: AttendanceEntry[] }).entries[0]?.attended)
    expect(marks).toEqual([true, false, true])
  })

  test('a code is sent once, and not again until a while after its answer', async () => {
    const { token } = await service.act<{ token: string }>('kostya', 'GET /me/qr-token')
    await open('anya', 'sad', 'checkin')
    await press('Сканировать QR')
    await text('Камера работает — следующий код')
    // Looks the camera up anew for each scan, so that the handler called is the one of the latest
    // render.
    const scan = () => void screen.getByTestId('checkin-camera').props.onBarcodeScanned({ data: token })
    // The clock stands still unless the test moves it, which lets the pause between two scans be
    // checked to the millisecond.
    let now = Date.now()
    const clock = jest.spyOn(Date, 'now').mockImplementation(() => now)

    scan()
    // Two seconds are longer than the pause tested below, yet this scan is dropped because the
    // first has no answer yet. The pause counts from the answer, not from the scan.
    now += 2000
    scan()
    await text('Константин на месте')
    // 1499 ms after the answer the code is still ignored; one more millisecond makes 1500, and it
    // is sent again.
    now += 1499
    scan()
    // One more round trip to the service gives a scan that was wrongly sent the time to show up
    // among the requests.
    await service.act('anya', 'GET /auth/me')
    expect(posted('/scan')).toHaveLength(1)
    now += 1
    scan()
    await text('Приход уже отмечен')
    clock.mockRestore()
    expect(posted('/scan')).toEqual([{ qrToken: token }, { qrToken: token }])
  })

  // Each case brings its own way of arriving as a function, which runs only after the host has
  // tapped twice and left the guest marked as absent.
  test.each([
    [
      'say so',
      async () => {
        await service.act('kostya', `POST /activities/${meetingId('sad')}/checkins`, { method: 'manual' })
        setAppState('background')
        setAppState('active')
      },
    ],
    [
      'have their code read',
      async () => {
        const { token } = await service.act<{ token: string }>('kostya', 'GET /me/qr-token')
        await press('Сканировать QR')
        await text('Камера работает — следующий код')
        screen.getByTestId('checkin-camera').props.onBarcodeScanned({ data: token })
        await text('Константин на месте')
      },
    ],
  ])('a guest marked as absent by a stray tap has come once they %s', async (_how, come) => {
    await open('anya', 'sad', 'checkin')
    await tapFace('Константин: без отметки')
    await tapFace('Константин: с отметкой')
    await waitFor(() => expect(posted('/attendance')).toHaveLength(2))
    await come()
    await button('Готово — нас было 6')
    // Nobody taps for this third mark. The arrival outweighs the earlier «absent», so the screen
    // itself sends attended: true, and the count reaches 6.
    const entries = [{ userId: personId('kostya'), attended: true }]
    await waitFor(() => expect(posted('/attendance')[2]).toEqual({ entries }))
  })

  test('whoever has checked in and is not there stays marked as absent', async () => {
    await open('anya', 'sad', 'checkin')
    await tapFace('Лев: с отметкой')
    setAppState('background')
    setAppState('active')
    // One reading comes from opening and one from the return to the foreground. Waiting for the
    // second shows that fresh data was asked for. Лев had checked in before he was marked, so that
    // check-in must not undo the mark, and no second post follows.
    await waitFor(() => expect(service.requests().filter(({ path }) => path.includes('/members'))).toHaveLength(2))
    await button('Готово — нас было 4')
    expect(posted('/attendance')).toHaveLength(1)
  })

  test('too early, it only says when it opens', async () => {
    await open('masha', 'pasta', 'checkin')
    await text(/^Отметка откроется в/)
    expect(screen.queryByRole('switch')).toBeNull()
  })
})

describe('after the meeting', () => {
  test('attendance is saved for everybody and read again', async () => {
    await open('masha', 'obed')
    await press('Кто был · 5 из 5')
    await tapFace('Дмитрий: с отметкой')
    await press('Готово — нас было 4')
    await button('Кто был · 4 из 5')
    // All five are sent, the absent one included, unlike «Готово» at the door, which names only
    // those present.
    expect(posted('/attendance')).toMatchObject([{ entries: { length: 5 } }])
    // In the pattern \s also matches a non-breaking space, which a plain space would not.
    await press(/^Дмитрий, .*не\sбыло$/)
    expect(screen).toHavePathname(`/user/${personId('dima')}`)
  })

  test('a late answer leaves the attendance open that the host has come back to correct', async () => {
    const release = service.hold('POST /activities/*/attendance')
    await open('masha', 'obed')
    await press('Кто был · 5 из 5')
    await tapFace('Дмитрий: с отметкой')
    await press('Готово — нас было 4')
    await waitFor(() => expect(posted('/attendance')).toHaveLength(1))
    // With the save already on its way, going back asks no question. The page still says 5,
    // because no answer has come.
    await press('Назад')
    await press('Кто был · 5 из 5')
    await tapFace('Елена: с отметкой')
    release()
    // 5 less Дмитрий and Елена makes 3. The success of the earlier save must not close the list
    // that was opened again, or the mark of Елена would be lost.
    await button('Готово — нас было 3')
  })

  test('marks that are not saved are given up only after a question, which leads back to the page', async () => {
    await open('masha', 'obed')
    await press('Кто был · 5 из 5')
    await tapFace('Дмитрий: с отметкой')
    await press('Назад')
    // Staying keeps the mark, so the button still says 4. Closing later drops it, and the page is
    // back at 5.
    await answerDialog('Закрыть без сохранения?', 'Остаться')
    await button('Готово — нас было 4')
    await press('Назад')
    await answerDialog('Закрыть без сохранения?', 'Закрыть')
    await button('Кто был · 5 из 5')
  })

  test('marks on a finished trip are given up only after a question, but go with a trip that is deleted', async () => {
    service.moveClock(20 * DAY_MS)
    await open('aigul', 'kazan')
    await tapFace('Мария Соколова: нет')
    await press('Назад')
    await answerDialog('Закрыть без сохранения?', 'Остаться')
    expect(screen.getByRole('switch', { name: 'Мария Соколова: да' })).toBeOnTheScreen()

    await press('Управление поездкой')
    await press('Удалить')
    await text('Удалить поездку?')
    await press('Удалить')
    await waitFor(() => expect(screen).toHavePathname('/'))
    // The only alert is the one from going back. The deletion asks within the page, and leaving
    // afterwards raises no question, although the mark of Мария Соколова was never saved.
    expect(alert).toHaveBeenCalledTimes(1)
  })

  test('what was saved stands there while the people can’t be read again', async () => {
    await open('masha', 'obed')
    await press('Кто был · 5 из 5')
    await tapFace('Дмитрий: с отметкой')
    // Set just before the save, so that the people can't be read after it. The 4 on the page can
    // then only come from what was saved.
    service.refuse('GET /activities/*/members', { status: 503 })
    await press('Готово — нас было 4')
    await button('Кто был · 4 из 5')
  })

  test('what was known stays when a part of it can’t be read again', async () => {
    await open('masha', 'obed')
    await button('Кто был · 5 из 5')
    await text(/^разобрали /)
    service.refuse('GET /activities/*/members', { status: 503 })
    service.refuse('GET /activities/*/recap', { status: 503 })
    // Called past the page's own controls, it still makes the page read again. With 5 of 5 present
    // this mark changes nothing, so a different count would mean that known data was lost.
    await act(() => saveAttendance(meetingId('obed'), [{ userId: personId('lena'), attended: true }]))
    // A second request for the recap shows that the new reading has begun. Without this wait the
    // checks below could pass on the page as it was before.
    await waitFor(() =>
      expect(service.requests().filter(({ path }) => path.endsWith('/recap')).length).toBeGreaterThan(1),
    )
    await button('Кто был · 5 из 5')
    await text(/^разобрали /)
  })

  test('a host whom nobody had joined is not told to gather the same people again', async () => {
    for (const guest of ['anya', 'sonya', 'polina', 'dasha', 'oleg']) {
      await service.act(guest, `POST /activities/${meetingId('kofe')}/leave`)
    }
    // Those who had joined leave before the clock moves, so the page opens on a past meeting with
    // the host alone.
    service.moveClock(2 * DAY_MS)
    await open('masha', 'kofe')
    await button('Повторить')
    expect(screen.queryByText('Когда снова?')).toBeNull()
  })

  test('photos that did not load can be asked for again', async () => {
    service.refuse('GET /activities/*/photos', { status: 503 })
    await open('masha', 'obed')
    await text('Не загрузилось')
    service.calm()
    await press('Повторить')
    await screen.findAllByLabelText('Открыть фото')
    expect(screen.queryByText('Не загрузилось')).toBeNull()
  })

  test('marks made on another screen are not saved over on the return', async () => {
    await open('masha', 'obed')
    await button('Кто был · 5 из 5')
    // Opens another screen on top while the page stays below it in the stack. The mark made
    // meanwhile has to be read on the return: a list kept from before would send Дмитрий as
    // present again.
    await press('Свой вариант')
    const absent = { userId: personId('dima'), attended: false }
    await service.act('masha', `POST /activities/${meetingId('obed')}/attendance`, { entries: [absent] })
    act(() => router.back())
    await press('Кто был · 4 из 5')
    await press('Готово — нас было 4')
    await button('Разобрать встречу')
    expect(posted('/attendance').at(-1)).toEqual({
      entries: expect.not.arrayContaining([{ ...absent, attended: true }]),
    })
  })

  test('attendance that cannot be saved stays open', async () => {
    await open('masha', 'obed')
    await press('Кто был · 5 из 5')
    service.refuse('POST /activities/*/attendance', { cut: 'connection' })
    await press('Готово — нас было 5')
    await seeToast('Не удалось сохранить')
    await button('Готово — нас было 5')
  })

  test('without the roster only what was changed here is saved', async () => {
    service.refuse('GET /activities/*/members', { status: 403 })
    await open('masha', 'obed')
    await press('Отметить, кто пришёл ›')
    await tapFace('Дмитрий: без отметки')
    await press('Готово — нас было 2')
    await button('Разобрать встречу')
    // The 2 on the button includes somebody counted without a tap, yet only Дмитрий is sent. Since
    // the roster was refused, the marks of the others are unknown and must not be overwritten.
    expect(posted('/attendance')).toEqual([{ entries: [{ userId: personId('dima'), attended: true }] }])
  })

  test.each([
    ['counts as present', null, 'Отметить, кто пришёл ›', 2],
    ['stays absent if the host says so', false, 'Кто был · 1 из 5', 1],
  ])('an admin who marks the others %s', async (_what, attended, opening, present) => {
    service.moveClock(3 * DAY_MS)
    const entries = [{ userId: personId('masha'), attended }]
    // Here null means that nobody has marked the admin, so nothing is posted and masha counts as
    // present, which makes 2. With false the host's mark stands, and the count stays at 1.
    if (attended !== null) await service.act('vera', `POST /activities/${meetingId('knigi')}/attendance`, { entries })
    await open('masha', 'knigi')
    await press(opening)
    await press(`Готово — нас было ${present}`)
    await button(`Кто был · ${present} из 5`)
  })

  test('marks are saved only once the people are read: the admin’s own would be missing', async () => {
    service.moveClock(3 * DAY_MS)
    const release = service.hold('GET /activities/*/members')
    await open('masha', 'knigi')
    await press('Отметить, кто пришёл ›')
    // Until the people are read, the admin's own presence is missing from the count. Saving at
    // this point would leave it out, so the button stays disabled until the answer turns 1 into 2.
    expect(await button('Готово — нас было 1')).toBeDisabled()
    release()
    expect(await button('Готово — нас было 2')).toBeEnabled()
  })

  test('marks wait for nothing but the people, and stand on the page before the rest has come', async () => {
    // The bills never arrive, so whatever waits for everything to load would wait for ever. The
    // way in is therefore the label without a count, and the saved 4 of 5 has to show all the
    // same.
    const bills = jest.spyOn(billCalls, 'listBills').mockReturnValue(new Promise(() => {}))
    await open('masha', 'obed')
    await press('Отметить, кто пришёл ›')
    await tapFace('Дмитрий: с отметкой')
    await press('Готово — нас было 4')
    await button('Кто был · 4 из 5')
    bills.mockRestore()
  })

  describe('whoever is late', () => {
    const needed = ['Маршрут', 'Мы во дворе', 'Код 0412', 'Квартира: 27', 'Тапочки есть', 'У нас две кошки']

    beforeEach(async () => {
      // The start is an hour ahead when it is set. The clock then moves on by 5 hours, so each
      // test opens a meeting that began about 4 hours ago and has no fixed end.
      await service.act('masha', `PATCH /activities/${meetingId('pasta')}`, {
        ...{ startsAt: new Date(Date.now() + HOUR_MS).toISOString(), endsAt: null },
        ...{ howToFind: 'Мы во дворе', secret: 'Код 0412', rules: ['Тапочки есть'], description: 'У нас две кошки' },
      })
      service.moveClock(5 * HOUR_MS)
    })

    test('finds the way and gets in for as long as the others may be there', async () => {
      await open('katya', 'pasta')
      await button('Разобрать встречу')
      for (const words of needed) expect(screen.getByText(words)).toBeOnTheScreen()
      // The argument is worked out while the spy still passes calls through, so this is the
      // current time plus 10 hours, and from then on the clock stands still.
      const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 10 * HOUR_MS)
      setAppState('background')
      setAppState('active')
      await waitFor(() => expect(screen.queryByText('Маршрут')).not.toBeOnTheScreen())
      for (const words of needed) expect(screen.queryByText(words)).toBeNull()
      clock.mockRestore()
    })

    test('isn’t the host, who reads nothing of it', async () => {
      await open('masha', 'pasta')
      // The button shows that the page has loaded; on an empty screen the checks for absence would
      // pass without proving anything.
      await button('Разобрать встречу')
      for (const words of needed) expect(screen.queryByText(words)).toBeNull()
    })
  })

  test('a guest reads how many came, and who signed up, but not who stayed away', async () => {
    await open('masha', 'vchera')
    await text(/нас было 7$/)
    await text('Кто записался')
    await press('Павел')
    expect(screen).toHavePathname(`/user/${personId('pasha')}`)
  })

  test('a proposal to repeat is the same message until it has been sent', async () => {
    service.refuse('POST /messages', { status: 503, times: 1 })
    await open('masha', 'vchera')
    await press('Повторим?')
    await seeToast('Не отправилось')
    await press('Повторим?')
    expect(await button('Предложили')).toBeDisabled()
    const [first, second] = posted('/messages')
    // The whole body is compared, the id included. With the same clientMessageId a repeat can be
    // recognised as the same message; a new id for each press would make it look like another.
    expect(first).toHaveProperty('clientMessageId')
    expect(second).toEqual(first)
  })

  test('the next meeting of a series can be declined, and an open debrief is named as the obstacle', async () => {
    const details = { activityId: meetingId('vchera'), title: 'Вечер' }
    service.refuse('POST /activities/*/join', { status: 409, code: 'DEBRIEF_REQUIRED', details })
    await open('masha', 'beg 0')
    await text(/^Тимур предлагает/)
    await press('Пойду')
    await answerDialog('Сначала разбор', 'Позже')
    await press('Не смогу')
    // «Позже» only closes the dialog and leaves the proposal standing. Declining it is what brings
    // back the guest's own «Повторим?».
    await button('Повторим?')
    expect(screen.queryByText(/^Тимур предлагает/)).toBeNull()
  })

  test('a guest who has a seat in the next meeting is not asked whether they come', async () => {
    // The next meeting is reached through the series, whose answer gives its id.
    const { series } = await service.act<{ series: Series }>('masha', `GET /activities/${meetingId('beg 0')}/series`)
    await service.act('masha', `POST /activities/${series.next?.id}/join`)
    await open('masha', 'beg 0')
    await screen.findByRole('link', { name: /^Следующая в серии/ })
    for (const name of ['Пойду', 'Не смогу', 'Повторим?']) expect(screen.queryByRole('button', { name })).toBeNull()
  })

  test.each(['series', 'next meeting'])('no other meeting is proposed while the %s did not load', async part => {
    const { series } = await service.act<{ series: Series }>('masha', `GET /activities/${meetingId('beg 0')}/series`)
    // Either the series itself fails, or it loads and the meeting it names as next does not. In
    // both cases the page can't tell whether a next meeting stands, so it must not offer another.
    const missing = part === 'series' ? '*/series' : series.next?.id
    service.refuse(`GET /activities/${missing}`, { status: 503 })
    await open('masha', 'beg 0')
    await text(/нас было/)
    // A further round trip lets the failed reading reach the page before the absence of the button
    // is checked.
    await act(() => service.act('masha', 'GET /auth/me'))
    expect(screen.queryByRole('button', { name: 'Повторим?' })).toBeNull()
    service.calm()
    setAppState('background')
    setAppState('active')
    await text(/^Тимур предлагает/)
  })

  test('the next meeting is proposed with its own place', async () => {
    const { series } = await service.act<{ series: Series }>('masha', `GET /activities/${meetingId('beg 0')}/series`)
    const place = { place: 'Лужники', lat: 55.715, lng: 37.555 }
    // Only the next meeting is moved, so «Лужники» on the page can't have come from the one that
    // is over.
    await service.act('timur', `PATCH /activities/${series.next?.id}`, place)
    await open('masha', 'beg 0')
    await text(/^\d+:\d\d · Лужники$/)
  })

  test('a refusal of the next meeting gives its reason', async () => {
    service.refuse('POST /activities/*/join', { status: 422, message: 'Запись закрылась' })
    await open('masha', 'beg 0')
    await press('Пойду')
    await seeToast('Запись закрылась')
  })

  test.each(['beg 1', 'beg'] as const)('the host stops a series after «%s», which is past or cancelled', async key => {
    // The meeting «beg» is still to come, so it is cancelled first; «beg 1» is already past and
    // needs no preparation.
    if (key === 'beg') await service.act('timur', `POST /activities/${meetingId(key)}/cancel`, { reason: 'Болею' })
    await open('timur', key)
    await press('Остановить серию')
    await answerDialog('Остановить серию?', 'Остановить')
    await waitFor(() => expect(screen.queryByText('Остановить серию')).not.toBeOnTheScreen())
  })

  test('the host stops a series from its coming meeting, too, and is told', async () => {
    const getSeries = jest.spyOn(recapCalls, 'getSeries')
    await open('timur', 'beg')
    // The menu can offer to stop the series only once the page knows of it, so its answer is
    // awaited before the menu is opened.
    await answerOf(getSeries)
    await press('Управление встречей')
    await press('Остановить серию')
    // Forgets the earlier calls, so that the next answerOf waits for the reading that follows the
    // stop and not for the one from opening.
    getSeries.mockClear()
    await answerDialog('Остановить серию?', 'Остановить')
    await seeToast('Серия остановлена')
    await answerOf(getSeries)
    await press('Управление встречей')
    // Waits for another entry of the menu, so that the missing one is looked for in a menu that is
    // really open.
    await button(/^Отменить встречу/)
    expect(screen.queryByText('Остановить серию')).toBeNull()
  })

  test('before a deletion the host reads that debts would go with it, and that the series goes on', async () => {
    // The warning draws on both answers. Pressing «Удалить» before they have come could show it
    // without the debts or without the series.
    const reads = [jest.spyOn(recapCalls, 'getSeries'), jest.spyOn(billCalls, 'listBills')]
    // A bill shared by two people with nothing paid back leaves a debt open, which the warning
    // must mention.
    await service.act('timur', `POST /activities/${meetingId('beg')}/bills`, {
      ...{ title: 'Бананы', amount: 500_00, currency: 'RUB', mode: 'equal', receiptUrls: [] },
      participants: [{ userId: personId('timur') }, { userId: personId('misha') }],
    })
    await service.act('timur', `POST /activities/${meetingId('beg')}/cancel`, { reason: 'Болею' })
    await open('timur', 'beg')
    await press('Управление встречей')
    for (const read of reads) await answerOf(read)
    await press('Удалить')
    // The pattern is tied to the end of the text, so both parts must be there in this order, with
    // nothing after them.
    await text(
      /доступ к встрече, чату и счетам, а рассчитались ещё не все\. Чтобы следующая встреча не появилась сама, сначала остановите серию\.$/,
    )
  })
})

test('a past trip keeps the general page, with its recap and without a repeat', async () => {
  service.moveClock(20 * DAY_MS)
  await open('aigul', 'kazan')
  await text('Итог поездки')
  await text('Кто записался · 5 из 8 ›')
  await screen.findByLabelText('Записалось: 5')
  await text('Пока нет фото поездки.')
  const unmarked = 'Явку не отмечали — «пришло» появится после отметки.'
  await text(unmarked)
  // No switch has been touched: saving the list as it stands already counts as marking attendance,
  // and the note goes.
  await press('Сохранить')
  await waitFor(() => expect(screen.queryByText(unmarked)).not.toBeOnTheScreen())
  expect(screen.queryByText('Повторить')).toBeNull()
  service.refuse('GET /activities/*/share-summary', { status: 404 })
  await press('Поделиться итогом')
  await seeToast('Итог не собрался')
})

describe('a long queue', () => {
  // Masha gathers from outside the queue and zhenya from within it, and the button is worded
  // differently for each.
  test.each([
    ['masha', 'Собрать второй стол'],
    ['zhenya', 'Собрать'],
  ])('%s gathers a second table and changes its time', async (who, label) => {
    await open(who, 'nastolki')
    await press(label)
    await answerDialog('Вторая встреча готова', 'Поменять время')
    expect(screen).toHavePathname('/create')
    act(() => router.back())
    // The second table's page, which shows the new time.
    expect(screen).not.toHavePathname(`/activity/${meetingId('nastolki')}`)
    act(() => router.back())
    expect(screen).toHavePathname(`/activity/${meetingId('nastolki')}`)
    await button('Поделиться встречей')
    expect(screen.queryByRole('button', { name: label })).toBeNull()
  })

  test.each([
    ['masha', 'Собрать второй стол'],
    ['zhenya', 'Собрать'],
  ])('%s gathers one second table, though the answer got lost', async (who, label) => {
    const { activity } = await service.act<{ activity: Activity }>(who, `GET /activities/${meetingId('nastolki')}`)
    // The request is carried out and only its answer is lost. The page has to find the table that
    // was made, because a second request could make another.
    service.refuse('POST /activities/*/waitlist-clone', { cut: 'answer', times: 1 })
    await open(who, 'nastolki')
    await press(label)
    await answerDialog('Вторая встреча готова', 'Оставить')
    // Whoever gathers from within the queue is not invited by themselves. With three waiting,
    // masha would invite 3 and zhenya 2.
    const invited = who === 'masha' ? activity.waitlistCount! : activity.waitlistCount! - 1
    expect(alert.mock.lastCall?.[1]).toContain(`Позвали ${invited} из очереди`)
    expect(posted('/waitlist-clone')).toHaveLength(1)
  })

  test('whoever gathers one isn’t promised the host’s home', async () => {
    // The meeting now takes place at a saved place of the host. A table gathered by a guest can't
    // be held there, so its place is left to the chat.
    const home = { userPlaceId: myPlaceId('home'), place: 'У Маши дома', lat: 55.7581, lng: 37.6534 }
    await service.act('masha', `PATCH /activities/${meetingId('nastolki')}`, home)
    await open('zhenya', 'nastolki')
    await text(/Место уточним в чате/)
  })

  test('a second table that is long in coming takes nobody from their chat', async () => {
    const release = service.hold('POST /activities/*/waitlist-clone')
    await open('masha', 'nastolki')
    await press('Собрать второй стол')
    // The host moves on while the request is held. The dialog may still appear over the chat, but
    // the late answer must not change the path.
    act(() => router.push(`/activity-chat/${meetingId('nastolki')}`))
    release()
    await answerDialog('Вторая встреча готова', 'Оставить')
    expect(screen).toHavePathname(`/activity-chat/${meetingId('nastolki')}`)
  })

  test('the second in it is offered none', async () => {
    await open('nikita', 'nastolki')
    // The place in the queue is awaited first, so the missing button means that it isn't offered
    // to nikita and not that the page is still loading.
    await text(/^В очереди/)
    expect(screen.queryByRole('button', { name: 'Собрать' })).toBeNull()
  })
})
