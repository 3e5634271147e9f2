/** A fresh service for each test, in the same process and without a port. */
import { once } from 'node:events'
import { Socket } from 'node:net'

import type { ErrorBody, LiveEvent } from '@/lib/records'

import type { Call, Controls } from './controls'
import { Refusal } from './core/refusals'
import type { Service } from './core/routing'
import { buildService, type ServiceOptions } from './server'

// Jest can't load this package of Fastify's; without cookies nothing calls it.
jest.mock('cookie', () => ({}))

export interface TestService extends Controls {
  service: Service
  /** Calls in the name of anybody, or of nobody; a refusal is thrown. */
  act<T = void>(who: string | null, call: Call, body?: object): Promise<T>
  /** Opens a websocket in the name of anybody. `heard` gives the events sent to it since it was last asked. */
  listen(who: string): Promise<{ token: string; heard: () => Promise<LiveEvent[]> }>
}

async function listen(service: Service, who: string) {
  const token = service.controls.tokenFor(who)
  const headers = { host: 'phone.local:4300', 'sec-websocket-protocol': `bearer, ${token}` }
  const socket = await service.injectWS('/ws', { headers, socket: new Socket() })
  const events: LiveEvent[] = []
  socket.on('message', data => {
    const event = JSON.parse(String(data)) as LiveEvent
    if (event.type === 'pong') socket.emit('caught up')
    else events.push(event)
  })
  // A pong comes after all that was sent before its ping.
  const heard = async () => {
    socket.send(JSON.stringify({ type: 'ping' }))
    await once(socket, 'caught up')
    return events.splice(0)
  }
  return { token, heard }
}

/** Gives each test of the file a world of its own. */
export function useService(options?: Omit<ServiceOptions, 'tests'>): TestService {
  const current = {} as TestService

  beforeEach(async () => {
    const service = await buildService({ ...options, tests: true })
    const act = async <T>(who: string | null, call: Call, payload?: object): Promise<T> => {
      const [method, url] = call.split(' ') as ['GET', string]
      const headers = who ? { authorization: `Bearer ${service.controls.tokenFor(who)}` } : {}
      const { statusCode, body } = await service.inject({ method, url, headers, payload })
      if (statusCode < 400) return (body ? JSON.parse(body) : undefined) as T
      const { code, message, details } = (JSON.parse(body) as ErrorBody).error
      throw new Refusal(statusCode, code, message, details)
    }
    Object.assign(current, service.controls, { service, act, listen: (who: string) => listen(service, who) })
  })

  afterEach(() => {
    for (const socket of current.service.websocketServer.clients) socket.terminate()
    return current.service.close()
  })

  return current
}
