/*
 * Checks the wording around a meeting: its length, what newcomers read, the proof lines, the
 * question before leaving, invitations and the kind of a failed load. The clock is frozen three
 * hours before a fixed start, so texts that depend on the present come out the same on every run.
 * Most tables override fields of a sample activity and compare whole Russian lines, so punctuation
 * and plural forms are part of what is checked.
 */
import { ApiError } from '../client/api'
import { HOUR_MS, MINUTE_MS } from '../durations'
import type { Activity } from '../records'
import { activityOf } from '@/test/activity'

import {
  activityLoadFailure,
  durationWords,
  guestInvitePreview,
  guestInviteText,
  howItWillBe,
  leaveQuestion,
  personalInviteText,
  plusOneInviteText,
  proofLines,
  showHowItWillBe,
} from './texts'

/**
 * Built from local parts, with month 2 being March, so that the texts say 19:00 in whatever time
 * zone the tests run.
 */
const START = new Date(2026, 2, 13, 19, 0)
const startsAt = START.toISOString()
/**
 * A negative number gives a time before the start.
 */
const after = (ms: number) => new Date(START.getTime() + ms)

beforeEach(() => jest.useFakeTimers({ now: after(-3 * HOUR_MS) }))
afterEach(() => jest.useRealTimers())

// An end at or before the start is treated like a missing one. Whole hours take the plural forms,
// and other lengths from an hour up get one decimal: 75 / 60 = 1.25 gives 1,3. 123 minutes are
// 2.05 hours, which a double stores slightly too low, so a plain `toFixed(1)` would say 2.0 where
// 2,1 is expected.
test.each([
  [0, 'около часа'],
  [-30, 'около часа'],
  [59, '59 мин'],
  [60, '1 час'],
  [61, '1,0 часа'],
  [75, '1,3 часа'],
  [90, '1,5 часа'],
  [119, '2,0 часа'],
  [120, '2 часа'],
  [123, '2,1 часа'],
  [300, '5 часов'],
  [1260, '21 час'],
])('%i minutes last %s', (minutes, words) => {
  expect(durationWords(startsAt, after(minutes * MINUTE_MS))).toBe(words)
})

test('a meeting without an end lasts about an hour', () => expect(durationWords(startsAt)).toBe('около часа'))

describe('what a newcomer is told', () => {
  const host = { ...activityOf().host, name: 'Аня Петрова' }
  // The host has no name here, so a row that hides the directions is left with the chat line
  // alone.
  const atHome = { userPlaceId: 'home', howToFind: 'Квартира 12', host: { ...host, name: '' } }

  // Directions made of spaces count as none. With a `userPlaceId` they are shown only if
  // `userPlace.canSee` is true; false, or no `userPlace`, hides the flat's number. The host's
  // first name and the mention of a photo appear only when there is a name.
  test.each<[Partial<Activity>, string]>([
    [{ howToFind: ' Жёлтый шарф ' }, 'Как узнать своих: Жёлтый шарф'],
    [{ howToFind: '  ', host }, 'Организатор — Аня. В чате встречи можно спросить, где сесть.'],
    [{ ...atHome, userPlace: { name: 'Дом', canSee: true } }, 'Как узнать своих: Квартира 12'],
    [{ ...atHome, userPlace: { name: 'Дом', canSee: false } }, 'В чате встречи можно спросить, где сесть.'],
    [atHome, 'В чате встречи можно спросить, где сесть.'],
    [
      { host: { ...host, avatarUrl: 'a.jpg' } },
      'Организатор — Аня, фото в профиле. В чате встречи можно спросить, где сесть.',
    ],
    [{ host: { ...host, name: '' } }, 'В чате встречи можно спросить, где сесть.'],
  ])('%j', (fields, line) => {
    // The order of the lines matters to these tests: how to find the others comes first, the place
    // second.
    expect(howItWillBe(activityOf(fields))[0]).toBe(line)
  })

  test('the place, unless it stands elsewhere or is still open', () => {
    expect(howItWillBe(activityOf())[1]).toBe('Встречаемся: Кафе')
    expect(howItWillBe(activityOf({ place: '' }))[1]).toBe('Место уточним в чате')
    expect(howItWillBe(activityOf(), { omitPlace: true })).toHaveLength(3)
  })

  // Days are counted by the calendar with both ends included. From 19:00 on the 13th to 23:59 on
  // the 14th is about 29 hours, yet it lasts 2 days.
  test.each([
    [9, 13, '1 день'],
    [19, 14, '2 дня'],
    [9, 17, '5 дней'],
  ])('a trip from 13 March, %i:00, to the end of the %ith lasts %s', (hour, lastDay, words) => {
    const [start, end] = [new Date(2026, 2, 13, hour), new Date(2026, 2, lastDay, 23, 59)]
    const trip = activityOf({ type: 'trip', startsAt: start.toISOString(), endsAt: end.toISOString() })
    expect(howItWillBe(trip)).toContain(`Длительность — ${words}`)
  })

  test.each<[Partial<Activity>, boolean, boolean]>([
    [{}, false, true],
    [{}, true, false],
    [{ status: 'cancelled' }, false, false],
    [{ viewerNewcomer: { firstMeeting: false, firstWithHost: false } }, false, false],
    [{ viewerNewcomer: undefined }, false, false],
  ])('%j, host: %s → %s', (fields, isHost, shows) => {
    // `fields` is spread last, so a row with `viewerNewcomer: undefined` really removes the
    // default.
    const activity = activityOf({ viewerNewcomer: { firstMeeting: false, firstWithHost: true }, ...fields })
    expect(showHowItWillBe(activity, isHost)).toBe(shows)
  })
})

