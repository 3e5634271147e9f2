/*
 * Drives the chat calls of a running service as named people and checks what each of them then
 * sees, hears or is refused. Most cases play out in one meeting chat that starts empty, so the
 * numbers of messages can be told beforehand: the first one sent has `seq` 1. The small helpers
 * below wrap the calls, and the tests chain them, since a later expectation often rests on the
 * state that earlier calls left. The cases cover paging, writing, receipts, votes and lists, and
 * the last one compares live events with pushes.
 */
import type { ChatRow, DirectChatRow, HistoryPage, Message, MessageHit, Poll, Reaction } from '@/lib/records'

import { meetingId } from '../activities/sample/meetings'
import { personId } from '../people/sample'
import { useService } from '../testing'
import { threadId } from './sample/chats'

const service = useService()

/** An empty chat of Маша, Катя and Аня. */
const pasta = { activityId: meetingId('pasta') }
const PASTA = `/activities/${pasta.activityId}/thread/messages` as const

/**
 * Writes to the pasta chat unless another address is given, and unwraps the stored message, whose
 * `id` and `seq` the tests go on to use.
 */
const send = async (who: string, write: object, address: object = pasta) =>
  (await service.act<{ message: Message }>(who, 'POST /messages', { ...address, ...write })).message
const history = (who: string, query = '') => service.act<HistoryPage>(who, `GET ${PASTA}${query}`)
/**
 * The cursor has a colon in it, so it is encoded: `seq:71` travels as `seq%3A71`. The `!` means
 * that this may be called only on a page that has an older one.
 */
const older = ({ nextBefore }: HistoryPage) => history('masha', `?before=${encodeURIComponent(nextBefore!)}`)
/**
 * The number is sent apart from the id, which lets a test claim to have read further than the
 * message itself.
 */
const read = (who: string, { id, seq }: Message) =>
  service.act(who, `POST /messages/${id}/receipts`, { ...pasta, status: 'read', upToSeq: seq })
/**
 * Gives undefined when the list leaves the chat out, which is how the tests see that it is hidden.
 */
const pastaRow = async (who: string) => {
  const { threads } = await service.act<{ threads: ChatRow[] }>(who, 'GET /threads/activities')
  return threads.find(row => 'activityId' in row && row.activityId === pasta.activityId)
}
/**
 * A page in short: its first number, its last number and whether more is left. An empty page gives
 * undefined twice.
 */
const outline = ({ messages, hasMore }: HistoryPage) => [messages[0]?.seq, messages.at(-1)?.seq, hasMore]

describe('history', () => {
  // The newest page holds 71 to 120, so its cursor is `seq:71`. Then 121 is written and 71 is
  // deleted, yet the next page still ends at 70. Paging by offset would shift here, and a cursor
  // that had to find message 71 again would fail.
  test('pages neither skip nor repeat while people write and delete', async () => {
    service.fillChat(pasta, 120)
    const newest = await history('masha')
    const [first] = newest.messages
    await send('katya', { text: 'Я тут' })
    await service.act(first!.senderId!, `DELETE ${PASTA}/${first!.id}`)
    const middle = await older(newest)
    const oldest = await older(middle)

    expect([newest, middle, oldest].map(outline)).toEqual([
      [71, 120, true],
      [21, 70, true],
      [1, 20, false],
    ])
    // `historyFor` gives null on the oldest page, while the caller is expected to find no such
    // key, as with `replyTo` further down.
    expect(oldest.nextBefore).toBeUndefined()
  })

  // Of 120 messages, `afterSeq=0` asks for all and gets the last 50, with more left. After 70
  // exactly 50 remain, so nothing is left over. The third row would be empty if `before` counted
  // beside `afterSeq`.
  test.each([
    ['?afterSeq=0', [71, 120, true]],
    ['?afterSeq=70', [71, 120, false]],
    ['?afterSeq=118&before=seq:10', [119, 120, false]],
    ['?afterSeq=120', [undefined, undefined, false]],
  ])('the tail %s', async (query, expected) => {
    service.fillChat(pasta, 120)
    expect(outline(await history('masha', query))).toEqual(expected)
  })

  // The messages get 1, 2 and 3, and the first and the last are deleted. The next one must get 4:
  // were 3 given out again, a receipt up to 3 would cover a message nobody has seen. The array
  // match also demands exactly two messages, and the search through the whole answer catches the
  // deleted words wherever they might remain.
  test('a deleted message keeps its number, and its quotes lose its words', async () => {
    const secret = await send('katya', { text: 'Пароль: базилик' })
    const reply = await send('masha', { text: 'Не сюда!', replyToId: secret.id })
    const last = await send('katya', { text: 'Ой' })
    for (const { id } of [secret, last]) await service.act('katya', `DELETE ${PASTA}/${id}`)
    await send('anya', { text: 'Что я пропустила?' })

    const { messages } = await history('anya')
    expect(messages).toMatchObject([{ id: reply.id, replyTo: { id: secret.id, deleted: true } }, { seq: last.seq + 1 }])
    expect(JSON.stringify(messages)).not.toContain('базилик')
  })
})

