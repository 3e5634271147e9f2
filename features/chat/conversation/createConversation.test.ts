/*
 * Drives a chat's conversation and its outbox against a simulated service and checks what ends up
 * on screen, in local storage and among the requests. Masha is the user of the device, while Katya
 * acts on the service directly, so the chat learns of her doings by loads and events alone. Each
 * test starts from a fresh store and a filled chat, opens a conversation through one shared
 * helper, and wraps the calls to hold back, lose or count their answers. Groups of tests cover the
 * history, the outbox and read receipts. The last group mixes all of it at random, then compares
 * the screen and the sent texts with the service's own history.
 */
import { waitFor } from '@testing-library/react-native'

import { wipeDevice } from '@/lib/account/deviceWipe'
import { delay } from '@/lib/async/waiting'
import { ApiError, badAnswer } from '@/lib/client/api'
import type { HistoryPage, Message } from '@/lib/records'
import { cacheGet, cacheSet, wipeLocalData } from '@/lib/storage/cache'
import { meetingId, threadId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { type ChatCalls, chatCalls, postReaction } from '@/lib/chats/api'
import { createConversation } from './createConversation'
import { createOutbox } from './createOutbox'
import { isTemporary } from './messageRules'
import { chatKeyOf, outboxList } from './storage'

const service = useTestService()

/**
 * The storage key, the history path and the real calls below all derive from this one chat, so a
 * test of another chat has to bring its own calls.
 */
const match = { threadId: threadId('masha', 'katya') }
const chatKey = chatKeyOf(match)
const HISTORY = `/threads/${match.threadId}/messages` as const
const real = chatCalls(match)

/**
 * Collects the close function of each conversation a test opens, so that none goes on working into
 * the next test.
 */
const closers: (() => void)[] = []

// The chat starts with messages 1 to 120. A page holds fifty, so the newest page is 71 to 120, the
// next one 21 to 70, and the last one 1 to 20; the expected numbers below follow from this.
beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  await wipeLocalData()
  await service.signInAs('masha')
  service.fillChat(match, 120)
})
// Taking the list out with splice leaves it empty for the next test. A conversation that a test
// closed by itself is closed here a second time, so closing twice must do no harm.
afterEach(() => closers.splice(0).forEach(close => close()))

const until = (check: () => unknown) => waitFor(check, { interval: 5 })

/** As after a restart of the app. */
async function open(calls: Partial<ChatCalls> = {}) {
  // The given calls win over the real ones. The outbox takes its chat from the merged options,
  // because a test may pass the calls of another chat altogether.
  const options = { ...real, ...calls }
  const outbox = createOutbox(options.match, options)
  const conversation = createConversation(options, outbox)
  const close = conversation.open()
  closers.push(close)
  // A stored copy is enough to end the loading state, so the first load may still be on its way
  // when this returns. Tests that depend on its answer load again or poll.
  await until(() => expect(conversation.read().state).not.toBe('loading'))
  const messages = () => conversation.read().messages
  // What a return to the app does: the history and the waiting texts go side by side, neither
  // waiting for the other.
  const resume = () => Promise.all([conversation.load(), outbox.flush()])
  return { ...conversation, resume, close, messages, seqs: () => messages().map(({ seq }) => seq) }
}

/**
 * Writes one after the other, so the numbers rise in order, and returns the last message. The loop
 * starts at 1 because the return line writes one itself.
 */
async function katyaWrites(count = 1): Promise<Message> {
  const write = () => service.act<{ message: Message }>('katya', 'POST /messages', { ...match, text: 'От Кати' })
  for (let written = 1; written < count; written += 1) await write()
  return (await write()).message
}

/**
 * Both ends are included: 71 to 120 gives fifty numbers.
 */
const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => from + index)

/** Lets the service answer the next call at once, and keeps that answer back until it is released. */
function holdable<Args extends unknown[], Answer>(call: (...args: Args) => Promise<Answer>) {
  let hold: ((answer: Promise<Answer>) => Promise<Answer>) | undefined
  return {
    call(...args: Args): Promise<Answer> {
      // The hold is taken off before the call is made, so it catches a single call and the next
      // one passes freely.
      const holding = hold
      hold = undefined
      return holding ? holding(call(...args)) : call(...args)
    },
    // Resolves with the release function once the held call has been answered. Keep the promise,
    // start the call, and await the promise after that; awaiting it first would wait forever. A
    // call that fails is not held: its error goes straight to the caller, and this promise stays
    // open.
    holdNext: () =>
      new Promise<() => void>(answered => {
        hold = coming => coming.then(answer => new Promise(resolve => answered(() => resolve(answer))))
      }),
  }
}

const receipts = () => service.requests().filter(({ path }) => path.endsWith('/receipts'))

