/*
 * Feeds payloads in the shapes that a push may arrive in to `localFromTaskPayload` and compares
 * the notification made of them, or null. The same fields are wrapped in different ways, spoilt
 * one at a time, or dated back. The last test tells the delivered push from the copy made of it.
 */
import { HOUR_MS } from '../durations'
import { isDataOnlyOriginal, localFromTaskPayload } from './pushPayload'

const fields = { vlPresent: true, title: 'Скоро встреча', body: 'Кофе', categoryId: 'meeting-start', activityId: 'a1' }
const text = JSON.stringify

/**
 * The fields are carried along whole in `data`, so that a later tap still finds the activity.
 */
const shown = {
  title: 'Скоро встреча',
  body: 'Кофе',
  categoryIdentifier: 'meeting-start',
  data: { ...fields, vlPresented: 1 },
}

// `dataString` wins over fields beside it, hence «Старое» is not shown. When it can't be read, the
// fields beside it count, and the broken text stays in `data`.
test.each([
  ['as text in the data', { data: { dataString: text(fields) } }],
  ['as the data itself', { data: fields }],
  ['as text in the body', { data: { body: text(fields) } }],
  ['as text in text in text', text({ data: text({ dataString: text(text(fields)) }) })],
  ['beside an older copy', { data: { dataString: fields, vlPresent: true, title: 'Старое', categoryId: 'x' } }],
  ['beside unreadable text', { data: { ...fields, dataString: '{' } }, { ...fields, dataString: '{' }],
])('shows a push whose fields come %s', (_name, payload, data: object = fields) => {
  // No `sentTime` is given in these rows, so the time of reading stands in for it.
  const made = { vlPresented: 1, sentAtMs: expect.any(Number) }
  expect(localFromTaskPayload(payload)).toEqual({ ...shown, data: { ...data, ...made } })
})

test('a body that is no text is left empty', () => {
  expect(localFromTaskPayload({ data: { ...fields, body: 5 } })).toMatchObject({ body: '' })
})

test.each([
  ['not meant for the app to show', { data: { ...fields, vlPresent: false } }],
  ['without a title', { data: { ...fields, title: undefined } }],
  ['without buttons', { data: { ...fields, categoryId: 7 } }],
  ['that is a tap', { actionIdentifier: 'here', data: fields }],
  ['without data', { data: null }],
  ['that is a list', [fields]],
  ['that is no JSON', 'hello'],
])('shows nothing for a payload %s', (_name, payload) => {
  expect(localFromTaskPayload(payload)).toBeNull()
})

// The start is good for 3 hours and the other for 24: 2 passes and 4 fails the first limit, 4
// passes and 25 fails the second.
test.each([
  ['meeting-start', 2, true],
  ['meeting-start', 4, false],
  ['meeting-confirm', 4, true],
  ['meeting-confirm', 25, false],
])('a push with the buttons "%s" that comes %i hours late is shown: %s', (categoryId, hours, isShown) => {
  // Goes beside `data`, not into it: the time is read from the message around the fields.
  const sentTime = Date.now() - hours * HOUR_MS
  const shownLate = localFromTaskPayload({ data: { ...fields, categoryId }, sentTime })
  expect(shownLate !== null).toBe(isShown)
})

// The copy keeps `vlPresent` and is told apart by the added `vlPresented`; an ordinary message has
// neither.
test('while the app is open, only the copy shows', () => {
  expect(isDataOnlyOriginal(fields)).toBe(true)
  expect(isDataOnlyOriginal(shown.data)).toBe(false)
  expect(isDataOnlyOriginal({ type: 'message' })).toBe(false)
})
