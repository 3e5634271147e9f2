/*
 * Drives the hook for the legs of a trip through a small host component that keeps the activity
 * form in React state. What a test does goes through `change` into that form and comes back with
 * the next render, so `legs.current` has to be read anew after each step. The pickers, the
 * question and the ticket choice are mocks that a test answers itself. Expectations look at the
 * saved `drafts`, at `all`, which adds what is still being typed, and at the start of the trip.
 */
import { act, renderHook } from '@testing-library/react-native'
import { useState } from 'react'

import { pickOf } from '@/lib/activities/create/times'
import { type BookingFile, pickBooking } from '@/lib/trips/bookings'
import { askUser } from '@/lib/device/dialogs/askUser'
import { pickDate, pickTime } from '@/lib/device/dialogs/dateTimePicker'
import { DAY_MS } from '@/lib/durations'
import { legWhen, NO_BOOKING } from '@/lib/trips/plan'
import { heldCalls } from '@/test/heldCalls'

import { BLANK_FORM, type ChangeForm } from '../form/activityForm'
import type { DraftLeg } from './drafts'
import { useLegDrafts } from './useLegDrafts'

jest.mock('@/lib/trips/bookings', () => ({ pickBooking: jest.fn() }))
jest.mock('@/lib/device/dialogs/askUser')
jest.mock('@/lib/device/dialogs/dateTimePicker', () => ({ pickDate: jest.fn(), pickTime: jest.fn() }))

// Clears recorded calls but keeps the implementations, so a test has to set the answers that it
// depends on.
beforeEach(() => jest.clearAllMocks())

function showLegs(...draftLegs: DraftLeg[]) {
  const { result } = renderHook(() => {
    const [form, setForm] = useState({ ...BLANK_FORM, draftLegs })
    // Takes both forms of a patch. A function gets the newest form, so two changes within one
    // `act` build on each other.
    const change: ChangeForm = patch =>
      setForm(now => ({ ...now, ...(typeof patch === 'function' ? patch(now) : patch) }))
    const start = { day: form.day, time: form.time }
    return { drafts: form.draftLegs, start, change, ...useLegDrafts(form, change) }
  })
  return result
}

/**
 * Each step has an `act` of its own, because `save` works on the leg as it was last rendered. The
 * legs get no date, so their `departAt` is empty.
 */
function openLegs(...destinations: string[]) {
  const result = showLegs()
  for (const to of destinations) {
    act(() => result.current.open())
    act(() => result.current.edit({ from: 'Москва', to }))
    act(() => result.current.save())
  }
  return result
}

// Removing Тверь moves Казань from index 1 to 0 while its ticket is still being chosen and its
// form is open. Both find it by key; by index, the ticket would land on Уфа.
test('an edit and a ticket stay with their leg while the one above is removed', async () => {
  const picks = heldCalls<BookingFile>()
  jest.mocked(pickBooking).mockImplementation(picks.call)
  const legs = openLegs('Тверь', 'Казань', 'Уфа')
  const [tver, kazan] = legs.current.drafts

  act(() => void legs.current.attachBooking(kazan!.key))
  act(() => legs.current.open(kazan))
  act(() => legs.current.remove(tver!.key))
  await picks.answer(0, { url: 'https://files.test/1', name: 'билет.pdf', mime: 'application/pdf' })
  act(() => legs.current.edit({ reference: '001Г' }))
  act(() => legs.current.save())

  expect(legs.current.drafts).toMatchObject([
    { toTitle: 'Казань', reference: '001Г', bookingName: 'билет.pdf' },
    { toTitle: 'Уфа', reference: null, bookingName: null },
  ])
})

type Legs = ReturnType<typeof openLegs>['current']

// `all` takes the open form in only when the host has touched it and it isn't blank. Filling from
// the directory sets no touch, and a new leg with nothing but a kind counts as blank.
test.each<[string, (legs: Legs) => unknown, string[]]>([
  ['takes over what the host has typed', legs => legs.edit({ to: 'Клин' }), ['Клин', 'Казань']],
  [
    'leaves out what the directory alone has filled in',
    legs => legs.fillFromFlight({ from: 'Москва', to: 'Уфа', time: null }),
    ['Тверь', 'Казань'],
  ],
  [
    'leaves out a new one in which only the kind was changed',
    legs => [legs.open(), legs.edit({ kind: 'train' })],
    ['Тверь', 'Казань'],
  ],
])('a trip saved with an open leg %s', (_name, fill, destinations) => {
  const legs = openLegs('Тверь', 'Казань')
  act(() => legs.current.open(legs.current.drafts[0]))
  act(() => void fill(legs.current))
  expect(legs.current.all.map(({ toTitle }) => toTitle)).toEqual(destinations)
})

// The flight's 08:30 holds as long as kind and number stay the same; then only the day is asked
// for. A changed kind, an emptied number or a reopened form drops it, and the time picker's 21:15
// counts.
test.each<[string, (legs: Legs) => unknown, string]>([
  ['is the flight’s while that stands', legs => legs.edit({ kind: 'flight' }), '08:30'],
  ['is asked for with another kind', legs => legs.edit({ kind: 'train' }), '21:15'],
  ['is asked for without the number', legs => legs.edit({ reference: '' }), '21:15'],
  ['is asked for after a cancel', legs => [legs.close(), legs.open()], '21:15'],
])('the time of a leg %s', async (_name, meanwhile, time) => {
  jest.mocked(pickDate).mockResolvedValue(new Date('2030-03-14T12:00'))
  jest.mocked(pickTime).mockResolvedValue(new Date('2030-03-14T21:15'))
  const legs = openLegs()
  act(() => legs.current.open())
  // The number has to come before the directory's answer: an edit that changes it clears the
  // flight time.
  act(() => legs.current.edit({ reference: 'SU1190' }))
  act(() => legs.current.fillFromFlight({ from: 'Москва', to: 'Казань', time: { hour: 8, minute: 30 } }))
  act(() => void meanwhile(legs.current))
  await act(() => legs.current.pickLegWhen())
  expect(legs.current.typed?.at).toEqual(new Date(`2030-03-14T${time}`))
})