describe('history', () => {
  test('a full load after older pages leaves no hole, and drops what was deleted', async () => {
    const chat = await open()
    await chat.loadOlder()
    // At the bottom a full load would cut the list back to the newest page, and there would be no
    // older messages between which a hole could show.
    chat.setAtBottom(false)
    const deleted = await katyaWrites()
    await chat.load()
    await katyaWrites(5)
    await service.act('katya', `DELETE ${HISTORY}/${deleted.id}`)
    await chat.load()
    await chat.loadOlder()
    // Message 121 was loaded and then deleted, so its absence is the one gap allowed. The five
    // written after it are 122 to 126, and the last older page adds 1 to 20.
    expect(chat.seqs()).toEqual([...range(1, 120), ...range(122, 126)])
  })

  test.each([1, 60])(
    'after %i new messages the way up waits for no older page that joins nothing any more',
    async count => {
      const loads = holdable(real.loadMessages)
      const chat = await open({ loadMessages: loads.call })
      const held = loads.holdNext()
      // Asks for 21 to 70, to go above 71 to 120. After one new message the newest page is 72 to
      // 121, after sixty it is 131 to 180, and in neither case does the held page join it any
      // more.
      const older = chat.loadOlder()
      const release = await held
      await katyaWrites(count)
      await chat.load()
      void chat.loadOlder()
      // The second request must get its own page while the first still hangs: with one new message
      // 22 to 71, which makes 22 to 121. The late release must then change nothing.
      await until(() => expect(chat.seqs()).toEqual(range(21 + count, 120 + count)))
      release()
      await older
      expect(chat.seqs()).toEqual(range(21 + count, 120 + count))
    },
  )

  test('a slow load keeps what came meanwhile, and yields to a later load', async () => {
    const loads = holdable(real.loadMessages)
    const chat = await open({ loadMessages: loads.call })
    const slowLoad = async () => {
      const held = loads.holdNext()
      const loading = chat.load()
      const release = await held
      // Returns a function and not the load itself, since an async function would wait for a
      // returned promise before anything could be released. Calling it lets the answer go and then
      // waits until the load is done.
      return () => (release(), loading)
    }

    // This answer was taken before the text was sent and does not contain it, so a plain
    // replacement of the list would make the text vanish.
    const finishFirst = await slowLoad()
    await chat.send('Успела раньше')
    await finishFirst()
    expect(chat.messages().at(-1)?.text).toBe('Успела раньше')

    const finishSecond = await slowLoad()
    // Edits past the conversation, so the new wording can reach the screen by a load alone. The
    // held answer still has the old wording and must not win over the later load.
    await real.editMessage(chat.messages().at(-1)!.id, 'Исправила')
    await chat.load()
    await finishSecond()
    expect(chat.messages().at(-1)?.text).toBe('Исправила')
  })

  test('when two loads cross, a new message stays', async () => {
    const loads = holdable(real.loadMessages)
    const chat = await open({ loadMessages: loads.call })
    // Keeps the first request from arriving until Katya has written, while the second is answered
    // before. So the load that began first knows more than the one that ends last.
    const letFirstArrive = service.hold(`GET ${HISTORY}`, { times: 1 })
    const first = chat.load()
    const held = loads.holdNext()
    const second = chat.load()
    const release = await held
    await katyaWrites()
    letFirstArrive()
    await first
    release()
    await second
    // The first answer brings 121, the second ends at 120. Keeping both gives 71 to 121, one more
    // than a page.
    expect(chat.seqs()).toEqual(range(71, 121))
  })

  test('a slow tail does not bring back what a later load found deleted', async () => {
    const loads = holdable(real.loadMessages)
    const chat = await open({ loadMessages: loads.call })
    const regretted = await katyaWrites()
    const held = loads.holdNext()
    chat.hear('message.created', match)
    const release = await held
    await service.act('katya', `DELETE ${HISTORY}/${regretted.id}`)
    await chat.load()
    release()
    // Gives the released answer its turn. The expected list already stands before it, so polling
    // would succeed at once and prove nothing.
    await delay(0)
    expect(chat.seqs()).toEqual(range(71, 120))
  })

  test('asks again for a new message after a failure, not after a refusal', async () => {
    const chat = await open()
    await chat.load()
    chat.setWatched(true)
    await katyaWrites()
    const loads = () => service.requests().filter(({ path }) => path.startsWith(HISTORY)).length
    const before = loads()
    service.refuse(`GET ${HISTORY}`, { status: 403, times: 1 })
    chat.hear('message.created', match)
    await until(() => expect(loads()).toBe(before + 1))
    // A round trip to the service gives the chat time to take in the refusal before its state is
    // checked.
    await service.act('katya', 'GET /auth/me')
    expect(chat.read().isBehind).toBe(false)

    // The first failure meets the load that the event starts, the second the load after it. The
    // chat must stay behind through both, and the third load clears the mark and brings 121.
    service.refuse(`GET ${HISTORY}`, { status: 503, times: 2 })
    chat.hear('message.created', match)
    await until(() => expect(chat.read().isBehind).toBe(true))
    await chat.load()
    expect(chat.read().isBehind).toBe(true)
    await chat.load()
    expect([chat.read().isBehind, chat.seqs().at(-1)]).toEqual([false, 121])
  })

  test('what was deleted while the chat was closed is gone once it has loaded', async () => {
    const { id } = await katyaWrites()
    const first = await open()
    first.close()
    await service.act('katya', `DELETE ${HISTORY}/${id}`)
    const chat = await open()
    // The stored copy still holds 121 and may show first. The load then replaces it, and the page
    // fills up from below to fifty again.
    await until(() => expect(chat.seqs()).toEqual(range(71, 120)))
  })

  test('an older page that was asked for in vain comes with the next load', async () => {
    const loads = holdable(real.loadMessages)
    // With a stored copy the chat opens although its first load is held back, so the wish for
    // older messages comes while nothing but the copy is there.
    await cacheSet(chatKey, (await real.loadMessages()).messages)
    const held = loads.holdNext()
    const chat = await open({ loadMessages: loads.call })
    const release = await held
    // Ends without a page. The wish is remembered, and the released load brings 21 to 70 along
    // with the newest page.
    await chat.loadOlder()
    release()
    await until(() => expect(chat.seqs()).toEqual(range(21, 120)))
    chat.setAtBottom(false)

    service.refuse(`GET ${HISTORY}`, { status: 503, times: 1 })
    await chat.loadOlder()
    await chat.load()
    await until(() => expect(chat.seqs()).toEqual(range(1, 120)))
  })

  test('an own text hides nothing that others wrote just before it, and where there is nothing asks once', async () => {
    const loadMessages = jest.fn(real.loadMessages)
    const chat = await open({ loadMessages })
    await katyaWrites(2)
    await chat.send('А вот и я')
    // Katya's 121 and 122 came without an event. The own text returns as 123, and the jump from
    // 120 shows the chat that something lies between.
    await until(() => expect(chat.seqs()).toEqual(range(71, 123)))

    // Message 124 is written and deleted at once, so the next own text gets 125 and the gap before
    // it can never be filled.
    await service.act('katya', `DELETE ${HISTORY}/${(await katyaWrites()).id}`)
    loadMessages.mockClear()
    await chat.send('Тишина')
    await chat.reconnect(false)
    await chat.reconnect(false)
    // The second argument is the number after which messages are asked for. It has to move on to
    // 125 in the end; otherwise the empty place at 124 would be asked for over and over.
    expect(loadMessages.mock.calls).toEqual([123, 123, 125].map(seq => [undefined, seq]))
    expect(chat.seqs()).toEqual([...range(71, 123), 125])
  })

  test('the first own text brings what somebody wrote just before it', async () => {
    const empty = { activityId: meetingId('kino') }
    const chat = await open(chatCalls(empty))
    await service.act('katya', 'POST /messages', { ...empty, text: 'Кто за попкорном?' })
    await chat.send('Я')
    // Nothing was on screen to measure a jump against: the own text coming back as number 2 must
    // be enough to show that a first message exists.
    await until(() => expect(chat.seqs()).toEqual([1, 2]))
  })

  test('hears events of its own chat and those that name none', async () => {
    const loadMessages = jest.fn(real.loadMessages)
    const chat = await open({ loadMessages })
    loadMessages.mockClear()
    // The same id under another kind of chat is not this chat, so this event must start no load.
    chat.hear('message.created', { activityId: match.threadId })
    chat.hear('notification.created')
    chat.hear('message.created', match)
    chat.hear('message.reacted')
    // A new message asks for what follows 120, an event that names no chat for the whole newest
    // page. The check follows without waiting, so the chat must make its calls at once on hearing.
    expect(loadMessages.mock.calls).toEqual([[undefined, 120], []])
  })

  test('own changes reach messages of older pages, and nobody goes up to what others have deleted', async () => {
    const chat = await open()
    await chat.loadOlder()
    chat.setAtBottom(false)
    const [edited, removed] = chat.messages().filter(({ mine }) => mine)
    await chat.edit(edited!, 'Иначе')
    await chat.removeAll([removed!.id])
    await chat.load()
    // The edited message lies above the newest page, so the change must come from the edit itself
    // and not from reloading that page.
    expect(chat.messages().find(({ id }) => id === edited!.id)?.text).toBe('Иначе')
    expect(chat.seqs()).not.toContain(removed!.seq)

    const regretted = chat.messages().find(({ mine }) => !mine)!
    await service.act('katya', `DELETE ${HISTORY}/${regretted.id}`)
    // Back at the bottom, the next load drops the older pages. Going up again must fetch them
    // anew, or the deleted message would return from what was kept.
    chat.setAtBottom(true)
    chat.hear('message.deleted', match)
    await until(() => expect(chat.seqs()).toEqual(range(71, 120)))
    await chat.loadOlder()
    expect(chat.seqs()).toContain(edited!.seq)
    expect(chat.seqs()).not.toContain(regretted.seq)
  })

  test.each([
    ['at the bottom the newest page alone', true, range(71, 120)],
    ['further up all that was read', false, range(21, 120)],
  ])(
    'when the app is back, holds %s, and then asks only for what came before its line was',
    async (_, isAtBottom, seqs) => {
      const loadMessages = jest.fn(real.loadMessages)
      const chat = await open({ loadMessages })
      await chat.loadOlder()
      chat.setAtBottom(isAtBottom)
      loadMessages.mockClear()
      await chat.resume()
      await chat.reconnect(false)
      // Coming back loads the newest page whole, without arguments. The reconnection right after
      // it asks for what follows 120 and does not load that page twice.
      expect(loadMessages.mock.calls).toEqual([[], [undefined, 120]])
      expect(chat.seqs()).toEqual(seqs)
      await chat.loadOlder()
      expect(chat.seqs()).toEqual(range(isAtBottom ? 21 : 1, 120))
    },
  )

  test('what is selected further up stays while the user is at the bottom', async () => {
    const chat = await open()
    await chat.loadOlder()
    // The user still counts as being at the bottom, where a load would cut the list to 71 to 120.
    // The selection alone keeps the older page.
    chat.setSelecting(true)
    await chat.load()
    expect(chat.seqs()).toEqual(range(21, 120))
  })

  test('whoever reads further up keeps their place when more has come than a page holds', async () => {
    const chat = await open()
    await chat.loadOlder()
    chat.setAtBottom(false)
    await katyaWrites(60)
    await chat.resume()
    // The newest page is 131 to 180 and does not reach down to 120. The chat has to fetch 121 to
    // 130 as well, or it would lose either the place or those ten messages.
    expect(chat.seqs()).toEqual(range(21, 180))
  })

  test('a change shows although its answer was lost', async () => {
    const unanswered =
      <Args extends unknown[]>(call: (...args: Args) => Promise<unknown>) =>
      async (...args: Args) => {
        // The service carries the change out, and the failure is thrown afterwards, so the chat
        // gets an error for something that has happened.
        await call(...args)
        // The socket may be quicker than the failure.
        await chat.load()
        throw badAnswer()
      }
    const [editMessage, deleteMessage] = [unanswered(real.editMessage), unanswered(real.deleteMessage)]
    const chat = await open({ editMessage, deleteMessage })
    const [edited, removed, reacted] = chat.messages().filter(({ mine }) => mine)
    // Neither this nor the removal below has a catch: once a load has shown the change, the lost
    // answer must not surface as a failure.
    await chat.edit(edited!, 'Иначе')
    await chat.remove(removed!.id)
    await chat
      .showAnswer(
        reacted!.id,
        unanswered(() => postReaction(match, reacted!.id, '🔥')),
      )
      .catch(() => {})
    const shown = (message?: Message) => chat.messages().find(({ id }) => id === message!.id)
    expect(shown(edited)?.text).toBe('Иначе')
    expect(shown(removed)).toBeUndefined()
    expect(shown(reacted)?.reactions).toMatchObject([{ emoji: '🔥', mine: true }])
  })

  test('the first message of all is known to be gone although the answer to its deletion was lost', async () => {
    const calls = chatCalls({ threadId: threadId('masha', 'olya') })
    const deleteMessage = (id: string) => calls.deleteMessage(id).then(() => Promise.reject(badAnswer()))
    const chat = await open({ ...calls, deleteMessage })
    for (const text of ['Раз', 'Два']) await chat.send(text)
    await chat.remove(chat.messages()[0]!.id)
    expect(chat.messages().map(({ text }) => text)).toEqual(['Два'])
  })

  test('an edit that fails leaves no «изменено» on a message of whose edits the service tells nothing', async () => {
    const loadMessages = jest.fn(async () => {
      const { messages, ...page } = await real.loadMessages()
      return { ...page, messages: messages.map(({ editedAt: _editedAt, ...message }) => message as Message) }
    })
    const chat = await open({ loadMessages, editMessage: () => Promise.reject(badAnswer()) })
    // From here on each load fails too, so the chat has no means of finding out whether the edit
    // went through, and it must report the failure.
    loadMessages.mockRejectedValue(badAnswer())
    const message = chat.messages().find(({ mine }) => mine)!
    await expect(chat.edit(message, 'Иначе')).rejects.toThrow()
    // The comparison tells null from a missing field: the message comes back with an explicit
    // null, not with the time of the failed edit.
    expect(chat.messages().find(({ id }) => id === message.id)).toEqual({ ...message, editedAt: null })
  })

  test('a deletion that fails after the user has gone down again says so, and hides nothing', async () => {
    const chat = await open({ deleteMessage: () => Promise.reject(badAnswer()) })
    await chat.loadOlder()
    const { id, seq } = chat.messages().find(({ mine }) => mine)!
    // The user counts as being at the bottom, so a load may drop the older page this message lies
    // on. Its absence from the newest page must not pass for proof of the deletion.
    await expect(chat.remove(id)).rejects.toThrow()
    await chat.loadOlder()
    expect(chat.seqs()).toContain(seq)
  })

  test('a reaction whose answer comes late does not take back what others gave meanwhile', async () => {
    const chat = await open()
    const { id } = chat.messages().at(-1)!
    const reactions = holdable(postReaction)
    const held = reactions.holdNext()
    // The held answer was made when there was one reaction. Katya's makes two, the load shows two,
    // and the late answer must not set the count back to one.
    const shown = chat.showAnswer(id, async () => ({ reactions: await reactions.call(match, id, '🔥') }))
    const release = await held
    await service.act('katya', `POST /messages/${id}/reactions`, { ...match, emoji: '🔥' })
    await chat.load()
    release()
    await shown
    expect(chat.messages().at(-1)?.reactions).toMatchObject([{ emoji: '🔥', count: 2 }])
  })

  test('stores the newest page alone, and shows it when the service is out of reach', async () => {
    const chat = await open()
    await chat.loadOlder()
    await chat.load()
    service.refuse(`GET ${HISTORY}`, { status: 403 })
    const reopened = await open()
    await until(() => expect(reopened.seqs()).toEqual(range(71, 120)))
    expect(reopened.read().state).toBe('ready')
  })

  test('what was deleted stays away when the chat opens again out of reach', async () => {
    const chat = await open()
    const [alone, ...together] = chat.messages().filter(({ mine }) => mine)
    // Deletions still pass, but no load does, so the stored copy has to be changed by the
    // deletions themselves.
    service.refuse(`GET ${HISTORY}`, { status: 503 })
    await chat.remove(alone!.id)
    await chat.removeAll(together.map(({ id }) => id))
    chat.close()
    const reopened = await open()
    // An empty screen would satisfy the next check as well, so wait for the stored messages first.
    await until(() => expect(reopened.messages()).not.toEqual([]))
    expect(reopened.messages().filter(({ mine }) => mine)).toEqual([])
  })

  // Null means that nothing was ever stored, while an empty list is a known empty chat that may be
  // shown. A 404 overrides the copy and denies the chat.
  test.each([
    [null, 503, 'failed'],
    [[], 503, 'ready'],
    [[], 404, 'denied'],
  ])('with the copy %j a load refused with %i reads as %s', async (copy, status, state) => {
    await cacheSet(chatKey, copy)
    service.refuse(`GET ${HISTORY}`, { status })
    const chat = await open()
    await chat.load()
    await until(() => expect(chat.read().state).toBe(state))
  })
})

