/** Small services for the app itself: analytics, its own updates, link previews. */
import { Type } from '@sinclair/typebox'

import type { AnalyticsEvent, OnboardingEvent } from '@/lib/records'

import { found } from '../core/refusals'
import type { Routes } from '../core/routing'
import { previewOf } from './linkPreviews'

/** Whatever it holds: analytics never refuses. */
const Anything = Type.Unsafe<AnalyticsEvent & OnboardingEvent>(Type.Any())

export const appRoutes: Routes = (app, world) => {
  for (const kind of ['events', 'onboarding']) {
    app.post(`/analytics/${kind}`, { config: { open: true }, schema: { body: Anything } }, async ({ body }) => {
      world.analytics.push(body)
    })
  }

  // Asked before anybody has signed in, too.
  app.get('/app/android/latest', { config: { open: true } }, async () =>
    found(world.androidRelease, 'Новой версии нет'),
  )

  // From a fixed table: fetching what users name would open this machine's network to them.
  app.get('/links/preview', { schema: { querystring: Type.Object({ url: Type.String() }) } }, async ({ query }) => ({
    linkPreview: previewOf(query.url),
  }))
}