describe('writing', () => {
  test('a repeated send makes one message and one push, also after its writer has left', async () => {
    const write = { text: 'Иду', clientMessageId: 'one' }
    const { id, seq } = await send('katya', write)
    await service.act('katya', `POST /activities/${pasta.activityId}/leave`)

    // The repeat must be answered with the stored message although its writer is no longer in the
    // meeting. The `clientMessageId` counts per writer, so the same one from Аня makes a new
    // message.
    expect(await send('katya', write)).toMatchObject({ id, seq, clientMessageId: 'one' })
    expect(service.pushes().filter(({ userId, body }) => userId === personId('anya') && body === 'Иду')).toHaveLength(1)
    expect((await send('anya', write)).id).not.toBe(id)
  })

  test('drops a quote of an unsent message or of another chat', async () => {
    const elsewhere = await send('masha', { text: 'Только тебе' }, { threadId: threadId('masha', 'ilya') })
    // The first id belongs to no stored message, the second to a real one in a direct chat. In
    // both cases the message itself is still sent, merely without the quote.
    for (const replyToId of ['tmp-1', elsewhere.id]) {
      expect(await send('katya', { text: 'Да', replyToId })).not.toHaveProperty('replyTo')
    }
  })

  // The preview is worked out from the current text at reading, so the edit alone has to change
  // it. The first link has no scheme, the second has one.
  test('an edit keeps the place of a message and renews its link preview', async () => {
    const { id, seq } = await send('katya', { text: 'Туда: www.ges-2.org' })
    await service.act('katya', `PATCH ${PASTA}/${id}`, { text: 'Нет, сюда: https://nekrasovka.ru/afisha' })
    expect((await history('masha')).messages).toMatchObject([
      { seq, editedAt: expect.any(String), linkPreview: { url: 'https://nekrasovka.ru/afisha' } },
    ])
  })

  // `{id}` stands for a message that Катя has just written in the pasta chat. In the reaction row
  // Лев names a chat of his own, so being a member there isn't enough: the message has to belong
  // to the chat named. The two host rows show that hosting gives no right over a guest's words.
  test.each([
    ['an outsider reads', 'lev', `GET ${PASTA}`, undefined, 'FORBIDDEN'],
    ['an outsider writes', 'lev', 'POST /messages', { ...pasta, text: 'Привет' }, 'FORBIDDEN'],
    ['an outsider votes', 'lev', 'POST /messages/{id}/poll/votes', { optionIds: ['1'] }, 'FORBIDDEN'],
    [
      'a reaction by way of another chat',
      'lev',
      'POST /messages/{id}/reactions',
      { threadId: threadId('lev', 'zhenya'), emoji: '👍' },
      'NOT_FOUND',
    ],
    ['the host edits a guest', 'masha', `PATCH ${PASTA}/{id}`, { text: 'Нет' }, 'FORBIDDEN'],
    ['the host deletes a guest', 'masha', `DELETE ${PASTA}/{id}`, undefined, 'FORBIDDEN'],
    ['blanks alone', 'masha', 'POST /messages', { ...pasta, text: ' \n', imageUrl: null }, 'EMPTY_MESSAGE'],
    ['no chat named', 'masha', 'POST /messages', { text: 'Привет' }, 'INVALID_REQUEST'],
  ] as const)('refuses: %s', async (_name, who, call, body, code) => {
    const { id } = await send('katya', { text: 'Привет' })
    // `replace` returns a plain string, so the cast gives back the literal type that `act` takes
    // its call by.
    await expect(service.act(who, call.replace('{id}', id) as typeof call, body)).rejects.toMatchObject({ code })
  })
})

