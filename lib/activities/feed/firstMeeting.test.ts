/*
 * Covers how meetings are chosen and described for a newcomer: which can be joined, how interests
 * reorder them, and how the lines of text are put together. The `meeting` helper builds one that
 * can be joined at `NOW`, and each case overrides just the fields it is about. Choosing is tested
 * by ids, wording by the whole string.
 */
import type { Activity } from '../../records'
import { firstMeetingMeta, firstMeetingSubtitle, goingOf, pickFirstMeetings } from './firstMeeting'

const NOW = Date.parse('2026-03-14T12:00:00.000Z')

const meeting = (id: string, fields: Partial<Activity> = {}): Activity => ({
  id,
  type: 'meeting',
  title: 'Встреча',
  startsAt: '2026-03-14T16:00:00.000Z',
  place: 'Парк',
  placeTbd: false,
  lat: 0,
  lng: 0,
  requiresApproval: false,
  host: { id: 'host', name: 'Олег', initials: 'О', colorHex: '#101010', organizerLevel: 0 },
  trackingEnabled: false,
  ...fields,
})
/**
 * An undefined `limit` falls back to the default of three, while `NOW` keeps the result
 * independent of the real clock.
 */
const picked = (meetings: Activity[], interests: string[] = [], limit?: number) =>
  pickFirstMeetings(meetings, interests, limit, NOW).map(({ id }) => id)

test('offers only what a newcomer can join', () => {
  // A meeting that starts exactly at `NOW` has begun. An unreadable start parses to NaN, which is
  // never less than or equal to `now`, so that meeting stays.
  expect(
    picked([
      meeting('cancelled', { status: 'cancelled' }),
      meeting('own', { joined: true }),
      meeting('confirmed', { myMembershipStatus: 'confirmed' }),
      meeting('asked', { myMembershipStatus: 'pending' }),
      meeting('by link', { visibility: 'linkOnly' }),
      meeting('full', { capacity: 2, people: [{ id: '1' }, { id: '2' }] as Activity['people'] }),
      meeting('begun', { startsAt: '2026-03-14T12:00:00.000Z' }),
      meeting('without a limit', { capacity: 0, goingCount: 9 }),
      meeting('at a time nobody can read', { startsAt: '?' }),
    ]),
  ).toEqual(['without a limit', 'at a time nobody can read'])
})

test('interests go first: by tag, by kind, by title', () => {
  const meetings = [
    meeting('a'),
    meeting('tag', { interestTags: ['Кофе'] }),
    meeting('b'),
    meeting('kind', { type: 'coffee' }),
    meeting('title', { title: 'На кофе у реки' }),
  ]
  // Interests are trimmed and compared in lower case. The blank one must match nothing: every
  // title includes an empty string, so it would otherwise mark all the meetings as wanted.
  expect(picked(meetings, [' кофе ', ''], 9)).toEqual(['tag', 'kind', 'title', 'a', 'b'])
  expect(picked(meetings)).toEqual(['a', 'tag', 'b'])
})

test.each([
  [{ capacity: 8, goingCount: 0 }, 'идут\u00a00\u00a0из\u00a08'],
  [{ capacity: 0, peopleCount: 3 }, 'идут\u00a03'],
  [{ capacity: 0 }, null],
])('of %j', (fields, text) => {
  // A capacity of 0 means no limit, so there is no "из" part, and with nobody going there is
  // nothing to say. With a real capacity even zero people are shown.
  expect(goingOf(meeting('1', fields))).toBe(text)
})

test('leaves out of the line what is unknown', () => {
  const near = meeting('1', { distanceMeters: 1200, goingCount: 2, startsAt: '?' })
  // The unreadable start drops out of the line without leaving a stray separator.
  expect(firstMeetingMeta(near, true)).toBe('1,2 км · идут\u00a02')
  expect(firstMeetingMeta(near, false)).toBe('идут\u00a02')
})

test.each([
  [['еда', 'Кофе', 'музыка', 'книги'], true, true, 'Рядом с вами: кофе и музыка. '],
  [['еда', ''], true, false, 'Рядом с вами. '],
  [['кофе'], false, true, 'Встречи в выбранном районе: кофе. '],
  [[], false, true, 'Встречи в выбранном районе. '],
  [['кофе'], false, false, 'Не нашли ваш город на карте — вот встречи в центре Москвы. '],
])('names of %j what is offered, near %s, place known %s', (interests, near, known, start) => {
  // The first meeting suits "кофе" by its kind, the second suits both other interests by tags.
  // "еда" suits neither and is skipped before the cut to two names, so "книги" is the one left
  // out.
  const offered = [meeting('1', { type: 'coffee' }), meeting('2', { interestTags: ['музыка', 'книги'] })]
  expect(firstMeetingSubtitle(offered, interests, near, known)).toBe(`${start}Выберите одну — остальное потом.`)
})
