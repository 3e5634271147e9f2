/** News: the posts, their slow jobs, and the listening that follows a person from device to device. */
import { Type } from '@sinclair/typebox'

import type { NewsDuplicateJob } from '@/lib/records'

import { openThread } from '../chats/lists'
import { sendMessage } from '../chats/writing'
import type { Routes } from '../core/routing'
import { byId, FileUrl, Nullable, Text } from '../core/validation'
import type { Account } from '../people/records'
import { newsRecord, postOf, prepareMaterial, readerOf, runJob, voice } from './rules'
import { EDITORS_ID } from './sample'

const Amount = Type.Number({ minimum: 0 })
const meta = { title: Type.String(), source: Type.String(), artworkUrl: Type.Optional(Nullable(FileUrl)) }
const Listen = Type.Object({ position: Amount, duration: Amount, done: Type.Boolean(), heardAt: Amount, ...meta })
const Queue = Type.Object({ items: Type.Array(Type.Object({ id: Type.String(), ...meta })), changedAt: Amount })

export const newsRoutes: Routes = (app, world) => {
  const reading = ({ viewer, params }: { viewer: Account; params: { id: string } }) => ({
    reader: readerOf(world, viewer),
    post: postOf(world, params.id),
  })

  app.get('/news/access', async ({ viewer }) => ({ enabled: viewer.newsAccess }))

  app.get('/news', async ({ viewer }) => {
    const reader = readerOf(world, viewer)
    const posts = [...world.newsPosts.values()].filter(({ id }) => !reader.gone.has(id))
    return { items: posts.map(post => newsRecord(world, post, reader)) }
  })

  app.post('/news/:id/full', { schema: byId }, async request => prepareMaterial(world, reading(request).post))

  app.post('/news/:id/audio', { schema: byId }, async request => voice(world, reading(request).post))

  app.post(
    '/news/:id/duplicate',
    { schema: { ...byId, body: Type.Object({ force: Type.Boolean() }) } },
    async (request): Promise<NewsDuplicateJob> => {
      const { reader, post } = reading(request)
      if (!runJob(world, post, 'duplicate')) return { status: 'running' }
      if (!post.repeats && !request.body.force) return { status: 'fresh', reason: 'В прошлых выпусках похожего нет' }
      reader.gone.add(post.id)
      return { status: 'removed', reason: post.repeats ? `Уже выходило: «${post.repeats}»` : 'Снято по вашей просьбе' }
    },
  )

  app.post('/news/:id/like', { schema: { ...byId, body: Type.Object({ on: Type.Boolean() }) } }, async request => {
    const { reader, post } = reading(request)
    if (request.body.on) reader.liked.add(post.id)
    else reader.liked.delete(post.id)
  })

  app.post('/news/:id/dismiss', { schema: byId }, async request => {
    const { reader, post } = reading(request)
    reader.gone.add(post.id)
  })

  app.post('/news/:id/report', { schema: { ...byId, body: Type.Object({ text: Text(2000, 3) }) } }, async request => {
    const { post } = reading(request)
    const { viewer, body } = request
    const chat = openThread(world, viewer.id, EDITORS_ID)
    sendMessage(world, chat, viewer.id, { text: `Неточность в материале «${post.title}»: ${body.text}` })
    sendMessage(world, chat, EDITORS_ID, { text: 'Спасибо! Проверим и напишем сюда.' })
    return { threadId: chat.id }
  })

  app.put('/news/:id/listen', { schema: { ...byId, body: Listen } }, async request => {
    const { reader, post } = reading(request)
    if (request.body.heardAt >= (reader.listens.get(post.id)?.heardAt ?? 0)) reader.listens.set(post.id, request.body)
  })

  app.get('/news/listens', async ({ viewer }) => ({
    items: [...readerOf(world, viewer).listens]
      .map(([id, listen]) => ({ id, ...listen }))
      .sort((a, b) => b.heardAt - a.heardAt),
  }))

  app.put('/news/queue', { schema: { body: Queue } }, async ({ viewer, body }) => {
    const reader = readerOf(world, viewer)
    if (body.changedAt >= (reader.queue?.changedAt ?? 0)) reader.queue = body
  })

  app.get('/news/queue', async ({ viewer }) => ({ queue: readerOf(world, viewer).queue }))
}
