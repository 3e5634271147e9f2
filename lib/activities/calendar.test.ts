/*
 * Checks what an activity becomes as a calendar event, and which way addToCalendar takes with it:
 * the phone's own form, nothing when that form is already up, or a calendar file. The launcher and
 * openURL are mocks, so the path shows in which of them was called, and toasts show what the
 * person is told. The file's link comes from the test service, which is why only the last test
 * signs in.
 */
import { startActivityAsync } from 'expo-intent-launcher'
import { openURL } from 'expo-linking'

import type { Activity } from '../records'
import { activityOf } from '@/test/activity'
import { meetingId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { addToCalendar, calendarEvent } from './calendar'

jest.mock('expo-linking', () => ({ openURL: jest.fn() }))

const service = useTestService()

beforeEach(() => {
  // Calls and rejections set by one test would otherwise leak into the next, where "not called" is
  // checked.
  jest.mocked(openURL).mockReset().mockResolvedValue(true)
  jest.mocked(startActivityAsync).mockReset()
})

const startsAt = '2026-03-13T16:00:00.000Z'
const eventOf = (fields: Partial<Activity>) => calendarEvent(activityOf({ startsAt, ...fields }), 'link')

// An end counts only when it is later than the start. One equal to it, like none at all, gives the
// default three hours: 16:00 to 19:00.
test.each([
  ['no end', undefined, '2026-03-13T19:00:00.000Z'],
  ['an end before the start', '2026-03-13T16:00:00.000Z', '2026-03-13T19:00:00.000Z'],
  ['an end', '2026-03-13T17:00:00.000Z', '2026-03-13T17:00:00.000Z'],
])('with %s', (_name, endsAt, end) => {
  expect(eventOf({ endsAt })?.end.toISOString()).toBe(end)
})

// A hidden or blank address falls back to the activity's general place, and the private place's
// name stays out too.
test('gets the address only when the viewer may see it', () => {
  const userPlace = { name: 'У Ани', canSee: true, address: 'Лесная, 5' }
  expect(eventOf({ userPlace })?.location).toBe('У Ани, Лесная, 5')
  expect(eventOf({ userPlace: { ...userPlace, canSee: false } })?.location).toBe('Кафе')
  expect(eventOf({ userPlace: { ...userPlace, address: '' } })?.location).toBe('Кафе')
})

test('gets notes without blank parts', () => {
  expect(eventOf({ description: '  ' })?.notes).toBe('link')
  expect(eventOf({ howToFind: 'Шарф', description: 'Играем' })?.notes).toBe('Как нас узнать: Шарф\n\nИграем\n\nlink')
})

test('opens with the event', async () => {
  await addToCalendar(activityOf({ startsAt }))
  const [action, { data, extra } = {}] = jest.mocked(startActivityAsync).mock.calls[0]!
  expect([action, data]).toEqual(['android.intent.action.INSERT', 'content://com.android.calendar/events'])
  expect(extra).toMatchObject({ title: 'Кофе', beginTime: Date.parse(startsAt), allDay: false })
  expect(openURL).not.toHaveBeenCalled()
})

// The code and the message are searched together. The first row matches by its code alone, as "is"
// splits the words in its message; the second matches by its message, without underscores and in
// lower case.
test.each([
  ['E_ACTIVITY_ALREADY_STARTED', 'IntentLauncher activity is already started.'],
  ['ERR', 'activityalreadystarted'],
])('stays as it is when it is open already: %s', async (code, message) => {
  jest.mocked(startActivityAsync).mockRejectedValue(Object.assign(new Error(message), { code }))
  await addToCalendar(activityOf({ startsAt }))
  expect(openURL).not.toHaveBeenCalled()
  expect(toasts()).toEqual([])
})

test('gets a file where no calendar opens', async () => {
  await service.signInAs('masha')
  // This message doesn't say that the calendar is already open, so the file comes next.
  jest.mocked(startActivityAsync).mockRejectedValue(new Error('no such activity'))
  await addToCalendar(activityOf({ id: meetingId('kofe') }))
  expect(openURL).toHaveBeenCalledWith(expect.stringContaining('.ics'))

  service.refuse('GET /activities/*/calendar-link', { cut: 'connection' })
  // An unreadable start gives no event, so the form is skipped and the file is tried at once. With
  // the connection cut that fails too, and the call ends in a toast instead of rejecting.
  await addToCalendar(activityOf({ id: meetingId('kofe'), startsAt: '?' }))
  expect(toasts()).toEqual(['Не получилось добавить в календарь. Проверьте связь и попробуйте ещё раз.'])
})
