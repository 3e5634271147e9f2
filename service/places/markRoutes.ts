/** A place's history and reviews, its interests, and the mark of having been there. */
import { Type } from '@sinclair/typebox'

import { forbidden, found, Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byPath, Text } from '../core/validation'
import { tagOf } from '../discovery/interests'
import { findNotes, hasVisited, historyAt, interestsAt, NamedPoint, notesAt, placeKeyOf, reviewsAt } from './marks'

/**
 * 1 and -1 are votes, 0 takes the vote back; fractions are refused.
 */
const Vote = Type.Object({ value: Type.Integer({ minimum: -1, maximum: 1 }) })

export const placeMarkRoutes: Routes = (app, world) => {
  app.get('/places/:id/history', { schema: byId }, async ({ params, viewer }) =>
    historyAt(world, placeKeyOf(world, params.id), viewer.id),
  )

  app.post(
    '/places/:id/reviews',
    { schema: { ...byId, body: Type.Object({ text: Text(2000) }) } },
    async ({ params, body, viewer }) => {
      // Resolved once, so that the check for a visit and the stored review use the same key,
      // whichever of its ids the place was called by.
      const placeKey = placeKeyOf(world, params.id)
      if (!hasVisited(world, placeKey, viewer.id)) {
        throw new Refusal(403, 'NOT_VISITED', 'Отзыв могут оставить те, кто был здесь на встрече')
      }
      // An earlier review by the same person lends its id, so writing again replaces it instead of
      // adding a second one. The votes start empty, since they were given to the old text.
      const id = reviewsAt(world, placeKey).find(({ authorId }) => authorId === viewer.id)?.id ?? world.chance.id()
      world.placeReviews.set(id, { id, placeKey, authorId: viewer.id, text: body.text, votes: new Map() })
    },
  )

  app.post('/places/reviews/:id/vote', { schema: { ...byId, body: Vote } }, async ({ params, body, viewer }) => {
    // The id is the review's own, so placeKeyOf has no part here. `votes` is the stored map
    // itself, and changing it is enough to save the vote.
    const { authorId, votes } = found(world.placeReviews.get(params.id), 'Этого отзыва больше нет')
    if (authorId === viewer.id) throw forbidden('За свой отзыв голосовать нельзя')
    // A withdrawn vote is removed, not kept as 0, so the map holds only 1 and -1.
    if (body.value === 0) votes.delete(viewer.id)
    else votes.set(viewer.id, body.value)
  })

  app.get('/places/:id/interests', { schema: byId }, async ({ params, viewer }) => ({
    interests: interestsAt(world, params.id, viewer.id),
  }))

  app.post(
    '/places/:id/interests',
    { schema: { ...byId, body: Type.Object({ tag: Text(40), ...NamedPoint }) } },
    async ({ params, body, viewer }) => {
      const { tags } = notesAt(world, params.id, body)
      const tag = tagOf(body.tag)
      // For a new tag `tags.get` gives undefined, which makes an empty set. Adding the same person
      // twice changes nothing.
      tags.set(tag, new Set(tags.get(tag)).add(viewer.id))
    },
  )

  app.delete('/places/:id/interests/:tag', { schema: byPath('id', 'tag') }, async ({ params, viewer }) => {
    // findNotes rather than notesAt: taking a mark away must not begin notes for a place that has
    // none.
    const tags = findNotes(world, params.id)?.tags
    const tag = tagOf(params.tag)
    tags?.get(tag)?.delete(viewer.id)
    // A tag without people is dropped, or interestsAt would list it with a count of 0. For a
    // missing tag the size is undefined, so nothing happens.
    if (tags?.get(tag)?.size === 0) tags.delete(tag)
  })

  // This mark alone doesn't allow a review: hasVisited looks at check-ins, not at visitedBy.
  // `void` keeps the set out of the response.
  app.put(
    '/places/:id/visited',
    { schema: { ...byId, body: Type.Object(NamedPoint) } },
    async ({ params, body, viewer }) => void notesAt(world, params.id, body).visitedBy.add(viewer.id),
  )

  app.delete(
    '/places/:id/visited',
    { schema: byId },
    async ({ params, viewer }) => void findNotes(world, params.id)?.visitedBy.delete(viewer.id),
  )
}
