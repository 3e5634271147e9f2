/**
 * The service's own files are stored as "/uploads/…", without a host: one client may reach the service as
 * 127.0.0.1 and another over the network, and each must see addresses that begin with the base it uses.
 */
import type { FastifyRequest } from 'fastify'

export const originOf = (request: FastifyRequest): string => `${request.protocol}://${request.host}`

/** Adds the host to the addresses of own files in a JSON text. */
export const withOrigin = (json: string, origin: string): string =>
  json.replace(/(?<!\\)"\/uploads\//g, `"${origin}/uploads/`)

/** Takes it off again from what a client sends. */
export const withoutOrigin = (json: string, origin: string): string =>
  json.replaceAll(`"${origin}/uploads/`, '"/uploads/')
