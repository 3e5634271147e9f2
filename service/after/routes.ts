/** After a meeting: what waits to be looked back on, and what came of it. */
import { allowed } from '../activities/access'
import { canEdit, takesPart } from '../activities/rules'
import type { Routes } from '../core/routing'
import { byId } from '../core/validation'
import { debriefsFor } from './debriefs'
import { organizerProgress, recapOf, shareSummaryOf } from './results'

export const afterRoutes: Routes = (app, world) => {
  app.get('/me/debriefs', async ({ viewer }) => debriefsFor(world, viewer.id))

  app.get('/activities/:id/recap', { schema: byId }, async ({ params, viewer }) => ({
    recap: recapOf(allowed(world, params.id, viewer, canEdit)),
  }))

  app.get('/activities/:id/share-summary', { schema: byId }, async ({ params, viewer }) => ({
    summary: shareSummaryOf(world, allowed(world, params.id, viewer, takesPart)),
  }))

  app.get('/me/organizer-progress', async ({ viewer }) => ({ progress: organizerProgress(world, viewer.id) }))
}
