/*
 * Renders the live map and the consent screen as whole routes and plays the world around them: a
 * fake phone with its permissions and fixes, a test service, and a map that notes its moves. Other
 * members act straight through the service, so the screens learn of it only by a poll, a live
 * message or a return to the app. Many tests compare two separate truths, what the phone is
 * recording and what the service believes, since one can go on without the other. Refusals and
 * held answers have to be set up before the step they are meant to hit.
 */
import { fixAt, phone } from '@/test/phoneLocation'

import './liveLocationTask'

import { act, screen, userEvent, waitFor } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { ToastAndroid } from 'react-native'

import { wipeDevice } from '@/lib/account/deviceWipe'
import { HOUR_MS } from '@/lib/durations'
import type { Activity, Notification } from '@/lib/records'
import { locationTables } from '@/lib/storage/locationTables'
import { setAppState, setConnected } from '@/test/comings'
import { sendLive } from '@/test/liveSocket'
import { fakeMap } from '@/test/map'
import { Blank, GatedStack, openApp } from '@/test/openApp'
import { meetingId, useTestService } from '@/test/service'
import { button, press } from '@/test/steps'

import { LiveMap } from './LiveMap'
import { LocationConsent } from './LocationConsent'
import { LIVE_POLL_MS } from './positions'
import { getActiveActivity, rememberAnnouncement } from './recording/sharedActivity'
import { uploads } from './recording/upload'
import { beginSharing } from './sharing/switching'
import { catchUpTracking, isTracking, startTracking, stopTracking } from './tracking'

const service = useTestService()

/**
 * The walk is the meeting under test and is already going on. The trip lies days ahead, and also
 * serves as the second meeting that competes for the phone's one sharing.
 */
const WALK = meetingId('sad')
const TRIP = meetingId('kazan')
/**
 * The method is part of the pattern, so refusing this POST leaves the DELETE of the same path
 * working. Tests that fail a start can therefore still see it withdrawn.
 */
const SHARING = 'POST /activities/*/location/sharing'
const POSITIONS = 'GET /activities/*/location/positions'

/**
 * The 12 hours given to the consent differ on purpose from the 6 that the walk itself has: the
 * text must show 6 once the meeting has loaded.
 */
const SCREENS = {
  index: Blank,
  'activity/[id]': Blank,
  'activity/[id]/live-map': () => <LiveMap id={WALK} />,
  'activity/[id]/location-consent': () => <LocationConsent id={WALK} hours={12} />,
}

const openMap = () => openApp(`/activity/${WALK}/live-map`, SCREENS)
const chip = (name: string) => screen.getByRole('button', { name })
/**
 * Asking for a switch that is not disabled makes the query wait until it can really be pressed,
 * not merely until it is drawn.
 */
const toggle = () => screen.findByRole('switch', { name: 'Показывать меня участникам', disabled: false })
const toast = (text: string) => waitFor(() => expect(ToastAndroid.show).toHaveBeenCalledWith(text, expect.anything()))
/**
 * Reads the answer from the service as masha, not from the phone's own state, so it also shows a
 * sharing that was started by another device or that the phone has already forgotten.
 */
const isSharingAtService = async () =>
  (await service.act<{ activity: Activity }>('masha', `GET /activities/${WALK}`)).activity.mySharing

/**
 * Sharing has to begin first, because only then is there a stored state whose end can be moved.
 * With 90 minutes left the map offers the extension. The service is not told of this nearer end.
 */
async function openShortlyBeforeEnd() {
  await beginSharing({ id: WALK })
  await locationTables.writeState({ closes_at: new Date(Date.now() + 90 * 60_000).toISOString() })
  openMap()
}

/** The map does so with each of the user's own points, too. */
const pollAgain = async () => uploads.set({ taken: uploads.get().taken + 1 })

/**
 * Stands for a user who comes back to the app, which makes the screen look at everything afresh
 * without waiting for the next poll. Each change has its own act, so that the effects of leaving
 * have run before the return.
 */
