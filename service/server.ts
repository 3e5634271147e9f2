/**
 * The local service: stands in for the real one on a developer's machine and in tests. Each instance has a world of
 * its own, made anew around the present moment.
 */
import cors from '@fastify/cors'
import websocket from '@fastify/websocket'
import fastify, { type FastifyError } from 'fastify'

import { SECOND_MS } from '@/lib/durations'
import type { ErrorBody } from '@/lib/records'

import { passTime } from './activities/reminders'
import { type Controls, createControls } from './controls'
import { createClock } from './core/clock'
import { createSeals } from './core/ids'
import { originOf, withOrigin, withoutOrigin } from './core/ownFiles'
import { Refusal, unauthorized } from './core/refusals'
import type { Service } from './core/routing'
import { testRoutes, watchCalls } from './core/testRoutes'
import { checkInput } from './core/validation'
import { pageOrCall, webRoutes } from './core/webRoutes'
import { fillWorld, ROUTES } from './families'
import { emptyWorld, type World } from './world'

declare module 'fastify' {
  interface FastifyInstance {
    controls: Controls
  }
}

export interface ServiceOptions {
  /** Adds the controls under /__test, and makes ids and codes repeatable. */
  tests?: boolean
  now?: () => number
  /** Takes the lines for the developer: codes and pushes. */
  log?: (line: string) => void
  /** The folder of the exported web app. */
  webRoot?: string
  /** Signs the sessions; with the same key they survive a restart. */
  key?: Buffer
}

export async function buildService(options: ServiceOptions = {}): Promise<Service> {
  const { tests = false, now, log = () => {}, webRoot, key } = options
  const world = emptyWorld({ clock: createClock(now), seals: createSeals(key), log, repeatable: tests })
  fillWorld(world)
  const controls = createControls(world)
  const app: Service = fastify({
    forceCloseConnections: true,
    rewriteUrl: request => (webRoot ? pageOrCall(request) : request.url!),
  })

  app.setValidatorCompiler(checkInput)
  refuseInOneForm(app, log)
  // Pages and calls share their addresses.
  app.addHook('onRequest', async (_request, reply) => void reply.header('Vary', 'Accept'))
  await app.register(cors, { methods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'], maxAge: 600 })
  await app.register(websocket, { options: { handleProtocols: () => 'bearer' } })
  app.decorate('controls', controls)
  if (webRoot) webRoutes(app, webRoot)
  if (tests) testRoutes(app, controls)
  await app.register(async (calls: Service) => {
    readBodies(calls)
    knowTheViewer(calls, world)
    answerInOneForm(calls)
    if (tests) watchCalls(calls, controls)
    for (const addRoutes of ROUTES) addRoutes(calls, world)
  })

  if (!tests) {
    const ticking = setInterval(() => passTime(world, world.clock.now()), SECOND_MS)
    app.addHook('onClose', async () => clearInterval(ticking))
  }

  await app.ready()
  return app
}

function readBodies(calls: Service): void {
  const parse = calls.getDefaultJsonParser('error', 'error')
  calls.addContentTypeParser('application/json', { parseAs: 'string' }, (request, text, done) => {
    if (!text) return done(null, undefined)
    parse(request, withoutOrigin(String(text), originOf(request)), done)
  })
}

function knowTheViewer(calls: Service, world: World): void {
  calls.decorateRequest('session', {
    getter() {
      const socketProtocols = this.headers['sec-websocket-protocol']?.split(/, */)
      return /^Bearer (.+)$/.exec(this.headers.authorization ?? '')?.[1] ?? socketProtocols?.[1]
    },
  })
  calls.decorateRequest('viewer', {
    getter() {
      const account = world.accounts.get(world.seals.sessionUser(this.session ?? '') ?? '')
      if (!account || account.deleted) throw unauthorized()
      return account
    },
  })
  calls.addHook('onRequest', async request => {
    if (!request.routeOptions.config.open) void request.viewer
  })
}

/** Left out when they are empty. */
const OPTIONAL_LISTS = ['interestTags', 'helpers']

/** The organisers' mark alone may be null: the field itself tells that the viewer marks. */
function isNothing(key: string, value: unknown): boolean {
  if (value === null) return key !== 'attended'
  return OPTIONAL_LISTS.includes(key) && Array.isArray(value) && value.length === 0
}

/** An answer is JSON with status 200, without what has nothing to say: `{}` where the call has no answer of its own. */
function answerInOneForm(calls: Service): void {
  calls.setReplySerializer(answer =>
    JSON.stringify(answer, (key, value: unknown) => (isNothing(key, value) ? undefined : value)),
  )
  calls.addHook('onRoute', route => {
    if (route.websocket) return
    const { handler } = route
    route.handler = async function (request, reply) {
      const answer: unknown = await handler.call(this, request, reply)
      return answer === undefined && !reply.sent ? {} : answer
    }
  })
  calls.addHook('onSend', async (request, _reply, payload) =>
    typeof payload === 'string' ? withOrigin(payload, originOf(request)) : payload,
  )
}

function refuseInOneForm(app: Service, log: (line: string) => void): void {
  app.setNotFoundHandler(() => {
    throw new Refusal(404, 'ROUTE_NOT_FOUND', 'Нет такого маршрута')
  })
  app.setErrorHandler((error: FastifyError | Refusal, request, reply) => {
    const isRefusal = error instanceof Refusal
    const { status, code, message, details } = isRefusal ? error : refusalFor(error)
    if (!isRefusal && status >= 500) log(`${request.method} ${request.url} failed: ${error.stack}`)
    const body: ErrorBody = { error: { code, message, details, requestId: request.id } }
    return reply.code(status).send(body)
  })
}

/** What people may read of the framework's own errors, and of faults. */
function refusalFor({ statusCode = 500 }: FastifyError): Refusal {
  if (statusCode === 413) return new Refusal(413, 'TOO_LARGE', 'Файл слишком большой: можно не больше 25 МБ')
  if (statusCode === 415) return new Refusal(415, 'BAD_TYPE', 'Такой вид данных не подходит')
  if (statusCode < 500) return new Refusal(400, 'INVALID_REQUEST', 'Запрос не удалось прочитать')
  return new Refusal(500, 'SERVER_ERROR', 'Что-то сломалось. Попробуйте ещё раз чуть позже')
}