describe('the outbox', () => {
  // Lists the last messages as text and status, so that order and fate are checked in one
  // comparison.
  const tail = (chat: { messages: () => Message[] }, count: number) =>
    chat
      .messages()
      .slice(-count)
      .map(({ text, status }) => `${text}: ${status}`)

  test('holds a text before its call, and a restart sends it once', async () => {
    const sends = holdable(real.sendMessage)
    const chat = await open({ sendMessage: sends.call })
    const held = sends.holdNext()
    void chat.send('Не потеряйся')
    // By now the service has the text, but the chat does not know it. The restart sends it again
    // from the outbox, and it must still appear once, as 121.
    await held
    expect(tail(chat, 1)).toEqual(['Не потеряйся: sending'])
    expect(await outboxList(chatKey)).toHaveLength(1)
    chat.close()

    const restarted = await open()
    await until(() => expect(restarted.seqs().slice(-2)).toEqual([120, 121]))
    expect(await outboxList(chatKey)).toEqual([])
  })

  // After 400 and 500 the round goes on to the next text; 429 and 503 end it, and both stay. Texts
  // that failed stand below delivered ones, which is why the order turns in two of the cases.
  test.each([
    [400, ['Вторая: delivered', 'Первая: failed']],
    [429, ['Первая: failed', 'Вторая: failed']],
    [500, ['Вторая: delivered', 'Первая: failed']],
    [503, ['Первая: failed', 'Вторая: failed']],
  ])('a return that meets %i leaves %j', async (status, left) => {
    const chat = await open()
    service.refuse('POST /messages', { status: 503, times: 2 })
    await chat.send('Первая')
    await chat.send('Вторая')
    service.refuse('POST /messages', { status, times: 1 })
    await chat.resume()
    expect(tail(chat, 2)).toEqual(left)
  })

  test('what the service has refused goes out by its own press alone, and each refusal says why', async () => {
    const refuse = () => service.refuse('POST /messages', { status: 403, message: 'Нельзя написать', times: 1 })
    refuse()
    const chat = await open()
    await chat.send('Ответь немедленно')
    chat.close()

    const reopened = await open()
    await until(() => expect(tail(reopened, 1)).toEqual(['Ответь немедленно: failed']))
    // A return must pass the refused text over. If it tried, the text would be delivered here,
    // since no refusal is set at this moment.
    await reopened.resume()
    const press = () => reopened.resend(reopened.messages().at(-1)!)
    refuse()
    await press()
    expect(tail(reopened, 1)).toEqual(['Ответь немедленно: failed'])
    // One notice for the first refusal and one for the refused press; opening again and coming
    // back add none.
    expect(toasts()).toEqual(Array(2).fill('Не отправилось «Ответь немедленно». Нельзя написать'))
    await press()
    expect(tail(reopened, 1)).toEqual(['Ответь немедленно: delivered'])
  })

  test('a new text goes out after those that wait before it', async () => {
    const chat = await open()
    service.refuse('POST /messages', { status: 503, times: 1 })
    await chat.send('Не приду')
    await chat.send('Отбой, приду!')
    expect(tail(chat, 2)).toEqual(['Не приду: delivered', 'Отбой, приду!: delivered'])
  })

  test('a text pressed while an earlier try still hangs on the dead line goes out after it', async () => {
    const chat = await open()
    service.refuse('POST /messages', { status: 503, times: 1 })
    await chat.send('Не приду')
    // The return's try of the first text hangs here and then fails with 503. The second text is
    // pressed meanwhile and must neither overtake the first nor be left behind with it.
    const timeOut = service.hold('POST /messages', { status: 503, times: 1 })
    const resuming = chat.resume()
    const sending = chat.send('Отбой, приду!')
    timeOut()
    await Promise.all([resuming, sending])
    await until(() => expect(tail(chat, 2)).toEqual(['Не приду: delivered', 'Отбой, приду!: delivered']))
  })

  test('one press sends all that waits, in order, except what was refused and is not meant', async () => {
    const chat = await open()
    service.refuse('POST /messages', { status: 403, times: 1 })
    await chat.send('Отказано')
    service.refuse('POST /messages', { status: 503 })
    for (const text of ['Уже еду', 'Начали?', 'Ау']) await chat.send(text)
    service.calm()
    const release = service.hold('POST /messages')
    const pressing = chat.resend(chat.messages().find(({ text }) => text === 'Начали?')!)
    // Checked right after the press, without waiting: one press on the middle text marks all three
    // that wait, while the refused one keeps its state.
    expect(tail(chat, 4)).toEqual(['Отказано: failed', 'Уже еду: sending', 'Начали?: sending', 'Ау: sending'])
    release()
    await pressing
    expect(tail(chat, 4)).toEqual(['Уже еду: delivered', 'Начали?: delivered', 'Ау: delivered', 'Отказано: failed'])
  })

  test('a reply to an unsent text quotes what has become of it, or nothing', async () => {
    const sendMessage = jest.fn(real.sendMessage)
    const chat = await open({ sendMessage })
    service.refuse('POST /messages', { status: 503, times: 1 })
    await chat.send('Застряла')
    // The message as it was before it was sent. Both replies below get this same object, although
    // the text has become a real message by the second.
    const unsent = chat.messages().at(-1)!
    await chat.send('Ответ', unsent)
    // When the reply was pressed there was nothing on the service to quote, so it goes out without
    // a quote. The second reply has to find the delivered message behind the old object.
    expect(sendMessage.mock.lastCall?.[2]).toBeNull()
    await chat.resume()
    await chat.send('Ещё ответ', unsent)
    expect(chat.messages().at(-1)?.replyTo?.text).toBe('Застряла')
  })

  test('an answer without a message counts as sent only if the chat holds the text', async () => {
    // The first answer comes without anything being sent, the second after a real sending. Both
    // look alike to the outbox, so only a look into the chat tells them apart.
    const answers = [
      async () => undefined,
      async (...args: Parameters<typeof real.sendMessage>) => void (await real.sendMessage(...args)),
    ]
    const chat = await open({ sendMessage: (...args) => answers.shift()!(...args) })
    await chat.send('Через чужой Wi-Fi')
    expect(tail(chat, 1)).toEqual(['Через чужой Wi-Fi: failed'])
    await chat.resume()
    expect(tail(chat, 1)).toEqual(['Через чужой Wi-Fi: delivered'])
  })

  test('a text written over the error of a failed load is seen', async () => {
    service.refuse(`GET ${HISTORY}`, { status: 503 })
    service.refuse('POST /messages', { status: 503 })
    const chat = await open()
    expect(chat.read().state).toBe('failed')
    await chat.send('Есть кто?')
    expect([chat.read().state, ...tail(chat, 1)]).toEqual(['ready', 'Есть кто?: failed'])
  })

  test('a sent text is still there when the chat opens again out of reach', async () => {
    const chat = await open()
    // What others wrote just before it stays out of reach.
    await katyaWrites()
    service.refuse(`GET ${HISTORY}`, { status: 503 })
    // The text gets 122 while 121 cannot be loaded. It has to be stored despite the gap before it,
    // or it would be missing on the next opening.
    await chat.send('Спускаюсь в метро')
    chat.close()
    const reopened = await open()
    await until(() => expect(tail(reopened, 1)).toEqual(['Спускаюсь в метро: delivered']))
  })

  test('so is one that arrived after the chat was closed', async () => {
    const chat = await open()
    const arrive = service.hold('POST /messages')
    const sending = chat.send('Спускаюсь в метро')
    // The conversation is closed before the answer arrives, yet the delivered text must still
    // enter the stored copy, since the reopened chat can load nothing.
    chat.close()
    arrive()
    await sending
    service.refuse(`GET ${HISTORY}`, { status: 503 })
    const reopened = await open()
    await until(() => expect(tail(reopened, 1)).toEqual(['Спускаюсь в метро: delivered']))
  })

  test('stores and sends nothing once the device is wiped', async () => {
    const sendMessage = jest.fn(() => Promise.reject(new Error('no session')))
    const chat = await open({ sendMessage })
    const sending = chat.send('Последнее слово')
    // The send was not awaited, so the wipe overtakes it before its call is made. Whatever is
    // still running must notice this and write nothing back.
    await wipeDevice()
    await Promise.all([sending, chat.load()])
    await chat.send('И ещё одно')
    expect(sendMessage).not.toHaveBeenCalled()
    expect([await cacheGet(chatKey), await cacheGet(`outbox:${chatKey}`)]).toEqual([null, null])
  })
})

