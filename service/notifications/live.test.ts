/*
 * Checks what a client hears over the websocket, by listening as one person while another acts
 * through the ordinary routes. The tests cover the handshake, the content of an event and the end
 * of a session.
 */
import { Socket } from 'node:net'

import { personId } from '../people/sample'
import { useService } from '../testing'

const service = useService()

test('answers a ping, and refuses an unknown token', async () => {
  const { heard } = await service.listen('masha')
  expect(await heard()).toEqual([])

  // The token travels as the second websocket subprotocol, after the word bearer, and the refusal
  // comes during the handshake, before any socket opens.
  const headers = { 'sec-websocket-protocol': 'bearer, made-up' }
  await expect(service.service.injectWS('/ws', { headers, socket: new Socket() })).rejects.toThrow('401')
})

test('tells of a notification once it can be read, with addresses that this client can open', async () => {
  const { heard } = await service.listen('masha')
  await service.act('oleg', 'POST /circle/requests', { userId: personId('masha') })
  expect(await heard()).toMatchObject([
    {
      type: 'notification.created',
      payload: {
        notification: { type: 'circle_request', actor: { avatarUrl: 'http://phone.local:4300/uploads/face-oleg.png' } },
      },
    },
  ])
})

test('tells nothing more to a session that has ended', async () => {
  // Both sockets belong to the same person, so the second one proves that the event was sent and
  // that only the ended session missed it.
  const [ended, other] = [await service.listen('masha'), await service.listen('masha')]
  const headers = { authorization: `Bearer ${ended.token}` }
  await service.service.inject({ method: 'POST', url: '/auth/logout', headers })
  await service.act('oleg', 'POST /circle/requests', { userId: personId('masha') })
  expect(await ended.heard()).toEqual([])
  expect(await other.heard()).toHaveLength(1)
})
