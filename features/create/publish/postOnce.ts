import { listMyActivities } from '@/lib/activities/mine'
import { changeActivity } from '@/lib/activities/organising'
import { api, path } from '@/lib/client/api'
import { createOnce } from '@/lib/client/createOnce'
import type { Activity, ActivityWrite } from '@/lib/records'

type Answer = (Partial<Activity> & { activity?: Activity }) | undefined

/** Two activities of one host that agree in all of this are the same. */
const TELLING = ['type', 'title', 'description', 'startsAt', 'place', 'capacity', 'visibility'] as const

/**
 * Gives the function that publishes the activity of one form, once, however often that is tried. Each form needs its
 * own: another one means another activity.
 */
export function postOnce(): (body: ActivityWrite) => Promise<Partial<Activity> | undefined> {
  /** Any of it may have arrived, and the form may have changed since. */
  const sent: ActivityWrite[] = []
  const isSent = (hosted: Activity) =>
    hosted.status !== 'cancelled' &&
    sent.some(body => TELLING.every(field => (hosted[field] ?? null) === (body[field] ?? null)))

  return createOnce(
    async body => {
      sent.push(body)
      const answer = await api.post<Answer>(path`/activities`, { ...body, createdVia: 'manual' })
      return answer?.activity ?? answer
    },
    async body => {
      const arrived = (await listMyActivities('host')).find(isSent)
      if (!arrived) return undefined
      sent.push(body)
      await changeActivity(arrived.id, body)
      return { id: arrived.id }
    },
  )
}
