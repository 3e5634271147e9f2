/*
 * Checks when a repeated message keeps its id, by counting the copies that the test service has
 * stored after answers were lost.
 */
import { MINUTE_MS } from '../durations'
import type { Message } from '../records'
import { meetingId, useTestService } from '@/test/service'

import { postMessage } from './postMessage'

const service = useTestService()

test('a message whose answers got lost is not written twice, but the same words may come again later', async () => {
  await service.signInAs('masha')
  const activityId = meetingId('pasta')
  const history = () => service.act<{ messages: Message[] }>('masha', `GET /activities/${activityId}/thread/messages`)
  const written = async () => (await history()).messages.filter(({ text }) => text === 'Я в пути').length
  const send = () => postMessage({ activityId, text: 'Я в пути' })

  // One send makes two tries, so two lost answers fail it, while a single one, as further down,
  // goes unnoticed.
  service.refuse('POST /messages', { cut: 'answer', times: 2 })
  await expect(send()).rejects.toMatchObject({ code: 'NETWORK' })
  await send()
  expect(await written()).toBe(1)
  // The success before this has forgotten the old id, so the same words now make a second message.
  service.refuse('POST /messages', { cut: 'answer', times: 1 })
  await send()
  expect(await written()).toBe(2)

  service.refuse('POST /messages', { cut: 'answer', times: 2 })
  await expect(send()).rejects.toMatchObject({ code: 'NETWORK' })
  // Ten minutes exceed the five in which a failed id is used again: the failed send stored the
  // third copy, this one stores the fourth.
  const later = Date.now() + 10 * MINUTE_MS
  jest.spyOn(Date, 'now').mockReturnValue(later)
  await send()
  expect(await written()).toBe(4)
})