// A last meeting with a total of 0 says nothing, which avoids "0 из 0". The number of newcomers is
// a word for 1 and 6 and a figure from 7 on, with the noun agreeing: 7 человек, 22 человека.
test.each<[Partial<Activity>, string[]]>([
  [{}, []],
  [{ hostLastMeeting: { came: 0, total: 0 } }, []],
  [{ hostLastMeeting: { came: 4, total: 5 } }, ['Прошлая встреча организатора: пришли 4 из 5']],
  [{ circleFriend: { name: 'Яна', more: 0 } }, ['Идёт Яна из вашего круга']],
  [{ circleFriend: { name: 'Яна', more: 2 } }, ['Идёт Яна и ещё 2 из вашего круга']],
  [{ firstTimersCount: 1 }, ['Один участник идёт впервые']],
  [{ firstTimersCount: 6 }, ['Шестеро идут впервые']],
  [{ firstTimersCount: 7 }, ['7 человек идут впервые']],
  [{ firstTimersCount: 22 }, ['22 человека идут впервые']],
])('proof of %j', (fields, lines) => {
  expect(proofLines(activityOf(fields))).toEqual(lines)
})

describe('leaving', () => {
  // `msBefore` counts back from the start, so a negative value asks after the meeting has begun.
  const asked = (fields: Partial<Activity>, msBefore = HOUR_MS) =>
    leaveQuestion(activityOf({ startsAt, ...fields }), START.getTime() - msBefore)

  // The host and the viewer are both in `goingCount`, so 3 leaves one other person to mention. For
  // a meeting by invitation only, the line about a new invitation replaces the one about a new
  // request.
  test.each<[Partial<Activity>, string]>([
    [{ goingCount: 2 }, 'Аня рассчитывает на вас.'],
    [{ goingCount: 3 }, 'Аня и ещё 1 человек рассчитывают на вас.'],
    [{ goingCount: 2, waitlistCount: 1 }, 'Аня рассчитывает на вас.\nМесто сразу получит первый из очереди.'],
    [{ requiresApproval: true }, 'Аня рассчитывает на вас.\nЧтобы вернуться, понадобится новая заявка.'],
    [
      { requiresApproval: true, visibility: 'inviteOnly' },
      'Аня рассчитывает на вас.\nВернуться можно только по новому приглашению.',
    ],
  ])('%j', (fields, message) => {
    expect(asked(fields)).toMatchObject({ title: 'Отдать место в «Кофе»?', message })
  })

  test('is asked about from a day before on, and earlier where there is no simple way back, until the meeting is over', () => {
    // Exactly 24 hours before still asks; one millisecond earlier does not.
    expect(asked({}, 24 * HOUR_MS)).not.toBeNull()
    expect(asked({}, 24 * HOUR_MS + 1)).toBeNull()
    const full = { capacity: 4, goingCount: 4 }
    for (const fields of [
      { waitlistCount: 1 },
      full,
      { requiresApproval: true },
      { visibility: 'inviteOnly' } as const,
    ]) {
      // The same moment that asks nothing above does ask here, because a queue, a full meeting, an
      // approval or an invitation stands in the way of coming back.
      expect(asked(fields, 24 * HOUR_MS + 1)).not.toBeNull()
    }
    // An hour after the start, while the meeting is still on.
    expect(asked({ status: 'ongoing' }, -HOUR_MS)).not.toBeNull()
    expect(asked({ status: 'completed' })).toBeNull()
    // A start that does not parse brings no question.
    expect(asked({ startsAt: '?' })).toBeNull()
  })
})

describe('invitations', () => {
  // The long id lets the preview below show where it is cut.
  const activity = activityOf({ id: '12345678-1234-1234-1234-123456789012', startsAt })

  test('say what, when and where, then the link', () => {
    // The clock stands on the day of the meeting, yet the text names the weekday and date instead
    // of saying "today".
    expect(guestInviteText(activity, 'L')).toBe('Я иду на «Кофе» — пт 13 мар · 19:00, Кафе. Пойдёшь со мной?\nL')
    expect(plusOneInviteText(activity, 'L')).toBe(
      'Я иду на «Кофе» — пт 13 мар · 19:00, Кафе. Держу для тебя место до суток до начала — запишись по ссылке:\nL',
    )
    // The name is trimmed and cut to its first word.
    expect(personalInviteText(' Яна Ли ', activity, 'L')).toBe(
      'Яна, привет! Собираю «Кофе» — пт 13 мар · 19:00, Кафе. Приходи!\nL',
    )
  })

  test('leave out what is not known', () => {
    // A blank name leaves the greeting to open with a capital, and a blank place goes together
    // with its comma.
    expect(personalInviteText(' ', { ...activity, place: ' ' }, 'L')).toBe(
      'Привет! Собираю «Кофе» — пт 13 мар · 19:00. Приходи!\nL',
    )
  })

  test('show themselves with a short link', () => {
    const { text, link } = guestInvitePreview(activity)
    expect(text).toBe('Я иду на «Кофе» — пт 13 мар · 19:00, Кафе. Пойдёшь со мной?')
    // Eight characters of the id remain before the ellipsis. The pattern is tied to the end only,
    // so the link's beginning is left open.
    expect(link).toMatch(/\/a\/12345678…$/)
  })
})

// A refusal and a missing meeting are told alike, as 'gone'.
test.each([
  [403, 'gone'],
  [404, 'gone'],
  [500, 'network'],
  [0, 'network'],
])('a load that fails with %i', (status, failure) => {
  expect(activityLoadFailure(new ApiError({ status, code: '', message: '' }))).toBe(failure)
})
