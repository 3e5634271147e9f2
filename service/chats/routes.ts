/** A person's chats: the three lists, what they set for each, and the search. */
import { Type } from '@sinclair/typebox'

import { CHAT_KINDS } from '@/lib/records'
import { invalid } from '../core/refusals'
import type { Routes } from '../core/routing'
import { OneOf } from '../core/validation'
import { ownChat } from './access'
import { activityRows, communityRows, directRows, findMessages, openThread } from './lists'
import { setPrefs } from './rules'

/**
 * Counted after trimming, so a single letter between two spaces has length 1 and is refused.
 */
const SHORTEST_QUERY = 2

const byChat = { params: Type.Object({ kind: OneOf(...CHAT_KINDS), id: Type.String() }) }

/**
 * Callers say unread where the stored settings say unreadMark; the handler below translates.
 */
const Prefs = Type.Partial(Type.Object({ muted: Type.Boolean(), pinned: Type.Boolean(), unread: Type.Boolean() }))

export const chatRoutes: Routes = (app, world) => {
  app.get('/threads', async ({ viewer }) => ({ threads: directRows(world, viewer.id) }))

  app.get('/threads/activities', async ({ viewer }) => ({ threads: activityRows(world, viewer.id) }))

  app.get('/threads/communities', async ({ viewer }) => ({ threads: communityRows(world, viewer.id) }))

  app.post('/threads', { schema: { body: Type.Object({ userId: Type.String() }) } }, async ({ body, viewer }) => ({
    thread: { id: openThread(world, viewer.id, body.userId).id },
  }))

  app.patch('/chats/:kind/:id/prefs', { schema: { ...byChat, body: Prefs } }, async ({ params, body, viewer }) => {
    const chat = ownChat(world, params, viewer.id)
    // An empty body is refused as well as one with two settings, and an unknown chat is refused
    // before either.
    if (Object.keys(body).length !== 1) throw invalid('За один раз меняется одна настройка')
    const { unread, ...switches } = body
    // Compared with undefined because false is a real value: { unread: false } must become {
    // unreadMark: false }, while { pinned: true } passes through unchanged.
    setPrefs(chat, viewer.id, unread === undefined ? switches : { unreadMark: unread })
  })

  app.delete('/chats/:kind/:id', { schema: byChat }, async ({ params, viewer }) => {
    const chat = ownChat(world, params, viewer.id)
    // No message is removed, and nobody else's list changes. With lastSeq at 7 the chat stays
    // hidden for this person while isHidden finds 7 <= 7; message 8 brings it back.
    setPrefs(chat, viewer.id, { hiddenUpTo: chat.lastSeq })
  })

  app.get(
    '/messages/search',
    { schema: { querystring: Type.Object({ q: Type.String() }) } },
    async ({ query, viewer }) => {
      const text = query.q.trim()
      if (text.length < SHORTEST_QUERY) throw invalid('Для поиска нужно хотя бы два знака')
      return { items: findMessages(world, viewer.id, text) }
    },
  )
}
