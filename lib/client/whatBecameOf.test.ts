import { holds } from './whatBecameOf'

const WRITTEN = { title: 'Кофе', purpose: null, interestTags: [], startsAt: '2026-03-14T16:00:00.000Z' }

test.each([
  [{ startsAt: '2026-03-14T16:00:00Z' }, true],
  [{ startsAt: '2026-03-14T19:00:00+03:00' }, true],
  [{ startsAt: '2026-03-14T16:30:00Z' }, false],
  [{ title: 'Чай' }, false],
  [{ interestTags: ['кофе'] }, false],
])('a record with %j is the one that was written: %s', (fields, isSame) => {
  // What is null or empty is left out.
  const record = { id: '1', title: 'Кофе', startsAt: WRITTEN.startsAt, ...fields }
  expect(holds(record, WRITTEN)).toBe(isSame)
})