async function leaveAndReturn() {
  await act(async () => setAppState('background'))
  await act(async () => setAppState('active'))
}

// Tests that need another viewer, such as the host, sign in again over this.
beforeEach(async () => {
  await service.signInAs('masha')
})

// The sharing is kept in the device's storage, so without the wipe one test's recording would
// still be running in the next.
afterEach(() => wipeDevice())

describe('the live map', () => {
  // The permission is refused from the start, and yet the return to the app must not ask again:
  // one entry in the phone's questions is the whole allowance.
  test('frames its people once, draws a chosen track, and asks for the permission once', async () => {
    phone.allows.foreground = false
    openMap()
    await waitFor(() => expect(chip('Анна Белова')).toHaveTextContent(/сейчас$/))
    await userEvent.press(chip('Анна Белова'))
    expect((await screen.findByTestId('map-line')).props.coordinates).toHaveLength(7)
    expect(screen.getByTestId('map-circle').props).toMatchObject({ radius: 65, fillColor: '#10101014' })

    // Counted after the first framing. Olya's marker then goes away and the app is reopened,
    // either of which could tempt the map to frame its people anew.
    const moves = fakeMap.moves.length
    await service.act('olya', `DELETE /activities/${WALK}/location/sharing`)
    await leaveAndReturn()
    await waitFor(() => expect(chip('Ольга Новикова')).toHaveTextContent(/не делится$/))
    expect([fakeMap.moves.length, phone.questions]).toEqual([moves, ['foreground']])
  })

  test('draws the chosen way on as the person walks', async () => {
    openMap()
    await waitFor(() => expect(chip('Анна Белова')).toHaveTextContent(/сейчас$/))
    await userEvent.press(chip('Анна Белова'))
    const steps = async () => (await screen.findByTestId('map-line')).props.coordinates.length
    expect(await steps()).toBe(7)
    // Dated a second after the service's present time, so that it is newer than the position the
    // map already shows for this person.
    const points = [{ lat: 55.72, lng: 37.59, recordedAt: new Date(service.now() + 1000).toISOString() }]
    await service.act('anya', `POST /activities/${WALK}/location/points`, { points })
    // Counts the requests for a whole track. It has to stay at 1 while the line grows from 7
    // points to 8, which proves that the eighth was appended from the polled position and not
    // loaded.
    const loads = () => service.requests().filter(({ path }) => path.includes('/track/')).length
    await act(pollAgain)
    await waitFor(async () => expect(await steps()).toBe(8))
    // A day's ride is long.
    expect(loads()).toBe(1)
    // Coming back is different: points may have been missed meanwhile, so the whole way is loaded
    // a second time.
    await leaveAndReturn()
    await waitFor(() => expect(loads()).toBe(2))
  })

  test('follows who joins, arrives and leaves while it is open, and where the meeting is moved', async () => {
    openMap()
    await screen.findByText('на месте 4 · на карте 2')
    // Hides the imported act within this test: here it means something that a member does at the
    // service.
    const act = (who: string, path: string, body?: object) => service.act(who, `POST /activities/${WALK}/${path}`, body)
    const at = { lat: 55.72, lng: 37.59 }
    // Vera alone changes both counts. Her check-in takes those at the place from 4 to 5, and her
    // sharing with a first point takes those on the map from 2 to 3. Kostya had done neither, so
    // his leaving lowers nothing and shows only in his missing chip.
    await act('vera', 'join')
    await act('vera', 'checkins', { method: 'manual' })
    await act('vera', 'location/sharing')
    await act('vera', 'location/points', { points: [{ ...at, recordedAt: new Date(service.now()).toISOString() }] })
    await act('kostya', 'leave')
    await service.act('anya', `PATCH /activities/${WALK}`, { place: 'Большая Ордынка, 5', ...at })
    // Only the meeting's id is filled in, hence the cast.
    sendLive('notification.created', { notification: { data: { activityId: WALK } } as Notification })
    await leaveAndReturn()
    await screen.findByText('на месте 5 · на карте 3')
    screen.getByText(/^Большая Ордынка, 5/)
    expect(chip(service.person('vera').name)).toHaveTextContent(/сейчас$/)
    expect(screen.queryByRole('button', { name: service.person('kostya').name })).toBeNull()
  })

  test('says after an hour’s sleep how old its positions are, until there are new ones', async () => {
    openMap()
    await waitFor(() => expect(chip('Анна Белова')).toHaveTextContent(/сейчас$/))
    // The real function is taken out before the spy replaces it. Calling Date.now inside the mock
    // would call the mock again, without end.
    const { now } = Date
    jest.spyOn(Date, 'now').mockImplementation(() => now() + HOUR_MS)
    // With the new positions held back, the screen can only show the old ones, so their age must
    // jump to an hour at once. The service's answer then brings it back to the present.
    const release = service.hold(POSITIONS)
    await leaveAndReturn()
    expect(chip('Анна Белова')).toHaveTextContent(/1 ч назад$/)
    release()
    await waitFor(() => expect(chip('Анна Белова')).toHaveTextContent(/сейчас$/))
    jest.restoreAllMocks()
  })

  test('stops saying that the line is lost as soon as it is back', async () => {
    // Only the first request fails. The next one would succeed, but the notice should not have to
    // wait for its turn.
    service.refuse(POSITIONS, { status: 503, times: 1 })
    openMap()
    await screen.findByText(/^Нет связи/)
    await act(async () => setConnected(false))
    // Half a poll interval is too short for the regular poll to clear the notice, so passing means
    // that the regained connection itself caused a new request.
    await act(async () => setConnected(true))
    // The next poll would come later.
    await waitFor(() => expect(screen.queryByText(/^Нет связи/)).not.toBeOnTheScreen(), { timeout: LIVE_POLL_MS / 2 })
  })

  test('without the members names only those on the map: the meeting itself may not know them all', async () => {
    // Without the list of members the app can't tell who is missing from the map, so it must not
    // claim of anybody that they don't share.
    service.refuse('GET /activities/*/members', { status: 503 })
    openMap()
    await waitFor(() => expect(chip('Анна Белова')).toHaveTextContent(/сейчас$/))
    expect(screen.queryByText('не делится')).toBeNull()
  })

  test('switches sharing on, offers the battery exemption, and notices an end by itself', async () => {
    openMap()
    await userEvent.press(await toggle())
    await screen.findByText('Чтобы показ не выключился сам')
    // Declining the battery exemption only closes the sheet. The sharing has begun regardless, as
    // the next line on the screen shows.
    await press('Отмена')
    await screen.findByText(/^Видно участникам до /)
    await screen.findByText(/телефон пока не записал ни одной точки/)

    // Ends the recording behind the map's back, without its switch. The map has to find this out
    // when the user returns.
    await act(stopTracking)
    await leaveAndReturn()
    await screen.findByText('Сейчас вас не видно')
  })

  test('says at once whether the first point has reached the others', async () => {
    // Shorter than one poll interval, so the texts must follow the upload itself and can't be the
    // work of the next poll.
    const beforeNextPoll = { timeout: 0.7 * LIVE_POLL_MS }
    service.refuse('POST /activities/*/location/points', { status: 503, times: 1 })
    await beginSharing({ id: WALK })
    openMap()
    await screen.findByText(/телефон пока не записал ни одной точки/)
    // Wakes the background task with one fix, as the system would. Its upload meets the single
    // refusal, which leaves exactly one point waiting; catching up then sends it.
    await act(() => phone.wake('vl-live-location', { locations: [fixAt({ lat: 55.7, lng: 37.6 })] }))
    await screen.findByText(/1 точка ждёт отправки/, {}, beforeNextPoll)
    await act(catchUpTracking)
    await waitFor(() => expect(screen.queryByText(/^Вы включили показ, но/)).not.toBeOnTheScreen(), beforeNextPoll)
  })

  test('says at once that a start without a network has reached the others', async () => {
    service.refuse(SHARING, { status: 503, times: 1 })
    // The start goes through on the phone although the service refuses it, so for now the phone
    // records while the others see nobody.
    await beginSharing({ id: WALK, evenOffline: true })
    openMap()
    await screen.findByText('Участники вас пока не видят')
    // The first fix brings the background task to life, and with it the announcement that failed
    // before. The refusal was for one request only, so this time the service accepts it.
    await act(() => phone.wake('vl-live-location', { locations: [fixAt({ lat: 55.7, lng: 37.6 })] }))
    expect(await isSharingAtService()).toBe(true)
    await screen.findByText(/^Видно участникам до /, {}, { timeout: 0.7 * LIVE_POLL_MS })
  })

  test('days before the start only lets people stop: the others would see their home', async () => {
    await beginSharing({ id: TRIP })
    // Shown as the index because the route in SCREENS is tied to the walk.
    openApp('/', { index: () => <LiveMap id={TRIP} /> })
    await press('Перестать показывать')
    await waitFor(() => expect(screen.queryByText(/видно участникам/)).not.toBeOnTheScreen())
    // Once stopped, it can't be started again from here: the switch must be gone and not just
    // turned off.
    expect(screen.queryByRole('switch')).toBeNull()
  })

  // With undefined the positions answer normally. A refusal of 403 or 503 must not replace the
  // news of the cancellation with a message of its own.
  test.each([undefined, 403, 503])(
    'sends nobody on their way to a cancelled meeting, and says so also while its positions answer with %s',
    async status => {
      await service.act('anya', `POST /activities/${WALK}/cancel`, { reason: 'Ливень' })
      if (status) service.refuse(POSITIONS, { status })
      openMap()
      await screen.findByText('Встречу отменили')
      await button('К встрече')
      // Covers both quick messages, «Я в пути» and «Я на месте».
      expect(screen.queryByRole('button', { name: /^Я / })).toBeNull()
      expect(screen.queryByRole('switch')).toBeNull()
    },
  )

  test('lets whoever is still seen at a cancelled meeting stop that', async () => {
    await beginSharing({ id: WALK })
    // Cancelled after the sharing began: the phone goes on recording until the user stops it, so
    // the button has to stay although the switch is not offered.
    await service.act('anya', `POST /activities/${WALK}/cancel`, { reason: 'Ливень' })
    openMap()
    await press('Перестать показывать')
    await waitFor(() => expect(screen.queryByText(/видно участникам/)).not.toBeOnTheScreen())
    expect(await isTracking()).toBe(false)
  })

  test('on the eve explains first who will see the user', async () => {
    // Moves the walk to between 5 and 7 hours from now. It was already going on, and then the
    // switch would start at once.
    const [startsAt, endsAt] = [5, 7].map(hours => new Date(service.now() + hours * HOUR_MS).toISOString())
    await service.act('anya', `PATCH /activities/${WALK}`, { startsAt, endsAt })
    openApp(`/activity/${WALK}/live-map`, SCREENS, Stack)
    await userEvent.press(await toggle())
    await screen.findByText(/Вас увидят сразу, ещё до начала\.$/)
    // Pressing the switch has only opened the explanation. Nothing may be recorded before the user
    // agrees there.
    expect(await isTracking()).toBe(false)
    await press('Показывать меня')
    // Closes the battery sheet, after which the user is back on the map with the sharing on.
    await press('Отмена')
    await screen.findByText(/^Видно участникам до /)
  })

  test('does not give its name to another meeting that is being shared', async () => {
    await startTracking(TRIP, null, 'meet', null)
    // Forgets the running task, so that the one found below must have been started by opening the
    // map. It belongs to the trip, while the map at hand is the walk's and has a title, which must
    // not get into the notification.
    phone.tasks.clear()
    openApp('/', { index: () => <LiveMap id={WALK} title="Прогулка" /> })
    await waitFor(() => expect(phone.tasks.size).toBe(1))
    expect(JSON.stringify([...phone.tasks.values()])).toContain('Участники встречи видят')
  })

  test('ends the sharing with one meeting when another takes its place', async () => {
    await beginSharing({ id: WALK })
    expect(await isSharingAtService()).toBe(true)
    expect(await beginSharing({ id: TRIP })).toBe('started')
    // The phone records for one meeting at a time, so starting the trip must also tell the service
    // that the walk is over. Otherwise its members would go on seeing a position that no longer
    // moves.
    await waitFor(async () => expect(await isSharingAtService()).toBe(false))
    expect(await isTracking(TRIP)).toBe(true)
  })

  test('stays off when the service refuses, and starts when it only can’t be reached', async () => {
    // The two refusals are used in turn. The first press meets the 422, a definite no, and nothing
    // starts. From then on the 503 answers, which says nothing about the meeting, so the phone
    // starts by itself.
    service.refuse(SHARING, { status: 422, message: 'Встреча уже закончилась', times: 1 })
    service.refuse(SHARING, { status: 503 })
    openMap()
    await userEvent.press(await toggle())
    await toast('Не удалось включить. Встреча уже закончилась')
    expect(await isTracking()).toBe(false)

    await userEvent.press(await toggle())
    // This test closes no sheet, so the text may be covered by one and has to be looked for among
    // hidden elements too.
    await screen.findByText('Участники вас пока не видят', { includeHiddenElements: true })
    // Every further announcement would still get the 503, so the success is written into the
    // phone's state directly. The map must pick it up from there on the return.
    await rememberAnnouncement(new Date(Date.now() + 60_000).toISOString())
    await leaveAndReturn()
    await screen.findByText(/^Видно участникам до /, { includeHiddenElements: true })
  })

  test('withdraws a start that lacks a permission, and says which', async () => {
    // A phone that may only be located while the app is open can't keep the promise of sharing, so
    // the service must not be left believing in it.
    phone.allows.background = false
    openMap()
    await userEvent.press(await toggle())
    await screen.findByText('Нужен доступ «всё время»')
    expect(await isSharingAtService()).toBe(false)
  })

  test('can be switched off while the positions and the database fail', async () => {
    await beginSharing({ id: WALK })
    service.refuse(POSITIONS, { status: 503 })
    openMap()
    // No positions have ever arrived, so there is no clock time to name.
    await screen.findByText('Нет связи — показываем на последний раз')
    // The phone fails to delete its stored state once. Neither this nor the missing positions may
    // keep the user visible: both sides have to be off afterwards.
    jest.spyOn(locationTables, 'deleteState').mockRejectedValueOnce(new Error('Disk is full'))
    await press('Перестать показывать')
    await waitFor(async () => expect(await isSharingAtService()).toBe(false))
    expect(await isTracking()).toBe(false)
  })

  test('takes the user off the map who is shown by another device, and goes on sharing another meeting', async () => {
    await beginSharing({ id: TRIP })
    // Sent straight to the service, past the phone, as another device of the same user would do
    // it. The phone itself is recording for the trip.
    await service.act('masha', `POST /activities/${WALK}/location/sharing`)
    const points = [{ lat: 55.72, lng: 37.59, recordedAt: new Date(service.now()).toISOString() }]
    await service.act('masha', `POST /activities/${WALK}/location/points`, { points })
    openMap()
    await screen.findByText('Вас всё ещё видно участникам')
    // They may as well go on with this one.
    expect(await toggle()).not.toBeChecked()
    await press('Перестать показывать')
    await waitFor(async () => expect(await isSharingAtService()).toBe(false))
    // Stopping ends only the walk's sharing. The phone's own recording for the trip is none of its
    // business and goes on.
    expect([screen.queryByText('Вас всё ещё видно участникам'), await isTracking(TRIP)]).toEqual([null, true])
  })

  test.each([409, 403])(
    'can be ended also where the map was switched off (%i) while another device shows the user',
    async status => {
      await service.act('masha', `POST /activities/${WALK}/location/sharing`)
      await service.act('anya', `PATCH /activities/${WALK}`, { trackingEnabled: false })
      // The code is the same for both statuses, so the screen has to recognise the disabled map by
      // it and still offer the way to stop.
      service.refuse(POSITIONS, { status, code: 'TRACKING_DISABLED' })
      openMap()
      await press('Перестать показывать')
      await waitFor(async () => expect(await isSharingAtService()).toBe(false))
      await waitFor(() => expect(screen.queryByText('Вас всё ещё видно участникам')).not.toBeOnTheScreen())
    },
  )

  test.each([
    ['is deleted', () => service.act('anya', `DELETE /activities/${WALK}`)],
    ['was left on another device', () => service.act('masha', `POST /activities/${WALK}/leave`)],
  ])('calls nobody seen any more once the meeting %s', async (_how, close) => {
    await service.act('masha', `POST /activities/${WALK}/location/sharing`)
    openMap()
    await toggle()
    await close()
    // The service knows of the end already, but the open map still has the state from before, in
    // which the user was seen.
    await leaveAndReturn()
    await button('К встрече')
    expect(screen.queryByText('Вас всё ещё видно участникам')).toBeNull()
  })

  test.each([
    ['has left on another device', () => service.act('masha', `POST /activities/${WALK}/leave`)],
    ['may not be seen any more', () => service.act('anya', `PATCH /activities/${WALK}`, { trackingEnabled: false })],
  ])('ends the sharing of somebody who %s', async (_why, close) => {
    // Unlike a sharing from another device, this one is recorded by the phone, so the end at the
    // service also has to stop the recording and tell the user.
    await beginSharing({ id: WALK })
    openMap()
    await screen.findByText(/^Видно участникам до /)
    await close()
    await leaveAndReturn()
    await toast('Показ закончился. Участники больше не видят вас на карте.')
    await waitFor(async () => expect(await isTracking()).toBe(false))
    await waitFor(() => expect(screen.queryByText(/видно участникам/)).not.toBeOnTheScreen())
  })

  test('goes on with a sharing when only the positions are refused', async () => {
    await beginSharing({ id: WALK })
    // A 422 for the positions says nothing about the sharing itself. The map shows the message,
    // keeps the recording, and recovers with the next request.
    service.refuse(POSITIONS, { status: 422, message: 'Карта отдыхает', times: 1 })
    openMap()
    await screen.findByText('Карта отдыхает')
    await screen.findByText(/^Вас всё ещё видно участникам до /)
    await leaveAndReturn()
    await screen.findByText(/^Видно участникам до /)
    expect([await isTracking(), await isSharingAtService()]).toEqual([true, true])
  })

  test('goes on with a sharing that began elsewhere since the map was closed', async () => {
    const allowTracking = (trackingEnabled: boolean) =>
      service.act('anya', `PATCH /activities/${WALK}`, { trackingEnabled })
    await allowTracking(false)
    openApp(`/activity/${WALK}/live-map`, SCREENS, Stack)
    await screen.findByText('На этой встрече геопозиция выключена')
    // Covers the map with another screen, so that going back returns to the one that last heard
    // that sharing was off.
    act(() => router.push('/'))
    await allowTracking(true)
    await beginSharing({ id: WALK })
    // Held so that the old refusal is all the map has from the service. That the user is seen can
    // then only come from the phone's own state.
    const release = service.hold(POSITIONS)
    act(() => router.back())
    await screen.findByText(/^Вас всё ещё видно участникам до /)
    release()
    await screen.findByText(/^Видно участникам до /)
    expect(await isTracking()).toBe(true)
  })

  test('extends a sharing that is about to end', async () => {
    await openShortlyBeforeEnd()
    await press('Продлить на 2 часа')
    await waitFor(() => expect(screen.queryByText('Продлить на 2 часа')).not.toBeOnTheScreen())
    // Extending the shortened end would give 1.5 + 2 = 3.5 hours. More than 7 can only come from
    // the service's own, later end, so the phone has to store that one.
    expect(Date.parse((await getActiveActivity())!.closesAt!)).toBeGreaterThan(Date.now() + 7 * 3_600_000)
  })

  test('offers no second extension after a lost answer: each adds two hours', async () => {
    // The extension counts at the service and only its answer gets lost. Offering it again would
    // add two more hours, so the app warns and then looks up the new end.
    service.refuse('POST /activities/*/location/sharing/extend', { cut: 'answer', times: 1 })
    await openShortlyBeforeEnd()
    await press('Продлить на 2 часа')
    await toast(expect.stringMatching(/^Возможно, показ уже продлён/))
    await leaveAndReturn()
    await screen.findByText(/^Видно участникам до /)
    expect(screen.queryByText('Продлить на 2 часа')).toBeNull()
  })

  test('says why a check-in was refused, counts one that was taken, and writes to the chat', async () => {
    // Kostya is a member who has not checked in yet, so his own arrival can raise the count from 4
    // to 5. The count on the map stays at 2, as a check-in shares no position.
    await service.signInAs('kostya')
    service.refuse('POST /activities/*/checkins', { status: 422, message: 'Ещё рано', times: 1 })
    openMap()
    await screen.findByText('на месте 4 · на карте 2')
    await press('Я на месте')
    await toast('Не получилось отметиться. Ещё рано')
    await press('Я на месте')
    await screen.findByText('на месте 5 · на карте 2')
    await press('Я в пути')
    await toast('Отправили в чат. Я в пути')
  })

  test('counts whoever had checked in before', async () => {
    await service.signInAs('kostya')
    // This refusal means that the aim is already reached, so the app counts the user as arrived,
    // just as after a success.
    service.refuse('POST /activities/*/checkins', { status: 409, code: 'ALREADY_CHECKED_IN' })
    openMap()
    await screen.findByText('на месте 4 · на карте 2')
    await press('Я на месте')
    await screen.findByText('на месте 5 · на карте 2')
    await toast('Приход уже отмечен')
  })

  test('shows nobody once live location is off, and lets the host switch it on for the meeting', async () => {
    // Only as the host does the viewer get the button that switches live location back on.
    await service.signInAs('anya')
    openMap()
    await screen.findByLabelText('Ольга Новикова на карте')
    await service.act('anya', `PATCH /activities/${WALK}`, { trackingEnabled: false })
    await leaveAndReturn()
    await waitFor(() => expect(screen.queryByLabelText('Ольга Новикова на карте')).not.toBeOnTheScreen())
    await press('Включить отслеживание')
    await screen.findByLabelText('Ольга Новикова на карте')
  })

  test('leads to its meeting, also from the map of all meetings', async () => {
    service.refuse(POSITIONS, { status: 403, code: 'TRACKING_DISABLED' })
    openApp('/', SCREENS, Stack)
    act(() => router.push(`/activity/${WALK}/live-map`))
    await press('К встрече')
    expect(screen).toHavePathname(`/activity/${WALK}`)
    // One step back leads to the start and not to the map, so the button must not have left the
    // map underneath the meeting.
    act(() => router.back())
    expect(screen).toHavePathname('/')
  })

  test('leaves the map where the user has moved it, also while nobody shares', async () => {
    // These two are the only ones on the map, so now there is nobody left to frame.
    for (const who of ['anya', 'olya']) await service.act(who, `DELETE /activities/${WALK}/location/sharing`)
    openMap()
    await screen.findByText(/ не делятся геопозицией$/)
    // Noted before the user pans. The user's own position then turns up on the return, and this
    // must add a button but no move of the camera.
    const moves = fakeMap.moves.length
    await fakeMap.panTo({ lat: 55.9, lng: 37.9 })

    phone.position = { lat: 55.7, lng: 37.6 }
    await leaveAndReturn()
    await screen.findByRole('button', { name: 'Показать моё положение' })
    expect(fakeMap.moves).toHaveLength(moves)
  })
})

