import { listMyActivities } from '@/lib/activities/mine'
import { changeActivity } from '@/lib/activities/organising'
import { api, path } from '@/lib/client/api'
import { createOnce } from '@/lib/client/createOnce'
import type { Activity, ActivityWrite } from '@/lib/records'

type Answer = { id?: string; activity?: { id?: string } } | undefined

/** Two activities of one host that agree in all of this are the same. */
const TELLING = ['type', 'title', 'description', 'startsAt', 'place', 'capacity', 'visibility'] as const

/** Gives the new id, if the answer names it. */
export const postActivity = createOnce(
  async (body: ActivityWrite): Promise<string | undefined> => {
    const answer = await api.post<Answer>(path`/activities`, { ...body, createdVia: 'manual' })
    return answer?.id ?? answer?.activity?.id
  },
  async body => {
    const isSame = (hosted: Activity) =>
      hosted.status !== 'cancelled' && TELLING.every(field => (hosted[field] ?? null) === (body[field] ?? null))
    const arrived = (await listMyActivities('host')).find(isSame)
    // The form may have changed since, in what doesn't tell activities apart.
    if (arrived) await changeActivity(arrived.id, body)
    return arrived?.id
  },
)