test('a leg without a date of its own leaves with its trip, wherever that moves, and a flight at its own time', () => {
  const legs = openLegs('Тверь')
  // Noon differs from the flight's 08:30, so the result tells which of the two times a leg took.
  const moveTo = (day: string) => act(() => legs.current.change({ day, time: { h: 12, m: 0 } }))
  act(() => legs.current.open())
  act(() => legs.current.fillFromFlight({ from: 'Москва', to: 'Казань', time: { hour: 8, minute: 30 } }))
  act(() => legs.current.save())
  moveTo('2030-03-14')
  // Opens the draft itself, not its dated copy in `all`. With that copy the 14th would be saved
  // into the leg, which then could not follow the trip to the 20th.
  act(() => legs.current.open(legs.current.drafts[1]))
  act(() => legs.current.edit({ to: 'Казань, KZN' }))
  act(() => legs.current.save())
  moveTo('2030-03-20')
  expect(legs.current.all).toMatchObject([
    // Everybody reads that time, wherever they are.
    { departAt: '2030-03-20T12:00:00.000Z', departTz: 'UTC' },
    { departAt: '2030-03-20T08:30:00.000Z', departTz: 'UTC' },
  ])
})

// 05:30 UTC is 09:30 in Tbilisi. The form shows that hour, and saving must neither shift it nor
// lose it when only the day or a title changes.
test.each<[string, (legs: Legs) => unknown, RegExp]>([
  [
    'as it was set last, on this device',
    legs => legs.fillFromFlight({ from: 'Тбилиси', to: 'Москва', time: { hour: 8, minute: 30 } }),
    /^14 марта.* 08:30$/,
  ],
  ['at the same hour where only the day was changed', legs => legs.pickLegWhen(), /^15 марта.* 09:30$/],
  ['as before where something else was changed', legs => legs.edit({ to: 'Внуково' }), /^14 марта.* 09:30$/],
])('a departure that was set in another zone is read %s', async (_name, fill, time) => {
  // Answers with the offered value plus a day, so the result depends on the hour that the form
  // handed over.
  jest.mocked(pickDate).mockImplementation(async value => new Date(value.getTime() + DAY_MS))
  jest.mocked(pickTime).mockImplementation(async value => value)
  const legs = showLegs({
    ...{ key: '1', kind: 'flight', fromTitle: 'Тбилиси', toTitle: 'Москва', ...NO_BOOKING },
    ...{ reference: null, departAt: '2030-03-14T05:30:00.000Z', departTz: 'Asia/Tbilisi' },
  })
  act(() => legs.current.open(legs.current.drafts[0]))
  await act(async () => void (await fill(legs.current)))
  act(() => legs.current.save())
  expect(legWhen(legs.current.drafts[0]!)).toMatch(time)
})

const START = { day: '2030-03-14', time: { h: 9, m: 0 } }

// The question comes only where a stored leg that did not leave before the start now would: from
// 9:00 to 6:40 it is asked, from 8:00 to 6:40 not. A draft without an `id` skips it altogether.
test.each<[string, Partial<DraftLeg>, string, string | null]>([
  ['before the start', {}, '2030-03-14T06:40', 'Гостей ждут в 9:00, а отправление в 6:40.'],
  ['to the day before', {}, '2030-03-13T22:00', 'Гостей ждут 14 марта в 9:00, а отправление 13 марта в 22:00.'],
  ['to a later time', {}, '2030-03-14T11:00', null],
  ['into the past', {}, '2020-03-14T06:40', null],
  ['before the start, which it never followed', { departAt: '2030-03-14T08:00:00.000Z' }, '2030-03-14T06:40', null],
  ['before the start while it is new', { id: undefined }, '2030-03-14T06:40', null],
])('what is asked when a leg is moved %s', async (_name, fields, to, message) => {
  jest.mocked(pickDate).mockResolvedValue(new Date(to))
  jest.mocked(pickTime).mockImplementation(async value => value)
  // The host agrees each time, so a start that stays the same shows that nothing was asked.
  jest.mocked(askUser).mockResolvedValue(true)
  const leg = { key: '1', id: '1', kind: 'car', fromTitle: 'Москва', toTitle: 'Суздаль', reference: null } as const
  const legs = showLegs({ ...leg, ...NO_BOOKING, departAt: '2030-03-14T09:00:00.000Z', ...fields })
  act(() => legs.current.change(START))
  act(() => legs.current.open(legs.current.drafts[0]))
  await act(() => legs.current.pickLegWhen())
  // The host goes on without «Сохранить».
  await act(async () => legs.current.takeTyped())

  expect(jest.mocked(askUser).mock.calls.map(([question]) => question.message)).toEqual(message ? [message] : [])
  expect(legs.current.drafts).toMatchObject([{ departAt: new Date(to).toISOString() }])
  expect(legs.current.start).toEqual(message ? pickOf(to) : START)
})