describe('the consent', () => {
  const openConsent = async () => {
    openApp(`/activity/${WALK}/location-consent`, SCREENS)
    // Until the meeting has loaded, the heading speaks of a trip. Waiting for this wording
    // therefore also waits for the meeting, without which the button is disabled.
    await screen.findByText('Геопозиция на встрече')
  }

  test('starts sharing until the service’s time, and leaves with the battery sheet', async () => {
    await openConsent()
    screen.getByText(/Выключится само через 6 ч\./)
    await press('Показывать меня')
    await screen.findByText('Чтобы показ не выключился сам')
    await press('Отмена')
    // The consent was opened directly, with no screen behind it, so leaving ends at the start.
    await waitFor(() => expect(screen).toHavePathname('/'))
    expect([await isTracking(WALK), (await getActiveActivity())?.closesAt]).toEqual([true, expect.any(String)])
  })

  test('counts the hours from the start of a meeting that is ahead', async () => {
    openApp('/', { index: () => <LocationConsent id={TRIP} /> })
    // The sentence about being seen before the start appears only for a meeting that is still
    // ahead. The number of hours doesn't matter here.
    await screen.findByText(/Выключится само через \d+ ч после начала\. Вас увидят сразу, ещё до начала\.$/)
  })

  test('says that a phone without Google’s services can’t share: its updates start all the same, and record nothing', async () => {
    // Neither entry may rely on the updates having started, so the refusal is checked both from
    // the consent and from the map's switch.
    phone.hasGoogle = false
    await openConsent()
    await press('Показывать меня')
    await screen.findByText(/^Этот телефон не может показывать вас/)
    await waitFor(async () => expect([await isTracking(), await isSharingAtService()]).toEqual([false, false]))

    openMap()
    await userEvent.press(await toggle())
    await screen.findByText('Этот телефон не может показывать вас')
  })

  // Leaves the consent at two different moments of the same start: while the service has yet to
  // answer, and while the phone is looking for its first position.
  test.each(['service', 'phone'])('starts nothing for somebody who has left before the %s answered', async slow => {
    const locate = jest.spyOn(jest.requireMock('expo-location'), 'getCurrentPositionAsync')
    // Each case puts its own way of letting go in here: the service's held answer, or a position
    // that finally fails.
    let release = () => {}
    if (slow === 'service') release = service.hold(SHARING)
    else locate.mockReturnValueOnce(new Promise((_, fail) => (release = () => fail(new Error('No signal')))))
    openApp('/', SCREENS, GatedStack)
    await act(async () => router.push(`/activity/${WALK}/location-consent`))
    await press('Показывать меня')
    // Makes sure that the start has got as far as intended before the user leaves. The position is
    // asked for only after the service's answer, hence no call at all while that is held.
    await waitFor(() => expect(locate).toHaveBeenCalledTimes(slow === 'phone' ? 1 : 0))
    await act(async () => router.back())
    release()
    // The start may have reached the service by now, so the last word to it has to be the
    // withdrawal.
    await waitFor(() => expect(service.requests().at(-1)?.method).toBe('DELETE'))
    expect([await isTracking(), await isSharingAtService()]).toEqual([false, false])
  })

  test.each([
    ['the service', () => service.refuse(SHARING, { status: 503 })],
    ['the database', () => jest.spyOn(locationTables, 'deleteState').mockRejectedValueOnce(new Error('Disk is full'))],
  ])('leaves nothing on when %s fails', async (_what, fail) => {
    await openConsent()
    // Set only when the screen is ready, so that the failure hits the start itself and nothing
    // before it.
    fail()
    await press('Показывать меня')
    await screen.findByText('Не удалось включить. Попробуйте ещё раз.')
    expect([await isTracking(), await isSharingAtService()]).toEqual([false, false])
  })

  test.each([
    ['signed out', wipeDevice],
    ['switched sharing off', stopTracking],
  ])('starts nothing when the user has %s before the service answered', async (_how, end) => {
    // The answer takes 300 ms, which gives the sign-out or the stop time to finish first. The
    // start must notice this when it goes on, and report a failure instead of recording.
    service.refuse(SHARING, { delayMs: 300 })
    const [result] = await Promise.all([beginSharing({ id: WALK, profile: 'meet' }), end()])
    expect([result, await isTracking()]).toEqual(['failed', false])
  })
})