describe('reading', () => {
  test('a receipt waits until the user looks, and goes out once', async () => {
    const chat = await open()
    await chat.load()
    expect(receipts()).toEqual([])
    chat.setWatched(true)
    await chat.load()
    await chat.load()
    // Three loads run and two of them while the user looks, yet the service gets a single receipt
    // up to 120.
    const receipt = { ...match, status: 'read', upToSeq: 120 }
    await until(() => expect(receipts().map(({ body }) => body)).toEqual([receipt]))
  })

  test('away from the bottom new messages are counted, unsent texts are not, and none is read', async () => {
    const chat = await open()
    chat.setWatched(true)
    service.refuse('POST /messages', { status: 503, times: 1 })
    await chat.send('Застряла')
    chat.setAtBottom(false)
    for (const unseen of [1, 2]) {
      await katyaWrites()
      chat.hear('message.created', match)
      // The unsent text must not raise the count, and neither the reload nor looking away and back
      // may reset it.
      await until(() => expect(chat.read().unseen).toBe(unseen))
      // Somebody reacts to it, and the newest page comes anew.
      await chat.load()
      // The user looks at somebody's profile and comes back.
      for (const isWatched of [false, true]) chat.setWatched(isWatched)
    }
    chat.setAtBottom(true)
    // The first receipt dates from before going up. Messages 121 and 122 are covered by one more,
    // sent on return to the bottom.
    await until(() => expect(receipts().map(({ body }) => body)).toMatchObject([{ upToSeq: 120 }, { upToSeq: 122 }]))
  })

  test('what was seen before going up counts as read, also after its receipt has failed', async () => {
    const chat = await open()
    await chat.load()
    service.refuse('POST /messages/*/receipts', { status: 503, times: 1 })
    chat.setWatched(true)
    chat.setAtBottom(false)
    await until(() => expect(chat.read().isBehind).toBe(true))
    await katyaWrites()
    await chat.load()
    // The failed receipt is repeated with the same number. Message 121 arrived while the user was
    // further up, so it must not count as read.
    await until(() => expect(receipts().map(({ body }) => body)).toMatchObject([{ upToSeq: 120 }, { upToSeq: 120 }]))
  })
})

