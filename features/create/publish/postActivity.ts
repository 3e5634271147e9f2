import { api, path } from '@/lib/client/api'
import type { ActivityWrite } from '@/lib/records'

/** Gives the new id, if the answer names it. */
export async function postActivity(body: ActivityWrite): Promise<string | undefined> {
  type Answer = { id?: string; activity?: { id?: string } } | undefined
  const answer = await api.post<Answer>(path`/activities`, { ...body, createdVia: 'manual' })
  return answer?.id ?? answer?.activity?.id
}
