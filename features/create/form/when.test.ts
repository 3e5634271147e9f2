/*
 * Checks how the form's day, time, duration and last day become real start and end moments, and
 * how stored moments survive an edit. The present is passed in as an argument wherever a result
 * depends on it, so the dates of 2030 stay valid whenever the tests run. The fixtures are patches
 * laid over BLANK_FORM, so a case names just the fields that matter to it.
 */
import { activityOf } from '@/test/activity'

import { BLANK_FORM, type FormPatch } from './activityForm'
import { formOf } from './loadActivityForEdit'
import { chosenWhen, endOf, quickTime, startOf, toggledCustomDuration, tripDays, typedDuration, whenLine } from './when'

/**
 * A date and time without an offset is read as local time, the same in which the form's day and
 * clock time are meant.
 */
const at = (local: string) => new Date(local)
const form = (patch: FormPatch) => ({ ...BLANK_FORM, ...patch })

const MORNING = { h: 9, m: 5 }
const EVENING = { h: 19, m: 0 }

// The proposed time is a full hour at least an hour away: 17:20 gives 19:00, and 23:10 gives 01:00
// of the next day. A chosen time without a day falls on today even if it has passed, as 09:05 does
// at 17:20.
test.each<[FormPatch, string, string]>([
  [{}, '2030-03-14T17:20', '2030-03-14T19:00'],
  [{}, '2030-03-14T23:10', '2030-03-15T01:00'],
  [{ day: '2030-03-20' }, '2030-03-14T17:20', '2030-03-20T19:00'],
  [{ time: MORNING }, '2030-03-14T17:20', '2030-03-14T09:05'],
])('%j at %s starts at %s', (patch, now, start) => {
  expect(startOf(form(patch), at(now))).toEqual(at(start))
})

describe('an edited activity', () => {
  const stored = activityOf({
    startsAt: at('2030-03-14T09:05:30').toISOString(),
    endsAt: at('2030-03-16T15:00').toISOString(),
  })
  const trip = form({ stored, type: 'trip', day: '2030-03-14', time: MORNING, endDay: '2030-03-16' })

  // The form's time has hours and minutes alone, so the 30 seconds can come from nowhere but the
  // stored start. Without them timeError in checks.ts would take an untouched activity for a moved
  // one and refuse to save it once it has begun.
  test('keeps the seconds of its start', () => {
    expect(startOf(trip).toISOString()).toBe(stored.startsAt)
  })

  // A stored end of 15:00 holds as long as its last day is unchanged and the start comes before
  // it. Otherwise the trip ends at 23:59 of the last day: a start at 19:00 on the 16th has passed
  // 15:00, so the end moves to 23:59.
  test.each<[string, FormPatch, string]>([
    ['keeps its end while the last day stays', { day: '2030-03-15' }, '2030-03-16T15:00'],
    ['ends with another last day', { endDay: '2030-03-17' }, '2030-03-17T23:59'],
    ['gives up an end that the start has passed', { day: '2030-03-16', time: EVENING }, '2030-03-16T23:59'],
  ])('a trip %s', (_name, patch, end) => {
    expect(endOf({ ...trip, ...patch })).toEqual(at(end))
  })
})

// The form shows the 15th though the stored end is at 06:59 on the 16th. Worked out from the shown
// day, the end would be 23:59 on the 15th, and saving without a change would shorten the trip.
test('a trip that ends at a midnight further west has the day before for its last, and keeps its end', () => {
  const endsAt = at('2030-03-16T06:59').toISOString()
  const trip = formOf(activityOf({ type: 'trip', startsAt: at('2030-03-14T16:00').toISOString(), endsAt }))
  expect(trip.endDay).toBe('2030-03-15')
  expect(endOf(trip)?.toISOString()).toBe(endsAt)
})

test('both ends of a trip count', () => {
  expect(tripDays({ day: '2030-03-01', endDay: '2030-03-03' })).toBe(3)
})

describe('a quick time', () => {
  // A time that is exactly now counts as passed and goes to tomorrow.
  test.each([
    ['2030-03-14T18:59', '2030-03-14'],
    ['2030-03-14T19:00', '2030-03-15'],
  ])('pressed at %s brings %s', (now, day) => {
    expect(quickTime(BLANK_FORM, EVENING, at(now)).day).toBe(day)
  })

  // At noon 09:05 has passed, so the first press sets the 15th; 19:00 is still ahead and brings
  // the day back to the 14th. After chosenWhen the patch must have no `day` key at all, since even
  // a null would overwrite the host's choice when spread.
  test('moves its own day again, but not one that was chosen since', () => {
    const noon = at('2030-03-14T12:00')
    const afterMorning = form(quickTime(BLANK_FORM, MORNING, noon))
    expect(quickTime(afterMorning, EVENING, noon).day).toBe('2030-03-14')
    const chosen = { ...afterMorning, ...chosenWhen({ day: '2030-03-15' }) }
    expect(quickTime(chosen, EVENING, noon)).not.toHaveProperty('day')
  })
})

// Anything but digits is dropped, and minutes may exceed 59: «1ч» and 75 make 60 + 75 = 135. The
// sum is capped a minute short of a day, so 23 hours and 90 minutes, 1470 in all, become 1439.
// Zero counts as no duration.
test.each([
  ['', '90', 90],
  ['', '120', 120],
  ['1ч', '75', 135],
  ['23', '90', 24 * 60 - 1],
  ['30', '', 24 * 60 - 1],
  ['0', '00', null],
])('hours %j and minutes %j last %j minutes', (hours, minutes, durationMin) => {
  expect(typedDuration(hours, minutes)).toMatchObject({ durationMin })
})

// Under an hour the hours field stays blank instead of showing 0.
test.each([
  [90, '1', '30'],
  [30, '', '30'],
])('an own duration begins with the %i minutes that were chosen', (durationMin, durH, durM) => {
  expect(toggledCustomDuration({ customDuration: false, durationMin })).toMatchObject({ durH, durM, durationMin })
})

// The day is named relative to the second argument. A trip shows no duration, and without a time
// there is no summary at all.
test.each<[FormPatch, string | null]>([
  [{ durationMin: 90 }, 'Сегодня, 09:05 · 1,5 ч'],
  [{ durationMin: 75 }, 'Сегодня, 09:05 · 1 ч 15 мин'],
  [{ durationMin: 240 }, 'Сегодня, 09:05 · 4 ч'],
  [{ type: 'trip' }, 'Сегодня, 09:05'],
  [{ day: '2030-03-22' }, 'пт 22 мар, 09:05 · 1 ч'],
  [{ time: null }, null],
])('the summary of %j reads %j', (patch, line) => {
  expect(whenLine(form({ day: '2030-03-14', time: MORNING, ...patch }), at('2030-03-14T08:00'))).toBe(line)
})
