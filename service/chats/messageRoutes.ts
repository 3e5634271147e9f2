/** Inside a chat: its history, and all that can be done with a message. */
import { Type } from '@sinclair/typebox'

import type { ChatKind } from '@/lib/records'

import type { Routes } from '../core/routing'
import { byId, byPath, FileUrl, Nullable, Text } from '../core/validation'
import { chatHolding, chatNamedBy, messageIn, ownChat, ownMessage, writableChat } from './access'
import { historyFor, messageFor, pollFor, reactionsFor } from './history'
import { markRead, react, vote } from './reading'
import { deleteMessage, editMessage, sendMessage } from './writing'

/**
 * The loop in messageRoutes gives each of these paths its own GET, PATCH and DELETE. The :id is
 * that of the chat itself, which for a meeting or a community is the id of that meeting or
 * community, so no lookup table stands between the two.
 */
const HISTORIES: [kind: ChatKind, path: string][] = [
  ['direct', '/threads/:id/messages'],
  ['activity', '/activities/:id/thread/messages'],
  ['community', '/communities/:id/thread/messages'],
]

const byMessage = byPath('id', 'messageId')

/**
 * The three are optional one by one, so the schema lets through a body with none of them or with
 * several. Which chat is meant is left to chatNamedBy, which gets the body whole.
 */
const Address = {
  threadId: Type.Optional(Type.String()),
  activityId: Type.Optional(Type.String()),
  communityId: Type.Optional(Type.String()),
}

/**
 * Zero passes. A receipt with 0 leaves the reader's mark where it was, since markRead keeps the
 * larger number, but it still clears unreadMark.
 */
const Seq = Type.Integer({ minimum: 0 })

const HistoryQuery = Type.Object({ afterSeq: Type.Optional(Seq), before: Type.Optional(Type.String()) })

/**
 * Nothing here is required, so an empty object passes the schema and sendMessage refuses it with
 * EMPTY_MESSAGE. A poll of one option or of thirteen doesn't get as far as the handler.
 */
const Write = Type.Object({
  ...Address,
  clientMessageId: Type.Optional(Type.String({ maxLength: 100 })),
  text: Type.Optional(Nullable(Type.String())),
  imageUrl: Type.Optional(Nullable(FileUrl)),
  replyToId: Type.Optional(Nullable(Type.String())),
  poll: Type.Optional(
    Type.Object({
      question: Text(300),
      options: Type.Array(Text(100), { minItems: 2, maxItems: 12 }),
      multiple: Type.Boolean(),
    }),
  ),
})

/**
 * Handlers find the chat first and the message inside it second, so an id from another chat is
 * never looked up on its own. Sending, editing, reacting and voting go through writableChat;
 * reading, receipts and deleting go through ownChat.
 */
export const messageRoutes: Routes = (app, world) => {
  for (const [kind, path] of HISTORIES) {
    app.get(path, { schema: { ...byId, querystring: HistoryQuery } }, async ({ params, query, viewer }) =>
      historyFor(world, ownChat(world, { kind, id: params.id }, viewer.id), query, viewer.id),
    )

    app.patch(
      `${path}/:messageId`,
      { schema: { ...byMessage, body: Type.Object({ text: Type.String() }) } },
      async ({ params, body, viewer }) => {
        const chat = writableChat(world, { kind, id: params.id }, viewer.id)
        const message = ownMessage(world, chat, params.messageId, viewer.id)
        editMessage(world, chat, message, body.text)
        // editMessage changes the stored object in place, so the answer built here already has the
        // new text and editedAt.
        return { message: messageFor(world, message, viewer.id) }
      },
    )

    app.delete(`${path}/:messageId`, { schema: byMessage }, async ({ params, viewer }) => {
      const chat = ownChat(world, { kind, id: params.id }, viewer.id)
      deleteMessage(world, chat, ownMessage(world, chat, params.messageId, viewer.id))
    })
  }

  // For a repeated clientMessageId sendMessage gives back the message stored the first time, so a
  // phone that retries gets an answer of the same shape and needs no special case.
  app.post('/messages', { schema: { body: Write } }, async ({ body, viewer }) => ({
    message: messageFor(world, sendMessage(world, chatNamedBy(body), viewer.id, body), viewer.id),
  }))

  app.post(
    '/messages/:id/reactions',
    { schema: { ...byId, body: Type.Object({ ...Address, emoji: Text(32) }) } },
    async ({ params, body, viewer }) => {
      const chat = writableChat(world, chatNamedBy(body), viewer.id)
      const message = messageIn(world, chat, params.id)
      react(world, chat, message, viewer.id, body.emoji)
      // Read after react has changed the map: if the person sent the emoji they already had, the
      // answer comes without it.
      return { reactions: reactionsFor(message, viewer.id) }
    },
  )

  app.post(
    '/messages/:id/poll/votes',
    { schema: { ...byId, body: Type.Object({ optionIds: Type.Array(Type.String(), { minItems: 1 }) }) } },
    async ({ params, body, viewer }) => {
      // The body carries no address here, unlike that of reactions, so the chat is found by the
      // message. At least one option is required, hence a vote can be replaced but not emptied;
      // vote drops duplicates, and ['a', 'a'] passes as a single choice.
      const chat = writableChat(world, chatHolding(world, params.id), viewer.id)
      const poll = vote(world, chat, messageIn(world, chat, params.id), viewer.id, body.optionIds)
      return { poll: pollFor(poll, viewer.id) }
    },
  )

  // The message of the path isn't looked up: it may have been deleted while the receipt was on its way.
  app.post(
    '/messages/:id/receipts',
    { schema: { body: Type.Object({ ...Address, status: Type.Literal('read'), upToSeq: Seq }) } },
    async ({ body, viewer }) => markRead(world, ownChat(world, chatNamedBy(body), viewer.id), viewer.id, body.upToSeq),
  )
}
