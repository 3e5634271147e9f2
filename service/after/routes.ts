/** After a meeting: looking back on it, the promises made there, and what came of it. */
import { Type } from '@sinclair/typebox'

import { MUST_HAVE_ANSWERS, PROMISE_STATUSES } from '@/lib/records'
import { allowed } from '../activities/access'
import { canEdit, takesPart } from '../activities/rules'
import { forbidden, found } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byIdAndUser, Nullable, OneOf, Text } from '../core/validation'
import { attended, lookedBackOn } from './access'
import { changeDebrief, debriefFor, debriefsFor, review } from './debriefs'
import { changeStatus, promiseFor, promisesOf, tellOfPromise, writePromise } from './promises'
import { organizerProgress, recapOf, shareSummaryOf } from './results'

const Rating = Type.Union([Type.Literal(1), Type.Literal(2), Type.Literal(3), Type.Literal(4), Type.Literal(5)])

/**
 * Used by the debrief's patch route inside Type.Partial, so a call may name just the answers that
 * it changes: { rating: 4 } passes, while { rating: 6 } matches none of the five literals.
 */
const Answers = Type.Object({
  rating: Nullable(Rating),
  repeatScore: Nullable(Type.Union([Type.Literal(5), Type.Literal(2)])),
  insights: Nullable(Type.String({ maxLength: 4000 })),
  highlight: Nullable(Type.String({ maxLength: 140 })),
  highlightPublic: Type.Boolean(),
})

/**
 * Holds nothing of the writer, whom the route adds from viewer.id. An empty userIds is refused by
 * the schema before writePromise runs.
 */
const NewPromise = Type.Object({
  direction: OneOf('given', 'received'),
  userIds: Type.Array(Type.String(), { minItems: 1 }),
  text: Text(500),
})

const Status = OneOf(...PROMISE_STATUSES)

/**
 * The same words for an id that never existed and for a promise deleted earlier, as the map holds
 * nothing for either.
 */
const NO_PROMISE = 'Эту запись уже убрали'

export const afterRoutes: Routes = (app, world) => {
  // ── Debriefs ──

  app.get('/me/debriefs', async ({ viewer }) => debriefsFor(world, viewer.id))

  // lookedBackOn is an argument here, so it runs first: if it throws, debriefFor isn't reached.
  app.get('/activities/:id/debrief', { schema: byId }, async ({ params, viewer }) =>
    debriefFor(world, lookedBackOn(world, params.id, viewer), viewer.id),
  )

  app.patch(
    '/activities/:id/debrief',
    { schema: { ...byId, body: Type.Partial(Answers) } },
    async ({ params, body, viewer }) => changeDebrief(lookedBackOn(world, params.id, viewer), viewer.id, body),
  )

  // Two paths are registered, one per word, but both close the debrief with the same change, so
  // changeDebrief isn't told which of them was called.
  for (const ending of ['complete', 'dismiss']) {
    app.post(`/activities/:id/debrief/${ending}`, { schema: byId }, async ({ params, viewer }) =>
      changeDebrief(lookedBackOn(world, params.id, viewer), viewer.id, { closed: true }),
    )
  }

  // Rating is not nullable here, unlike in the debrief's answers: a review has to carry one, and
  // its comment alone may be null.
  app.put(
    '/activities/:id/debrief/reviews/:userId',
    {
      schema: {
        ...byIdAndUser,
        body: Type.Object({ rating: Rating, comment: Nullable(Type.String({ maxLength: 1000 })) }),
      },
    },
    async ({ params, body, viewer }) =>
      review(lookedBackOn(world, params.id, viewer), { authorId: viewer.id, targetId: params.userId, ...body }),
  )

  // One answer is kept per person, and a later one replaces it. The void matters because Map.set
  // returns the whole map, which would otherwise become the response.
  app.post(
    '/me/must-have',
    { schema: { body: Type.Object({ answer: OneOf(...MUST_HAVE_ANSWERS), activityId: Type.String() }) } },
    async ({ body, viewer }) => void world.mustHaveAnswers.set(viewer.id, body.answer),
  )

  // ── Promises ──

  app.post('/activities/:id/promises', { schema: { ...byId, body: NewPromise } }, async ({ params, body, viewer }) => {
    // One call can write several promises, so the result is a list, used for both the news and the
    // answer.
    const written = writePromise(world, attended(world, params.id, viewer), viewer.id, body)
    // Told after writePromise has returned, so a refusal there leaves nobody with news of a
    // promise that wasn't made.
    for (const promise of written) tellOfPromise(world, promise)
    return { promises: written.map(promise => promiseFor(world, promise, viewer.id)) }
  })

  // Without a status in the query each promise's status is compared with itself, so all of them
  // pass; ?status=done keeps the done ones. filter has made a new array by then, so reverse
  // doesn't disturb whatever promisesOf returned.
  app.get(
    '/me/promises',
    { schema: { querystring: Type.Object({ status: Type.Optional(Status) }) } },
    async ({ query, viewer }) => ({
      items: promisesOf(world, viewer.id)
        .filter(({ status }) => status === (query.status ?? status))
        .reverse(),
    }),
  )

  app.patch(
    '/promises/:id',
    { schema: { ...byId, body: Type.Object({ status: Status }) } },
    async ({ params, body, viewer }) =>
      changeStatus(found(world.promises.get(params.id), NO_PROMISE), viewer.id, body.status),
  )

  // The order decides the answer: a missing promise is reported as gone, somebody else's as
  // forbidden, and the deletion comes last. A second delete of the same id therefore gets the
  // first refusal.
  app.delete('/promises/:id', { schema: byId }, async ({ params, viewer }) => {
    const { createdById } = found(world.promises.get(params.id), NO_PROMISE)
    if (createdById !== viewer.id) throw forbidden('Убрать запись может только тот, кто её сделал')
    world.promises.delete(params.id)
  })

  // ── Results ──

  app.get('/activities/:id/recap', { schema: byId }, async ({ params, viewer }) => ({
    recap: recapOf(allowed(world, params.id, viewer, canEdit)),
  }))

  // Guarded by takesPart, where the recap above asks canEdit, so changing who may read one leaves
  // the other as it is.
  app.get('/activities/:id/share-summary', { schema: byId }, async ({ params, viewer }) => ({
    summary: shareSummaryOf(world, allowed(world, params.id, viewer, takesPart)),
  }))

  // Needs no access check, since it takes no id and people can ask only about themselves.
  app.get('/me/organizer-progress', async ({ viewer }) => ({ progress: organizerProgress(world, viewer.id) }))
}
