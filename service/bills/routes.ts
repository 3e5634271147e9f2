/** What a meeting cost, and who owes whom. */
import { Type } from '@sinclair/typebox'

import { allowed } from '../activities/access'
import { takesPart } from '../activities/rules'
import type { Routes } from '../core/routing'
import { billFor } from './rules'

export const billRoutes: Routes = (app, world) => {
  app.get(
    '/activities/:id/bills',
    { schema: { params: Type.Object({ id: Type.String() }) } },
    async ({ params, viewer }) => {
      const { id } = allowed(world, params.id, viewer, takesPart)
      const bills = [...world.bills.values()].filter(({ activityId }) => activityId === id)
      return { bills: bills.map(bill => billFor(world, bill)), settlements: [] }
    },
  )
}
