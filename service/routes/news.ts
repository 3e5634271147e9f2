/** News: who may read them. */
import type { Routes } from '../server'

export const newsRoutes: Routes = app => {
  app.get('/news/access', async ({ viewer }) => ({ enabled: viewer.newsAccess }))
}
