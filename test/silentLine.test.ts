/** On a line that takes calls and never answers, whoever has pressed something learns in time what has come of it. */
import { doRevert, offsetAll, settleWith } from '@/features/bills/balances/settling'
import { BLANK_FORM } from '@/features/create/form/activityForm'
import { locatePlace } from '@/features/create/publish/locatePlace'
import { postOnce } from '@/features/create/publish/postOnce'
import { withdraw } from '@/features/live-location/recording/visibility'
import { beginSharing } from '@/features/live-location/sharing/switching'
import { findNickname } from '@/lib/account/nicknameCheck'
import { patchProfile } from '@/lib/account/profile'
import { saveMarks } from '@/lib/activities/attendance'
import { checkIn } from '@/lib/activities/checkIn'
import { goWithFriend, inviteInChat } from '@/lib/activities/invitations'
import { joinFromList } from '@/lib/activities/joining'
import type { Balance, TransferRow } from '@/lib/bills/settlement'
import { setCommunityHelpers } from '@/lib/communities/api'
import { askToJoinCircle } from '@/lib/people/circle'
import type { ActivityWrite, Notification } from '@/lib/records'
import { runRowAction } from '@/shell/notifications/rowActions'
import type { RowAction } from '@/shell/notifications/rules'

import { activityOf, memberOf } from './activity'
import { fakeRequests } from './fakeRequests'

const MEETING = activityOf()
const ANNA = memberOf('anna')
const PARTY = { activityId: MEETING.id, me: 'me', bills: [] }
/**
 * The casts let these records carry just the fields named here.
 */
const DEBT = { userId: ANNA.id, currency: 'RUB', amount: 1 } as Balance
const TRANSFER = { ...DEBT, gross: 1, billIds: ['bill'] } as unknown as TransferRow

/**
 * The two steps run one after the other, so their waits add up and must fit together into the time
 * the test allows.
 */
const publishAt = async (place: string) => {
  await locatePlace({ ...BLANK_FORM, place }, true, { country: 'Россия', city: 'Мышкин', center: null })
  await postOnce()({} as ActivityWrite)
}
/**
 * The withdrawal isn't awaited, so it is still under way when sharing begins. Its failure is
 * swallowed because the outcome of beginSharing is what the test watches, and an unhandled
 * rejection would get in the way.
 */
const showMeAgain = () => {
  withdraw(MEETING.id).catch(() => {})
  return beginSharing({ id: MEETING.id, profile: 'meet' })
}
/**
 * The search for a free nickname must end before the profile can be patched. The ! is for the
 * types alone: a null would be passed on as it is.
 */
const goOnWithName = async () => patchProfile({ nickname: (await findNickname('Анна'))! })
const answerInInbox = (key: RowAction['key']) =>
  runRowAction({ data: { activityId: MEETING.id } } as Notification, { key } as RowAction)

// Each row holds a function and not a promise, so nothing is sent before the test has set up its
// clock and its silent line.
test.each<[string, () => Promise<unknown>]>([
  ['publishing at a typed address', () => publishAt('Тверская 7')],
  ['publishing without a place', () => publishAt('')],
  ['answering a reminder', () => answerInInbox('going')],
  ['sharing the results', () => answerInInbox('share')],
  ['joining', () => joinFromList(MEETING, () => {})],
  ['checking in', () => checkIn(MEETING.id, { method: 'manual' })],
  ['marking who came', () => saveMarks(MEETING.id, [ANNA], MEETING.host.id, { [ANNA.id]: true })],
  ['keeping a seat for a friend', () => goWithFriend(MEETING)],
  ['inviting in a chat', () => inviteInChat(MEETING, ANNA)],
  ['paying two people', () => settleWith(PARTY, [DEBT, DEBT])],
  ['offsetting with somebody', () => offsetAll(PARTY, [DEBT])],
  ['taking a payment back', () => doRevert(PARTY, 'unmark', TRANSFER)],
  ['naming a helper', () => setCommunityHelpers('community', [{ user: ANNA, role: 'admin' }])],
  ['asking somebody into the circle', () => askToJoinCircle(ANNA.id)],
  ['going on with a name', goOnWithName],
  ['showing oneself while a former try is taken back', showMeAgain],
])('%s', async (_name, press) => {
  // The clock is faked before the press, so that timeouts set by the action run on it.
  jest.useFakeTimers()
  // Thirty silences leave room for actions that send several requests or try again.
  fakeRequests().next(...Array<'silence'>(30).fill('silence'))
  const told = jest.fn()
  // Success and failure both count as being told; what fails the test is a promise that stays
  // open. It can't be awaited here, since it may settle only once the clock moves.
  void press().then(told, told)
  // The async form lets promise callbacks run between timers, so a timeout that is set after an
  // earlier one has expired is reached too. The 31 seconds bound the whole action, not each
  // request.
  await jest.advanceTimersByTimeAsync(31_000)
  // Real time returns before the check, so a failed case doesn't leave its fake clock to the next.
  jest.useRealTimers()
  expect(told).toHaveBeenCalled()
})