describe('reading', () => {
  test('a receipt counts down, never back and never ahead, and takes off the mark', async () => {
    const first = await send('katya', { text: 'Раз' })
    const second = await send('katya', { text: 'Два' })
    // Two separate changes, so that the second would show if it wiped the mark set by the first.
    await service.act('masha', `PATCH /chats/activity/${pasta.activityId}/prefs`, { unread: true })
    await service.act('masha', `PATCH /chats/activity/${pasta.activityId}/prefs`, { muted: true })
    expect(await pastaRow('masha')).toMatchObject({ unread: 2, unreadMark: true, muted: true })

    await read('masha', first)
    expect(await pastaRow('masha')).toMatchObject({ unread: 1, unreadMark: false, muted: true })
    expect((await history('katya')).messages.map(({ status }) => status)).toEqual(['read', 'delivered'])

    // The claimed number has to be cut down to the last message. Otherwise the picture sent below,
    // number 3, would count as read beforehand. The older receipt after it must not move the
    // reader back to 1, or two messages would be unread instead of one.
    await read('masha', { ...second, seq: Number.MAX_SAFE_INTEGER })
    await read('masha', first)
    await send('katya', { imageUrl: '/uploads/scene-park.png' })
    expect(await pastaRow('masha')).toMatchObject({ unread: 1, preview: 'Фото', lastFromMe: false })
  })

  // A new emoji takes the place of the person's earlier one, and the same emoji again takes it
  // off: 🔥 goes from two to one. The exact match also proves that 👍 is gone.
  test('a person has one reaction on a message', async () => {
    const { id } = await send('katya', { text: 'Паста готова' })
    const react = async (who: string, emoji: string) =>
      (await service.act<{ reactions: Reaction[] }>(who, `POST /messages/${id}/reactions`, { ...pasta, emoji }))
        .reactions
    await react('anya', '🔥')
    await react('masha', '👍')
    expect(await react('masha', '🔥')).toEqual([{ emoji: '🔥', count: 2, mine: true }])
    expect(await react('masha', '🔥')).toEqual([{ emoji: '🔥', count: 1, mine: false }])
  })

  test('a vote replaces the earlier one, and voters are people', async () => {
    const ask = (multiple: boolean) =>
      send('katya', { poll: { question: 'Соус?', options: ['Песто', 'Рагу'], multiple } })
    const vote = async (who: string, { id, poll }: Message, ...picks: number[]) => {
      const optionIds = picks.map(index => poll!.options[index]!.id)
      return (await service.act<{ poll: Poll }>(who, `POST /messages/${id}/poll/votes`, { optionIds })).poll
    }
    // Аня picks both options, one of them twice, and Маша moves from the first to the second. That
    // leaves one vote and two votes, three in all, from two voters: the doubled pick counts once.
    const several = await ask(true)
    await vote('anya', several, 0, 1, 1)
    await vote('masha', several, 0)
    expect(await vote('masha', several, 1)).toMatchObject({
      voters: 2,
      options: [
        { votes: 1, mine: false },
        { votes: 2, mine: true },
      ],
    })
    // Two picks are too many for a poll with a single choice, and the vote is refused rather than
    // cut down to one.
    await expect(vote('masha', await ask(false), 0, 1)).rejects.toMatchObject({ status: 400 })

    const lunch = await service.act<HistoryPage>('masha', `GET /activities/${meetingId('obed')}/thread/messages`)
    await expect(vote('masha', lunch.messages[0]!, 0)).rejects.toMatchObject({ code: 'POLL_CLOSED' })
  })
})

