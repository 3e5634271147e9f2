/**
 * The controls for tests that run in another process: POST /__test/refuse with the arguments as a JSON list calls
 * `controls.refuse`, and so on. They exist only when asked for, and only on this machine.
 */
import { Type } from '@sinclair/typebox'
import { Readable } from 'node:stream'

import { delay } from '@/lib/async/waiting'

import type { Controls } from '../controls'
import { forbidden, found, Refusal } from './refusals'
import type { Service } from './routing'
import { byPath } from './validation'

const THIS_MACHINE = ['127.0.0.1', '::1', '::ffff:127.0.0.1']

export function testRoutes(app: Service, controls: Controls): void {
  const actions = new Map<string, (...values: never[]) => unknown>(Object.entries(controls))

  app.post(
    '/__test/:action',
    { schema: { ...byPath('action'), body: Type.Array(Type.Any()) } },
    async ({ ip, params, body }, reply) => {
      if (!THIS_MACHINE.includes(ip)) throw forbidden()
      const action = found(actions.get(params.action), `Нет такого действия: ${params.action}`)
      const answer = action(...(body as never[]))
      return answer === undefined ? reply.code(204).send() : answer
    },
  )
}

/** Lets the controls see every call, and spoil those that a test wants spoilt. */
export function watchCalls(calls: Service, controls: Controls): void {
  calls.decorateRequest('cutAnswer', false)

  calls.addHook('preValidation', async (request, reply) => {
    const { method, url, body } = request
    const trouble = controls.meet({ method, path: url, body })
    if (!trouble) return
    const { delayMs, released, status, code, message, details, cut } = trouble
    if (delayMs) await delay(delayMs)
    await released
    if (cut === 'connection') {
      reply.hijack()
      reply.raw.destroy()
      return
    }
    request.cutAnswer = cut === 'answer'
    if (status) throw new Refusal(status, code ?? 'TROUBLE', message ?? 'Что-то пошло не так', details)
  })

  calls.addHook('onSend', async (request, reply, payload) => {
    if (!request.cutAnswer) return payload
    const whole = Buffer.from(typeof payload === 'string' ? payload : '{}')
    reply.header('Content-Length', whole.length)
    return Readable.from(halfOf(whole))
  })
}

async function* halfOf(whole: Buffer) {
  yield whole.subarray(0, whole.length / 2)
  throw new Error('Cut on purpose')
}
