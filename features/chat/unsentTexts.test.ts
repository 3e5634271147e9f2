/*
 * Checks how texts that could not be sent are kept on the device, sent again later and reported to
 * their writer. Texts get into storage either directly, as if from an earlier run, or through an
 * outbox whose request the test service refuses, cuts or holds. `keepSending` or a flush then
 * tries them again, and the tests look at the requests, the toasts and what is left in storage.
 * Each test starts with wiped local data and a signed-in user, and a running sender is stopped
 * afterwards.
 */
import { waitFor } from '@testing-library/react-native'

import { wipeDevice } from '@/lib/account/deviceWipe'
import { delay } from '@/lib/async/waiting'
import { HOUR_MS, MINUTE_MS } from '@/lib/durations'
import type { ChatAddress } from '@/lib/records'
import { wipeLocalData } from '@/lib/storage/cache'
import { setAppState, setConnected } from '@/test/comings'
import { reconnectLive } from '@/test/liveSocket'
import { communityId, meetingId, threadId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { chatKeyOf, outboxAdd, readCopy } from './conversation/storage'
import { hasUnsent, keepSending, outboxOf } from './unsentTexts'

const service = useTestService()
/**
 * One address of each kind, since each is stored and posted under a different field.
 */
const CHATS: ChatAddress[] = [
  { activityId: meetingId('nastolki') },
  { communityId: communityId('beg') },
  { threadId: threadId('masha', 'olya') },
]
const STUCK = 'Я застряла, начинайте без меня'

/**
 * Does nothing until a test starts a sender. It isn't reset between tests, so a stop function may
 * be called again after a later test that starts none.
 */
let stop = () => {}

beforeEach(async () => {
  await wipeLocalData()
  await service.signInAs('masha')
})
afterEach(() => stop())

/** As an earlier run has left it. */
const leave = (match: ChatAddress, writtenAt = Date.now()) =>
  outboxAdd(chatKeyOf(match), {
    clientMessageId: `left in ${chatKeyOf(match)}`,
    text: STUCK,
    replyToId: null,
    createdAt: new Date(writtenAt).toISOString(),
  })

/**
 * Flattens each request into one object, so a test can match call and body together. It lists
 * every call, not only messages, so a length check also catches unexpected requests.
 */
const sent = () =>
  service.requests().map(({ method, path, body }) => ({ call: `${method} ${path}`, ...(body as object) }))

// The pauses give an unwanted fourth request time to show up. The second start finds the three
// texts already gone, so the count stays at 3.
test('what an earlier run has left in any chat is sent, and nothing else is asked for', async () => {
  for (const match of CHATS) await leave(match)
  stop = keepSending()
  await waitFor(() => expect(sent()).toHaveLength(3))
  expect(sent()).toMatchObject(CHATS.map(match => ({ call: 'POST /messages', ...match, text: STUCK })))
  await delay(50)
  stop()
  stop = keepSending()
  await delay(50)
  expect(sent()).toHaveLength(3)
})

// Each row is one event that must wake the sender. The last row waits for no real minute: it picks
// the recorded intervals of that length and calls their callbacks by hand.
test.each([
  ['the app', () => ['background', 'active'].forEach(state => setAppState(state as 'active'))],
  ['the network', () => [false, true].forEach(setConnected)],
  ['the live connection', reconnectLive],
  [
    'nothing but the next minute',
    () => jest.mocked(setInterval).mock.calls.forEach(([ring, ms]) => ms === MINUTE_MS && ring()),
  ],
])(
  'a text that failed after its chat was left goes out when %s comes, and its writer hears once of it',
  async (_, comes) => {
    // Must come before `keepSending`, or the interval it sets would not be recorded. The spy still
    // lets the real timer run.
    jest.spyOn(globalThis, 'setInterval')
    stop = keepSending()
    // Two refusals cover the send and the flush, so the text is still waiting when the event comes
    // and the third attempt succeeds. Both failures together give one toast.
    service.refuse('POST /messages', { status: 503, times: 2 })
    const outbox = outboxOf(CHATS[0]!)
    await outbox.send(STUCK, null)
    await outbox.flush()
    expect(toasts()).toEqual([`Сообщение пока не отправлено. «${STUCK}»`])
    comes()
    await waitFor(() => expect(outbox.temporaryMessages()).toEqual([]))
    expect(toasts()).toHaveLength(1)
  },
)

test('a writer hears once that texts have left hours later, and not of one that had arrived in time', async () => {
  const [arrived, late] = CHATS as [ChatAddress, ChatAddress, ChatAddress]
  service.refuse('POST /messages', { cut: 'answer', times: 1 })
  await outboxOf(arrived).send('Я на месте', null)
  expect(toasts()).toEqual(['Сообщение пока не отправлено. «Я на месте»'])

  // The argument is computed while the spy still passes through to the real clock, so time then
  // stands four hours ahead.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 4 * HOUR_MS)
  await leave(late, service.now() - 4 * HOUR_MS)
  // A second late text in the same chat: the final check expects one toast for both, quoting the
  // first.
  await outboxAdd(chatKeyOf(late), { clientMessageId: 'next', text: 'Ау', replyToId: null, createdAt: '2026-06-13' })
  // In the background nobody would read it.
  setAppState('background')
  stop = keepSending()
  await waitFor(async () => expect(await hasUnsent()).toBe(false))
  await delay(50)
  // Both late texts have left by now, yet the only toast is the one from the first send: the news
  // waits for the app to come back.
  expect(toasts()).toHaveLength(1)
  setAppState('active')
  await waitFor(() => expect(toasts().slice(1)).toEqual([`Сообщение ушло только сейчас. «${STUCK}»`]))
})

test('a writer hears of a refusal once they are back in the app: only the chat itself shows it later', async () => {
  await leave(CHATS[0]!)
  // A 403 is reported as final, with the service's own message added, while the 503 in the other
  // tests leaves the text waiting for another try.
  service.refuse('POST /messages', { status: 403, message: 'Чат закрыт' })
  setAppState('background')
  stop = keepSending()
  await waitFor(() => expect(sent()).toHaveLength(1))
  await delay(50)
  expect(toasts()).toEqual([])
  setAppState('active')
  await waitFor(() => expect(toasts()).toEqual([`Не отправилось «${STUCK}». Чат закрыт`]))
})

test('on a phone whose clock is hours slow, a text that leaves at once is not called late', async () => {
  // Set before `leave`, whose default time is read at the call. The text is thus stamped four
  // hours behind the service, and comparing that stamp with the service's clock would wrongly make
  // it late.
  jest.spyOn(Date, 'now').mockReturnValue(service.now() - 4 * HOUR_MS)
  await leave(CHATS[0]!)
  await outboxOf(CHATS[0]!).flush()
  expect(await hasUnsent()).toBe(false)
  expect(toasts()).toEqual([])
})

test('an answer that comes after the sign-out leaves nothing for the next user of the device', async () => {
  const match = CHATS[0]!
  // Holds the answer back until the returned function is called, so the wipe falls between request
  // and answer.
  const answer = service.hold('POST /messages')
  const sending = outboxOf(match).send(STUCK, null)
  await waitFor(() => expect(sent()).toHaveLength(1))
  await wipeDevice()
  answer()
  // Lets the send finish handling its answer first; reading storage earlier could miss a copy
  // written afterwards.
  await sending
  expect(await readCopy(chatKeyOf(match))).toBeNull()
})

// The sender is not stopped before the reconnect, so the wipe alone must keep the waiting text
// from going out. The one request counted is the refused first attempt.
test('after a sign-out nothing is sent', async () => {
  stop = keepSending()
  service.refuse('POST /messages', { status: 503, times: 1 })
  await outboxOf(CHATS[0]!).send(STUCK, null)
  await wipeDevice()
  reconnectLive()
  await delay(50)
  expect(sent()).toHaveLength(1)
})