describe('lists', () => {
  const open = async (who: string, userId: string) =>
    (await service.act<{ thread: { id: string } }>(who, 'POST /threads', { userId })).thread.id
  const lists = async (who: string, id: string) =>
    (await service.act<{ threads: DirectChatRow[] }>(who, 'GET /threads')).threads.some(row => row.id === id)

  // Opening makes the chat for both, but Олег's list lacks it until something is written, and
  // opening it from his side must find the same chat. He is the one who blocks, yet both get the
  // same code.
  test('the other side sees a direct chat from its first message; a block closes it for both', async () => {
    const id = await open('masha', personId('oleg'))
    expect([await lists('masha', id), await lists('oleg', id)]).toEqual([true, false])
    await send('masha', { text: 'Здравствуйте' }, { threadId: id })
    expect(await lists('oleg', id)).toBe(true)
    expect(await open('oleg', personId('masha'))).toBe(id)

    await service.act('oleg', `POST /me/blocks/${personId('masha')}`)
    await expect(open('masha', personId('oleg'))).rejects.toMatchObject({ code: 'BLOCKED' })
    for (const who of ['masha', 'oleg']) {
      await expect(send(who, { text: 'Алло' }, { threadId: id })).rejects.toMatchObject({ code: 'BLOCKED' })
    }
  })

  // Removing counts for the remover alone: Катя keeps her row. A message brings the chat back,
  // here a poll, whose preview is made from its question.
  test('a removed chat, even an empty one, stays away until somebody writes', async () => {
    await service.act('masha', `DELETE /chats/activity/${pasta.activityId}`)
    expect(await pastaRow('masha')).toBeUndefined()
    expect(await pastaRow('katya')).toBeDefined()
    await send('katya', { poll: { question: 'Соус?', options: ['Песто', 'Рагу'], multiple: false } })
    expect(await pastaRow('masha')).toMatchObject({ preview: 'Опрос: Соус?', hasMessages: true })
  })

  test("the search looks through one's own chats only, newest first", async () => {
    await send('masha', { text: 'Купи пармезан' }, { threadId: threadId('masha', 'ilya') })
    // Gives the second message a later time, on which the expected order rests. The query has a
    // capital and starts inside the word, so it tests both folding and matching in the middle.
    service.moveClock(1000)
    await send('katya', { text: 'ПАРМЕЗАН есть' })
    await send('lev', { text: 'И мне пармезан' }, { threadId: threadId('lev', 'zhenya') })
    const { items } = await service.act<{ items: MessageHit[] }>(
      'masha',
      `GET /messages/search?q=${encodeURI('Мезан')}`,
    )
    expect(items).toMatchObject([
      { kind: 'activity', ...pasta, mine: false },
      { kind: 'direct', chatName: 'Илья Кузнецов', mine: true },
    ])
  })
})

// The sockets are in the order Катя, Маша, Аня, Лев, and so are the expected lists. Маша sends the
// same receipt twice, but Катя, the author, hears of it once and the others not at all. Of the
// possible pushes one is left: Катя is the sender, Аня has muted the chat and Лев isn't in it. Аня
// still gets the live events.
test('everybody in a chat hears of each change, only the author of a receipt, and muting stops pushes alone', async () => {
  const sockets = await Promise.all(['katya', 'masha', 'anya', 'lev'].map(who => service.listen(who)))
  await service.act('anya', `PATCH /chats/activity/${pasta.activityId}/prefs`, { muted: true })
  const text = await send('katya', { text: 'Соус?' })
  await read('masha', text)
  await read('masha', text)
  await service.act('katya', `PATCH ${PASTA}/${text.id}`, { text: 'Какой соус?' })
  await service.act('masha', `POST /messages/${text.id}/reactions`, { ...pasta, emoji: '👍' })
  await service.act('katya', `DELETE ${PASTA}/${text.id}`)
  const ids = { ...pasta, threadId: expect.any(String) as string }
  expect(service.pushes()).toEqual([
    { userId: personId('masha'), title: 'Екатерина Морозова', body: 'Соус?', data: { type: 'message', ...ids } },
  ])

  const events = (...types: string[]) => types.map(type => ({ type: `message.${type}`, payload: ids }))
  const changes = events('created', 'updated', 'reacted', 'deleted')
  expect(await Promise.all(sockets.map(({ heard }) => heard()))).toEqual([
    events('created', 'read', 'updated', 'reacted', 'deleted'),
    changes,
    changes,
    [],
  ])
})
