/*
 * Follows a landing welcome from the service's raw answer to the opened route. The tables check
 * `parseWelcome` and `welcomeRoute` as plain functions. The hook tests hold the GET open, change
 * the session or the tab state meanwhile, and only then let the answer arrive.
 */
import { act, renderHook } from '@testing-library/react-native'

import { wipeDevice } from '@/lib/account/deviceWipe'
import { parseWelcome } from '@/lib/account/landingWelcome'
import { api } from '@/lib/client/api'
import { heldCalls } from '@/test/heldCalls'

import { useLandingWelcome, welcomeRoute } from './landingWelcome'

const ID = '0f8fad5b-d9cb-469f-a165-70867728950e'
const activity = { id: ID, title: 'Настолки' }

// Spaces are encoded as `+`. The emoji takes two UTF-16 units, 40 and 41, so a plain cut at 40
// would keep half of it; the whole emoji goes and 39 letters stay.
test.each([
  ['names the inviter', 'Анна Белова', '&inviter=%D0%90%D0%BD%D0%BD%D0%B0+%D0%91%D0%B5%D0%BB%D0%BE%D0%B2%D0%B0'],
  ['leaves out an empty name', '  ', ''],
  ['cuts a long name', ` ${'a'.repeat(50)}`, `&inviter=${'a'.repeat(40)}`],
  ['cuts no emoji in half', `${'a'.repeat(39)}😀`, `&inviter=${'a'.repeat(39)}`],
])('%s', (_name, inviterName, query) => {
  const welcome = parseWelcome({ welcome: { activity, status: 'pending', inviterName } })
  expect(welcomeRoute(welcome!)).toBe(`/activity/${ID}?welcome=pending${query}`)
})

// The id becomes part of a path, so `../login` must be refused before a route is built from it.
test.each([
  ['no answer', undefined],
  ['no welcome', { welcome: null }],
  ['a status of no use', { welcome: { activity, status: 'left' as 'joined' } }],
  ['an id that leads elsewhere', { welcome: { activity: { id: '../login', title: '' }, status: 'joined' as const } }],
])('ignores %s', (_name, answer) => {
  expect(parseWelcome(answer)).toBeNull()
})

test('a welcome that comes after the sign-out opens nothing for the next user', async () => {
  const calls = heldCalls<unknown>()
  jest.spyOn(api, 'get').mockImplementation(calls.call)
  const open = jest.fn()
  renderHook(() => useLandingWelcome(true, open))
  // The wipe has to come between the request and its answer: that gap is what this test is about.
  await act(wipeDevice)
  await calls.answer(0, { welcome: { activity, status: 'joined' } })
  expect(open).not.toHaveBeenCalled()
})

test('a welcome waits until its newcomer is back on the tabs, and comes once', async () => {
  const calls = heldCalls<unknown>()
  jest.spyOn(api, 'get').mockImplementation(calls.call)
  jest.spyOn(api, 'post').mockResolvedValue(undefined)
  const open = jest.fn()
  const { rerender } = renderHook((isInTabs: boolean) => useLandingWelcome(isInTabs, open), { initialProps: true })
  rerender(false)
  await calls.answer(0, { welcome: { activity, status: 'joined' } })
  expect(open).not.toHaveBeenCalled()

  // Each render gets its own `act`, so effects and pending promises settle before the next. The
  // second `true` would reveal a welcome that opens twice.
  for (const isInTabs of [true, false, true]) await act(async () => rerender(isInTabs))
  expect(open.mock.calls).toEqual([[`/activity/${ID}?welcome=joined`]])
})
