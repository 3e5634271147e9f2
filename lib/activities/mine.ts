import { type ListAnswer, listFrom } from '../client/answers'
import { api, path, withQuery } from '../client/api'
import type { Activity } from '../records'

export type MySide = 'guest' | 'host'

/** The user's meetings on one side of the table, or on both; past and cancelled ones too. */
export async function listMyActivities(role?: MySide): Promise<Activity[]> {
  const answer = await api.get<ListAnswer<Activity, 'items' | 'activities'>>(withQuery(path`/me/activities`, { role }))
  return listFrom(answer, 'items', 'activities')
}