describe('under random trouble', () => {
  // A repeatable source of numbers between 0 and 1, both excluded, so a failing run can be
  // replayed by its seed. The parameter itself carries the state; a start value of zero would
  // yield zeros without end.
  const seeded = (seed: number) => () => (seed = (seed * 48_271) % 2_147_483_647) / 2_147_483_647

  // Follows the pages upwards and puts the older ones in front, so the result runs from the first
  // message to the last. It bypasses the troubled line and serves as the truth to compare with.
  async function wholeHistory(who = 'masha', before?: string): Promise<Message[]> {
    const page = await service.act<HistoryPage>(who, `GET ${HISTORY}${before ? `?before=${before}` : ''}`)
    return page.nextBefore ? [...(await wholeHistory(who, page.nextBefore)), ...page.messages] : page.messages
  }

  test.each(range(1, 12))(
    'no text is lost, doubled or out of turn, and the screen ends up right (seed %i)',
    async seed => {
      // Small seeds alone would all begin near zero: 12 times 48271 over the divisor is about
      // 0.0003. The factor spreads the beginnings.
      const random = seeded(seed * 7_919_777)
      const oneOf = <T>(list: T[]): T => list[Math.floor(random() * list.length)]!
      const socket = await service.listen('masha')
      const underWay = new Set<Promise<unknown>>()
      /** Requests and answers that hang somewhere on the line. */
      const held: (() => void)[] = []
      let hangs = 0.4
      let losses = 0.15
      let isSocketUp = true

      // One way along the line: it may first hang until a step releases it, and may then be lost.
      const line = async () => {
        if (random() < hangs) await new Promise<void>(release => held.push(release))
        if (random() < losses) throw new ApiError({ status: oneOf([0, 503]), code: 'TROUBLE', message: '' })
      }
      const troubled =
        <Args extends unknown[], Answer>(call: (...args: Args) => Promise<Answer>) =>
        async (...args: Args) => {
          // Trouble here means that the request never reached the service. Trouble after the
          // answer means that the service did the work and the app does not know.
          await line()
          const answering = call(...args)
          // Counts calls the service is working on, not those that hang on the line; waiting for
          // those would never end, since they are released by a later step.
          underWay.add(answering)
          const answer = await answering.finally(() => underWay.delete(answering))
          await line()
          return answer
        }
      /** Until only what is held is left: the service's own pace then decides nothing. */
      const settle = async () => {
        // An answer can start further calls, so after a short pause the set is looked at again
        // until it stays empty.
        do await Promise.allSettled(underWay).then(() => delay(0))
        while (underWay.size > 0)
      }

      // Builds a new outbox and conversation over the same storage, as a restart does. Calls of
      // the previous ones stay on hold and may still come through later.
      const start = () => {
        const options = {
          match,
          loadMessages: troubled(real.loadMessages),
          sendMessage: troubled(real.sendMessage),
          editMessage: troubled(real.editMessage),
          deleteMessage: troubled(real.deleteMessage),
        }
        const outbox = createOutbox(match, options)
        const conversation = createConversation(options, outbox)
        closers.push(conversation.open())
        conversation.setWatched(true)
        return { ...conversation, resume: () => Promise.all([conversation.load(), outbox.flush()]) }
      }
      let chat = start()
      const written: string[] = []

      const write = () => {
        // Texts refused here would never be sent, so they are not noted either; the list has to
        // match the service's history exactly at the end.
        if (chat.read().isSending) return
        written.push(`Текст ${written.length}`)
        void chat.send(written.at(-1)!)
      }
      const change = () => {
        // Touches only messages the chat was filled with. If the written texts could be edited or
        // removed, the final count of them would prove nothing.
        const own = chat.read().messages.filter(({ mine, text }) => mine && text?.startsWith('Сообщение'))
        if (chat.read().isSending || own.length === 0) return
        const message = oneOf(own)
        const react = async () => ({ reactions: await troubled(postReaction)(match, message.id, '🔥') })
        const changes = [
          () => chat.edit(message, 'Сообщение с правкой'),
          () => chat.remove(message.id),
          () => chat.showAnswer(message.id, react),
        ]
        oneOf(changes)().catch(() => {})
      }
      const katyaChanges = async () => {
        const { id } = oneOf((await wholeHistory('katya')).filter(({ mine }) => mine))
        if (random() < 0.5) await service.act('katya', `DELETE ${HISTORY}/${id}`)
        else await service.act('katya', `PATCH ${HISTORY}/${id}`, { text: 'Поправка' })
      }
      // With nothing on hold the index finds no entry, and the step does nothing.
      const releaseOne = () => held.splice(Math.floor(random() * held.length), 1)[0]?.()
      const toggleSocket = () => {
        // Events that come while the socket is down are thrown away, so the reconnection has to
        // make up for them.
        isSocketUp = !isSocketUp
        if (isSocketUp) void chat.reconnect(true)
      }
      const restart = () => {
        closers.pop()?.()
        chat = start()
      }
      // Repeated entries set the odds: of seventeen steps five release something and three write.
      // Fifty-five messages at once are more than a page, so the newest page may no longer join
      // what is shown.
      const steps = [
        ...[write, write, write, releaseOne, releaseOne, releaseOne, releaseOne, releaseOne, toggleSocket],
        change,
        katyaChanges,
        () => katyaWrites(),
        () => katyaWrites(random() < 0.2 ? 55 : 3),
        () => void chat.loadOlder(),
        () => chat.setAtBottom(random() < 0.5),
        () => void chat.resume(),
        () => random() < 0.3 && restart(),
      ]

      const hearEvents = async () => {
        const events = await socket.heard()
        // Of a burst the last few messages stand for all.
        const heard = events.filter(({ type }, index) => type !== 'message.created' || index >= events.length - 3)
        if (isSocketUp) for (const event of heard) chat.hear(event.type, 'payload' in event ? event.payload : undefined)
      }

      for (let step = 0; step < 80; step += 1) {
        await steps[Math.floor(random() * steps.length)]!()
        await settle()
        await hearEvents()
        await settle()

        // Checked after each step, unsent texts included: a text may not stand there both as
        // waiting and as delivered.
        const texts = chat.read().messages.flatMap(({ text }) => (text?.startsWith('Текст') ? text : []))
        expect(texts).toEqual([...new Set(texts)])
      }

      // While much is happening the line breaks down, and once it is well again nothing more happens.
      chat.setAtBottom(true)
      // Hanging is switched off before the releases, so nothing released is caught again on its
      // way back. Each call still running then fails.
      hangs = 0
      losses = 1
      while (held.length > 0) releaseOne()
      change()
      await katyaChanges()
      await katyaWrites(30)
      await katyaChanges()
      await hearEvents()
      await settle()
      losses = 0
      if (!isSocketUp) toggleSocket()

      const whatStands = ({ id, text, reactions }: Message) => ({ id, text, reactions })
      await until(async () => {
        // The test loads only when the chat itself says it is behind. A chat that wrongly believes
        // it is up to date would stay wrong and fail here.
        if (chat.read().isBehind) await chat.load()
        await chat.loadOlder()
        const all = await wholeHistory()
        const shown = chat.read().messages.filter(message => !isTemporary(message))
        // Without a lower bound a nearly empty screen could pass, because the shown messages are
        // compared with just as many from the end of the history.
        expect(shown.length).toBeGreaterThanOrEqual(50)
        expect(shown.map(whatStands)).toEqual(all.slice(-shown.length).map(whatStands))
      })

      await until(async () => {
        // The line loses texts with 0 or 503 alone, which leave them waiting, so returning to the
        // app is enough to send them without a press.
        await chat.resume()
        expect(await outboxList(chatKey)).toEqual([])
      })
      const texts = (await wholeHistory()).flatMap(({ text }) => (text?.startsWith('Текст') ? text : []))
      // Equality with the noted list covers all three at once: nothing lost, nothing doubled, and
      // the order in which the texts were written.
      expect(texts).toEqual(written)
    },
  )
})
