import { listMyActivities } from '@/lib/activities/mine'
import { changeActivity } from '@/lib/activities/organising'
import { api, path } from '@/lib/client/api'
import { createFromForm } from '@/lib/client/createOnce'
import { holds } from '@/lib/client/whatBecameOf'
import type { Activity, ActivityWrite } from '@/lib/records'

type Answer = (Partial<Activity> & { activity?: Activity }) | undefined

/** Two activities of one host that agree in all of this are the same. */
const TELLING = ['type', 'title', 'description', 'startsAt', 'place'] as const

/** Gives the function that publishes the activity of one form, once, however often that is tried. */
export const postOnce = (): ((body: ActivityWrite) => Promise<Partial<Activity> | undefined>) =>
  createFromForm({
    create: async body => {
      const answer = await api.post<Answer>(path`/activities`, { ...body, createdVia: 'manual' })
      return answer?.activity ?? answer
    },
    list: () => listMyActivities('host'),
    isSame: (hosted, sent) =>
      hosted.status !== 'cancelled' && TELLING.every(field => holds(hosted[field], sent[field])),
    update: async (id, body) => {
      await changeActivity(id, body)
      return { id }
    },
  })
