/** Files: taken as they come, stored under names of our own, given to signed-in people and by signed links. */
import type { TypeBoxTypeProvider } from '@fastify/type-provider-typebox'
import { Type } from '@sinclair/typebox'

import { found, notFound, Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byPath, OneOf } from '../core/validation'
import { signature, signedLink } from './signedLinks'

/**
 * 26,214,400 bytes; a body of exactly this size still passes, and one byte more gets 413.
 */
const SIZE_LIMIT = 25 * 1024 * 1024

/** Pictures that can hold no script. The extension tells the phone's cache what it keeps. */
const PICTURE_EXTENSIONS: Partial<Record<string, string>> = {
  'image/jpeg': '.jpg',
  'image/png': '.png',
  'image/webp': '.webp',
  'image/gif': '.gif',
  'image/heic': '.heic',
  'image/heif': '.heif',
}

export const uploadRoutes: Routes = (app, world) => {
  // Registering opens a scope of its own, so dropping the parsers here leaves the other routes of
  // the app able to read JSON.
  app.register(async scope => {
    // Here the body is a file, even when its type says JSON.
    scope.removeAllContentTypeParsers()
    scope.addContentTypeParser('*', { parseAs: 'buffer', bodyLimit: SIZE_LIMIT }, (_request, bytes, done) =>
      done(null, bytes),
    )
    scope.withTypeProvider<TypeBoxTypeProvider>().post(
      '/uploads/direct',
      {
        bodyLimit: SIZE_LIMIT,
        schema: { querystring: Type.Object({ kind: OneOf('avatar', 'activity', 'message', 'document') }) },
      },
      async ({ query, body, headers }) => {
        // Parameters and case are dropped, so 'Image/PNG; x=1' is looked up as 'image/png'. A
        // missing header gives an empty type, which has no extension.
        const type = (headers['content-type'] ?? '').split(';')[0]!.trim().toLowerCase()
        const extension = PICTURE_EXTENSIONS[type]
        if (!Buffer.isBuffer(body) || body.length === 0) throw new Refusal(400, 'INVALID_REQUEST', 'Файл пустой')
        if (!extension && query.kind !== 'document')
          throw new Refusal(415, 'BAD_TYPE', 'Здесь подойдёт только картинка')
        // The name comes from a generated id, not from the client; a document that is no picture
        // gets no extension.
        const name = world.chance.id() + (extension ?? '')
        world.files.set(name, { type, bytes: body })
        return { publicUrl: `/uploads/${name}` }
      },
    )
  })

  app.get('/uploads/sign', { schema: { querystring: Type.Object({ url: Type.String() }) } }, async ({ query }) => {
    // Takes the last path segment and ignores the host, so full and relative addresses both work.
    // An address with a query after the name does not match and ends as not found.
    const name = /\/uploads\/([\w.-]+)$/.exec(query.url)?.[1]
    if (!name || !world.files.has(name)) throw notFound('Файла больше нет')
    return { url: signedLink(world, name) }
  })

  app.get(
    '/uploads/:name',
    {
      config: { open: true },
      schema: {
        ...byPath('name'),
        querystring: Type.Object({ until: Type.Optional(Type.Number()), signature: Type.Optional(Type.String()) }),
      },
    },
    async (request, reply) => {
      const { name } = request.params
      const { until = 0, signature: given } = request.query
      // The signature covers both name and `until`, so changing either one breaks it. At the very
      // moment `until` the link has expired; a missing `until` counts as 0, long past.
      const isSigned = given === signature(world, name, until) && world.clock.now() < until
      // Read for its effect, not its value: without a session an unsigned request ends here with
      // 401, before the lookup could tell whether the file exists.
      if (!isSigned) void request.viewer
      const file = found(world.files.get(name), 'Файла больше нет')
      // A stranger's file is never shown as a page.
      return reply
        .headers({
          'Content-Type': file.type || 'application/octet-stream',
          'Content-Disposition': file.type in PICTURE_EXTENSIONS ? 'inline' : 'attachment',
          'Content-Security-Policy': "sandbox; default-src 'none'",
          'X-Content-Type-Options': 'nosniff',
          'Cross-Origin-Resource-Policy': 'cross-origin',
          'Cache-Control': 'private, max-age=3600',
        })
        .send(file.bytes)
    },
  )
}
