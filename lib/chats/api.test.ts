/*
 * Follows one direct chat through two removals on a test service that can lose the answer or the
 * whole request.
 */
import { personId, useTestService } from '@/test/service'

import { removeChat } from './api'
import { resolveDirectThreadId } from './history'
import { listDirectChats } from './lists'

const service = useTestService()

test('a chat whose removal got no answer is gone, unless a new message has brought it back', async () => {
  await service.signInAs('masha')
  const threadId = (await resolveDirectThreadId(personId('vera')))!
  service.refuse('DELETE /chats/*/*', { cut: 'answer', times: 1 })
  await removeChat('direct', threadId)

  // This message lists the chat again, so the look at the lists after the next failed call still
  // finds it and the removal rejects.
  await service.act('vera', 'POST /messages', { threadId, text: 'Вы где?' })
  service.refuse('DELETE /chats/*/*', { cut: 'connection', times: 1 })
  await expect(removeChat('direct', threadId)).rejects.toMatchObject({ status: 0 })
  expect((await listDirectChats()).map(({ id }) => id)).toContain(threadId)
})
