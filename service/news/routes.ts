/** News: who may read them. */
import type { Routes } from '../core/routing'

export const newsRoutes: Routes = app => {
  app.get('/news/access', async ({ viewer }) => ({ enabled: viewer.newsAccess }))
}
