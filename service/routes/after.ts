/** After a meeting: what waits to be looked back on, and what came of it. */
import { Type } from '@sinclair/typebox'

import { canEdit, takesPart } from '../rules/activities'
import { debriefsFor } from '../rules/debriefs'
import { organizerProgress, recapOf, shareSummaryOf } from '../rules/results'
import type { Routes } from '../server'
import { allowed } from './activities'

const byId = { params: Type.Object({ id: Type.String() }) }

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
