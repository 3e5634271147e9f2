import { Socket } from 'node:net'

import type { LiveEvent } from '@/lib/records'

import { useService } from './testing'
import { personId } from './world/people'

const service = useService()

async function listen(token: string) {
  const headers = { host: 'phone.local:4300', 'sec-websocket-protocol': `bearer, ${token}` }
  const socket = await service.service.injectWS('/ws', { headers, socket: new Socket() })
  const next = () =>
    new Promise<LiveEvent>(resolve => socket.once('message', data => resolve(JSON.parse(String(data)))))
  return { socket, next }
}

test('answers a ping, and refuses an unknown token', async () => {
  const { socket, next } = await listen(service.tokenFor('masha'))
  const answer = next()
  socket.send(JSON.stringify({ type: 'ping' }))
  expect(await answer).toEqual({ type: 'pong' })
  socket.terminate()
  await expect(listen('made-up')).rejects.toThrow('401')
})

test('tells of a notification once it can be read, with addresses that this client can open', async () => {
  const { socket, next } = await listen(service.tokenFor('masha'))
  const event = next()
  await service.act('oleg', 'POST /circle/requests', { userId: personId('masha') })
  expect(await event).toMatchObject({
    type: 'notification.created',
    payload: {
      notification: { type: 'circle_request', actor: { avatarUrl: 'http://phone.local:4300/uploads/face-oleg.png' } },
    },
  })
  socket.terminate()
})
