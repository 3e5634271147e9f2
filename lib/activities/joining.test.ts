/*
 * Exercises joining, confirming and leaving against the test service, as masha unless a test signs
 * in somebody else. Returned statuses are compared with the toasts: a plain seat is silent, while
 * waiting and failure are told. Where answers are cut, the status has to come from reading the
 * meeting again.
 */
import { waitFor } from '@testing-library/react-native'
import { Alert } from 'react-native'

import type { Activity } from '@/lib/records'
import { meetingId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { confirmAfterJoin, confirmOnJoin, joinActivity, type JoinAnswer, joinFollowUp, joinFromList } from './joining'
import { changeMembership } from './membership'

const service = useTestService()
const navigate = jest.fn()
const join = (id: string) => joinFromList({ id }, navigate)

beforeEach(async () => {
  navigate.mockClear()
  await service.signInAs('masha')
})

// An answer without a known status gives null here; `joinFromList` then takes the join as
// 'joined', because the request itself succeeded.
test.each<[JoinAnswer, string | null]>([
  [{ membership: { status: 'pending' } }, 'pending'],
  [{ membership: {} }, null],
  [undefined, null],
])('%j is followed up as %s', (answer, status) => {
  expect(joinFollowUp(answer)).toBe(status)
})

test('only a seat on the eve is confirmed at once', () => {
  expect(confirmOnJoin('eve', 'joined')).toBe(true)
  expect(confirmOnJoin('eve', 'waitlisted')).toBe(false)
  expect(confirmOnJoin('week', 'joined')).toBe(false)
})

test('tells who waits for a seat', async () => {
  expect(await join(meetingId('voleybol'))).toEqual({ status: 'joined' })
  expect(toasts()).toEqual([])
  // Lowering the capacity to 1 fills the meeting, so the next join lands in the queue.
  await service.act('katya', `PATCH /activities/${meetingId('imeniny')}`, { capacity: 1 })
  expect(await join(meetingId('imeniny'))).toEqual({ status: 'waitlisted' })
  expect(toasts()).toEqual(['Вы в листе ожидания. Пустим, как будет место.'])
  // Joining again still gives the status, but `quiet` holds back the toast: the count stays at the
  // one from before.
  expect(await joinActivity(meetingId('imeniny'), { quiet: true })).toBe('waitlisted')
  expect(toasts()).toHaveLength(1)
})

// With an empty message from the service, the second row falls back to the `TRY_AGAIN` text.
test.each([
  ['ACTIVITY_FULL', 'Мест больше нет', 'Мест больше нет'],
  ['ACTIVITY_FULL', '', 'Попробуйте ещё раз.'],
  ['ACTIVITY_CLOSED', 'Присоединиться уже нельзя', 'Присоединиться уже нельзя'],
])('a refusal %s «%s» reads «%s»', async (code, message, told) => {
  service.refuse('POST /activities/*/join', { status: 409, code, message })
  expect(await join(meetingId('voleybol'))).toBeNull()
  expect(toasts()).toEqual([`Не удалось присоединиться. ${told}`])
  // A clear refusal is final: neither a second join nor a reading of the meeting follows.
  expect(service.requests()).toHaveLength(1)
})

test('a seat is taken also where the service refuses a second join because of it', async () => {
  // The rules apply in turn. The first join takes the seat but loses its answer, the repeated one
  // meets ALREADY_JOINED, and the meeting's own record then settles that masha is in.
  service.refuse('POST /activities/*/join', { cut: 'answer', times: 1 })
  service.refuse('POST /activities/*/join', { status: 409, code: 'ALREADY_JOINED', message: 'Вы уже записаны' })
  expect(await join(meetingId('voleybol'))).toEqual({ status: 'joined' })
  expect(toasts()).toEqual([])
})

test('a past meeting that holds up the join can be looked back on at once', async () => {
  // Presses the last button, which is the one that agrees to look back.
  const alert = jest
    .spyOn(Alert, 'alert')
    .mockImplementation((_title, _message, buttons) => buttons?.at(-1)?.onPress?.())
  await service.signInAs('lev')
  expect(await join(meetingId('voleybol'))).toBeNull()
  expect(alert).toHaveBeenCalledWith(
    'Сначала разбор',
    expect.stringMatching(/^Встреча «.+» ещё не разобрана\. Это пара минут — и можно записываться дальше\.$/),
    [expect.objectContaining({ text: 'Позже' }), expect.objectContaining({ text: 'Разобрать' })],
    expect.anything(),
  )
  // `offerDebrief` doesn't wait for the dialog, so `joinFromList` can return null before the
  // navigation happens.
  await waitFor(() => expect(navigate).toHaveBeenCalledWith(`/debrief/${meetingId('seans')}`))
  expect(toasts()).toEqual([])
})

test.each([
  ['a seat', 'voleybol', 'joined'],
  ['a request', 'knigi', 'pending'],
  ['a place in the queue', 'ispanski', 'waitlisted'],
] as const)('%s is there although the answers were lost, and so is its end', async (_what, key, status) => {
  const id = meetingId(key)
  await service.signInAs('dima')
  // No `times` here, so repeating never brings an answer; only GET requests still get through to
  // tell how things stand.
  service.refuse('POST /activities/*/join', { cut: 'answer' })
  service.refuse('POST /activities/*/leave', { cut: 'answer' })
  expect(await join(id)).toEqual({ status })
  await changeMembership(id, 'leave')
  expect(toasts().join()).not.toContain('Не удалось')
})

test('a meeting that closes behind the guest has been left', async () => {
  const id = meetingId('voleybol')
  await join(id)
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${id}`)
  // Once masha has left, an invite-only meeting may no longer be open to her, so reading it can't
  // simply show her as gone. The test passes as long as `changeMembership` doesn't reject.
  await service.act(activity.host.id, `PATCH /activities/${id}`, { visibility: 'inviteOnly' })
  service.refuse('POST /activities/*/leave', { cut: 'answer' })
  await changeMembership(id, 'leave')
})

test('a confirmation that gets lost leaves the seat', async () => {
  await join(meetingId('voleybol'))
  // The failure is used up by the first confirmation, which isn't repeated within the call. The
  // second gets through, so just one toast is left.
  service.refuse('POST /activities/*/confirm', { status: 503, times: 1 })
  expect(await confirmAfterJoin(meetingId('voleybol'))).toBe(false)
  expect(await confirmAfterJoin(meetingId('voleybol'))).toBe(true)
  expect(toasts()).toEqual(['Ответ «приду» не дошёл. Место за вами — нажмите «Приду» на встрече.'])
})
