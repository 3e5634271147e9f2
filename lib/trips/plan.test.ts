import { DAY_MS } from '@/lib/durations'
import { fakeRequests } from '@/test/fakeRequests'

import {
  departureAt,
  flightFields,
  flightHint,
  legClock,
  legWhen,
  NO_BOOKING,
  planSync,
  stayWhen,
  updateLeg,
} from './plan'

test.each([
  ['in the leg’s own zone', 'Asia/Tbilisi', /^31 мая.* 01:05$/],
  ['in the device’s zone when that one is unknown', 'Марс/Олимп', /^3[01] мая.* \d\d:\d\d$/],
])('a departure is told %s', (_name, departTz, text) => {
  expect(legWhen({ departAt: '2026-05-30T21:05:00.000Z', departTz })).toMatch(text)
})

// East and west of this device, so that one of the two lies on another day of its calendar.
test.each([
  ['Pacific/Kiritimati', /^31 мая.* 11:05$/, /^1 июня.* 11:05$/],
  ['Pacific/Pago_Pago', /^30 мая.* 10:05$/, /^31 мая.* 10:05$/],
])('a departure in %s keeps its hour on another day, and its moment on the same', (departTz, read, readNextDay) => {
  const leg = { departAt: '2026-05-30T21:05:00.000Z', departTz }
  const clock = legClock(leg)!
  expect(legWhen({ departAt: clock.toISOString() })).toMatch(read)
  expect(departureAt(clock, leg)).toEqual(leg)
  expect(legWhen(departureAt(new Date(clock.getTime() + DAY_MS), leg))).toMatch(readNextDay)
})

test.each([
  ['2026-05-30', '2026-05-30', '30 мая'],
  ['2026-05-30', '2026-06-02', '30 мая — 2 июня'],
  ['2026-05-28T23:30:00.000Z', '2026-05-30T00:10:00.000Z', '28–30 мая'],
  ['скоро', '2026-05-30', ''],
])('a stay from %s to %s reads "%s"', (checkIn, checkOut, text) => {
  expect(stayWhen({ checkIn, checkOut })).toBe(text)
})

test.each([
  [{}, null, { from: '', to: '', time: null }],
  [{ departAirport: 'SVO', arriveAirport: 'KZN' }, 'SVO → KZN', { from: 'SVO', to: 'KZN', time: null }],
  [{ departAirport: 'SVO', departPlace: '', arrivePlace: 'Казань' }, 'SVO', { from: '', to: 'Казань', time: null }],
  [{ airline: 'Победа', departLocal: '2026-05-30T07:05' }, 'Победа · вылет 07:05', { time: { hour: 7, minute: 5 } }],
  [{ departLocal: '2026-05-30T07:05:30' }, 'вылет 07:05:30', { time: null }],
])('the flight %j', (flight, hint, fields) => {
  expect(flightHint(flight)).toBe(hint)
  expect(flightFields(flight)).toMatchObject(fields)
})

test('a changed leg departs in UTC, however the service has told the moment', async () => {
  const requests = fakeRequests()
  requests.next({ status: 200, text: '{"leg":{"id":"1"}}' })
  const bus = { ...NO_BOOKING, kind: 'bus', fromTitle: 'Казань', toTitle: 'Уфа', reference: null } as const
  await updateLeg('trip', '1', { ...bus, departAt: '2026-05-30T21:05:00+03:00' })
  expect(JSON.parse(requests.sent[0]!.body!)).toMatchObject({ departAt: '2026-05-30T18:05:00.000Z' })
})

test('only what differs in the sent fields is synced', () => {
  const item = (id: string | undefined, title: string, note = '') => ({ id, title, note })
  const stored = [item('same', 'А'), item('changed', 'Б'), item('gone', 'В')]
  const edited = [item('same', 'А', 'не шлётся'), item('changed', 'Г'), item(undefined, 'В'), item('foreign', 'Д')]
  expect(planSync(stored, edited, ({ title }) => ({ title }))).toEqual({
    add: [edited[2]],
    update: [{ id: 'changed', stored: stored[1], item: edited[1] }],
    remove: ['gone'],
  })
})
