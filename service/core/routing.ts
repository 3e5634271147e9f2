/** What a family's routes are written against: the server's type, and what every request knows. */
import type { TypeBoxTypeProvider } from '@fastify/type-provider-typebox'
import type {
  FastifyBaseLogger,
  FastifyInstance,
  RawReplyDefaultExpression,
  RawRequestDefaultExpression,
  RawServerDefault,
} from 'fastify'

import type { Account } from '../people/records'
import type { World } from '../world'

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
