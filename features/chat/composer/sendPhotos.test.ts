/*
 * Sends photos to the test service, with only the upload replaced, and reads the thread back to
 * see what arrived. `cut: 'answer'` loses the answer to a message that the service has taken,
 * which is how a photo could be sent twice or wrongly be reported as failed.
 */
import { chatCalls } from '@/lib/chats/api'
import type { HistoryPage } from '@/lib/records'
import { threadId, useTestService } from '@/test/service'

import { sendPhotos } from './sendPhotos'

// The address is made from the uri, so the tests can tell which photo arrived; `broken` fails
// before any message is sent.
jest.mock('@/lib/client/upload', () => ({
  uploadImage: async (uri: string) =>
    uri === 'broken' ? Promise.reject(new Error('upload failed')) : `https://photos.example/${uri}.jpg`,
}))

const service = useTestService()
const match = { threadId: threadId('masha', 'olya') }

const sentPhotos = async () =>
  (await service.act<HistoryPage>('masha', `GET /threads/${match.threadId}/messages`)).messages.flatMap(
    ({ text, imageUrl }) => (imageUrl ? [[text, imageUrl]] : []),
  )

beforeEach(() => service.signInAs('masha'))

// The loop ends at `broken` with two sent, so `c` is not tried.
test('the caption goes with the first photo only, and a failure stops the rest', async () => {
  expect(await sendPhotos(chatCalls(match), ['a', 'b', 'broken', 'c'], 'Закат')).toMatchObject({
    sentCount: 2,
    error: expect.any(Error),
  })
  expect(await sentPhotos()).toEqual([
    ['Закат', 'https://photos.example/a.jpg'],
    [undefined, 'https://photos.example/b.jpg'],
  ])
})

// After one lost answer the second try is answered; after two, the photo has to be found in the
// chat.
test.each([1, 2])('with %i lost answers a photo is sent once, and is no failure', async times => {
  service.refuse('POST /messages', { cut: 'answer', times })
  expect(await sendPhotos(chatCalls(match), ['a'])).toEqual({ sentCount: 1 })
  expect(await sentPhotos()).toHaveLength(1)
})

// The wrapped `loadMessages` strips the ids, so only the comparison of `imageUrl` can match, and
// two lost answers make the search necessary.
test('a photo whose message lacks the id that it was sent under is found by its address', async () => {
  const calls = chatCalls(match)
  const loadMessages = async () => {
    const page = await calls.loadMessages()
    return { ...page, messages: page.messages.map(message => ({ ...message, clientMessageId: undefined })) }
  }
  service.refuse('POST /messages', { cut: 'answer', times: 2 })
  expect(await sendPhotos({ ...calls, loadMessages }, ['a'])).toEqual({ sentCount: 1 })
})
