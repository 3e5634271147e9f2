/**
 * The local service: stands in for the real one on a developer's machine and in tests. Each instance has a world of
 * its own, made anew around the present moment.
 */
import cors from '@fastify/cors'
import type { TypeBoxTypeProvider } from '@fastify/type-provider-typebox'
import websocket from '@fastify/websocket'
import fastify, {
  type FastifyBaseLogger,
  type FastifyError,
  type FastifyInstance,
  type RawReplyDefaultExpression,
  type RawRequestDefaultExpression,
  type RawServerDefault,
} from 'fastify'

import type { ErrorBody } from '@/lib/records'

import { createClock, SECOND } from './clock'
import { type Controls, createControls } from './controls'
import { createSeals } from './ids'
import { originOf, withOrigin, withoutOrigin } from './ownFiles'
import { Refusal, unauthorized } from './refusals'
import { activityRoutes } from './routes/activities'
import { afterRoutes } from './routes/after'
import { appRoutes } from './routes/app'
import { authRoutes } from './routes/auth'
import { billRoutes } from './routes/bills'
import { chatRoutes } from './routes/chats'
import { communityRoutes } from './routes/communities'
import { discoveryRoutes } from './routes/discovery'
import { liveRoutes } from './routes/live'
import { meRoutes } from './routes/me'
import { newsRoutes } from './routes/news'
import { notificationRoutes } from './routes/notifications'
import { organisingRoutes } from './routes/organising'
import { peopleRoutes } from './routes/people'
import { placeRoutes } from './routes/places'
import { testRoutes, watchCalls } from './routes/tests'
import { tripRoutes } from './routes/trips'
import { uploadRoutes } from './routes/uploads'
import { pageOrCall, webRoutes } from './routes/web'
import { passTime } from './rules/reminders'
import { checkInput } from './validation'
import { createWorld } from './world/create'
import type { Account, World } from './world/world'

declare module 'fastify' {
  interface FastifyRequest {
    /** The signed-in user; reading it without a living session refuses the call. */
    readonly viewer: Account
    /** The session token that came with the call. */
    readonly session: string | undefined
    /** A test wants this answer to break off. */
    cutAnswer: boolean
  }
  interface FastifyContextConfig {
    /** Anybody may call it, signed in or not. */
    open?: boolean
  }
  interface FastifyInstance {
    controls: Controls
  }
}

export type Service = FastifyInstance<
  RawServerDefault,
  RawRequestDefaultExpression,
  RawReplyDefaultExpression,
  FastifyBaseLogger,
  TypeBoxTypeProvider
>

/** The calls of one resource family. */
export type Routes = (app: Service, world: World) => void

const FAMILIES: Routes[] = [
  authRoutes,
  meRoutes,
  uploadRoutes,
  liveRoutes,
  notificationRoutes,
  appRoutes,
  activityRoutes,
  organisingRoutes,
  afterRoutes,
  billRoutes,
  tripRoutes,
  discoveryRoutes,
  peopleRoutes,
  placeRoutes,
  communityRoutes,
  chatRoutes,
  newsRoutes,
]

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
  const world = createWorld({ clock: createClock(now), seals: createSeals(key), log, repeatable: tests })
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
    for (const addRoutes of FAMILIES) addRoutes(calls, world)
  })

  if (!tests) {
    const ticking = setInterval(() => passTime(world, world.clock.now()), SECOND)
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

/** An answer is JSON with status 200, or nothing with 204. */
function answerInOneForm(calls: Service): void {
  calls.addHook('onRoute', route => {
    if (route.websocket) return
    const { handler } = route
    route.handler = async function (request, reply) {
      const answer: unknown = await handler.call(this, request, reply)
      return answer === undefined && !reply.sent ? reply.code(204).send() : answer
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
