/*
 * Drives the leg form as its user would, against the test service and with the dialogs mocked. In
 * most tests the form is pushed as a route over a blank index, so that closing it can be read from
 * the pathname. Two tests are about when closing asks a question, one is about keeping the hour of
 * another time zone, and the last one follows a common leg that now leaves before the trip starts.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'

import { getActivity } from '@/lib/activities/api'
import { askUser } from '@/lib/device/dialogs/askUser'
import { pickDate, pickTime } from '@/lib/device/dialogs/dateTimePicker'
import { DAY_MS, HOUR_MS } from '@/lib/durations'
import type { TripLeg } from '@/lib/records'
import { formatClock, toMs } from '@/lib/text/format'
import { pickBooking } from '@/lib/trips/bookings'
import { legBody, listLegs, updateLeg } from '@/lib/trips/plan'
import { Blank, openApp } from '@/test/openApp'
import { meetingId, useTestService } from '@/test/service'
import { press } from '@/test/steps'
import { goBack } from '@/ui/screen/goBack'
import { notify } from '@/ui/toast/toast'

import { LegForm } from './LegForm'

jest.mock('@/lib/device/dialogs/askUser')
jest.mock('@/lib/device/dialogs/dateTimePicker', () => ({ pickDate: jest.fn(), pickTime: jest.fn() }))
jest.mock('@/lib/trips/bookings', () => ({ pickBooking: jest.fn() }))
jest.mock('@/ui/toast/toast')

const service = useTestService()

// This forgets recorded calls but keeps implementations, so the counts of `askUser` start at zero,
// while a mocked answer outlives the test that set it unless a later one replaces it.
beforeEach(() => jest.clearAllMocks())

test('a flight that the directory has filled in closes at once, an edited one only after a question', async () => {
  const activityId = meetingId('kazan')
  await service.signInAs('aigul')
  const { leg } = await service.act<{ leg: TripLeg }>('aigul', `POST /activities/${activityId}/legs`, {
    mine: false,
    kind: 'flight',
    reference: 'SU1190',
    fromTitle: 'Шереметьево',
    toTitle: 'Казань',
    departAt: '2030-03-01T05:30:00.000Z',
    departTz: 'Europe/Moscow',
    bookingUrl: null,
    bookingName: null,
    bookingMime: null,
  })
  openApp('/', { index: Blank, leg: () => <LegForm activityId={activityId} legId={leg.id} mine={false} /> })
  // The locked-route hint shows up only once the directory has answered, so waiting for it makes
  // sure that the draft was filled in before the form is closed.
  const open = async () => {
    act(() => router.push('/leg' as '/'))
    await screen.findByText(/^Маршрут взят из справочника/)
  }

  await open()
  await act(async () => void goBack())
  expect(screen).toHavePathname('/')
  expect(askUser).not.toHaveBeenCalled()

  await open()
  // Typing goes through `change`, which marks the form as touched; the directory's own filling on
  // the first visit did not.
  fireEvent.changeText(screen.getByDisplayValue('SU1190'), 'SU1191')
  await act(async () => void goBack())
  expect(askUser).toHaveBeenCalledTimes(1)
})

test('a form closes only after a question while its ticket is still uploading', async () => {
  // A promise that never settles keeps the form attaching. Nothing was typed, so the upload alone
  // has to bring up the question.
  jest.mocked(pickBooking).mockReturnValue(new Promise(() => {}))
  openApp('/', { index: Blank, leg: () => <LegForm activityId={meetingId('kazan')} mine /> })
  act(() => router.push('/leg' as '/'))
  await press('Приложить файл брони')
  await act(async () => void goBack())
  expect(askUser).toHaveBeenCalledTimes(1)
})

test('a leg in another zone keeps the hour that everybody reads when only its day is changed', async () => {
  // The day moves by exactly 24 hours and the time picker returns what it is given. A slip in
  // converting between the leg's zone and the device's would therefore show as an hour other than
  // 21:00.
  jest.mocked(pickDate).mockImplementation(async value => new Date(value.getTime() + DAY_MS))
  jest.mocked(pickTime).mockImplementation(async value => value)
  const activityId = meetingId('kazan')
  await service.signInAs('aigul')
  const { legs } = await service.act<{ legs: TripLeg[] }>('aigul', `GET /activities/${activityId}/legs`)
  const train = legs.find(({ kind }) => kind === 'train')!
  openApp('/', { index: () => <LegForm activityId={activityId} legId={train.id} mine={false} /> })
  // The button's name holds the shown departure, so finding the next name is the assertion itself.
  await press('Когда отправление, 28 июня в 21:00')
  await screen.findByRole('button', { name: 'Когда отправление, 29 июня в 21:00' })
})

test.each([
  ['takes the start with it, if the host wants that', false],
  ['is saved also when the start can’t be moved', true],
])('a common leg that is moved before its trip’s start %s', async (_name, isRefused) => {
  const id = meetingId('kazan')
  await service.signInAs('aigul')
  const { startsAt } = await getActivity(id)
  const at = (hours: number) => new Date(toMs(startsAt) + hours * HOUR_MS)
  const leg = (await listLegs(id)).find(({ userId }) => !userId)!
  // The leg first leaves exactly at the start, so that any earlier departure is also earlier than
  // the trip.
  await updateLeg(id, leg.id, { ...legBody(leg), departAt: startsAt })
  openApp('/', { index: Blank, leg: () => <LegForm activityId={id} legId={leg.id} mine={false} /> })
  act(() => router.push('/leg' as '/'))

  jest.mocked(pickDate).mockResolvedValue(at(-2))
  // The time picker opens twice: the form takes the new departure, two hours before the old start,
  // then the question about the start takes three hours before it.
  jest.mocked(pickTime).mockResolvedValueOnce(at(-2)).mockResolvedValueOnce(at(-3))
  jest.mocked(askUser).mockResolvedValue(true)
  // Only the change of the activity is refused. The leg is sent before it, so it must be stored in
  // both cases.
  if (isRefused) service.refuse('PATCH /activities/*', { status: 409, message: 'Не сейчас' })
  await press(/^Когда отправление/)
  await press('Сохранить')
  await waitFor(() => expect(screen).toHavePathname('/'))

  const [then, now] = [startsAt, at(-2)].map(time => formatClock(new Date(time)))
  expect(askUser).toHaveBeenCalledWith(
    expect.objectContaining({ message: `Гостей ждут в ${then}, а отправление в ${now}.` }),
  )
  // The second picker starts from the new departure, not from the old start.
  expect(pickTime).toHaveBeenLastCalledWith(at(-2))
  expect((await listLegs(id)).find(one => one.id === leg.id)).toMatchObject({ departAt: at(-2).toISOString() })
  expect(await getActivity(id)).toMatchObject({ startsAt: isRefused ? startsAt : at(-3).toISOString() })
  // A refusal is told once, with the service's own message below the title; a start that moved is
  // not announced.
  expect(jest.mocked(notify).mock.calls).toEqual(
    isRefused ? [['Не удалось перенести начало поездки', 'Не сейчас']] : [],
  )
})
