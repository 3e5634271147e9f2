import { type ListAnswer, listFrom } from '../client/answers'
import { api, path, withQuery } from '../client/api'
import { changesSoFar } from '../client/changes'
import type { Activity } from '../records'
import { renewReminders } from './reminder'

export type MySide = 'guest' | 'host'

/** The user's meetings on one side of the table, or on both; past and cancelled ones too. */
export async function listMyActivities(role?: MySide): Promise<Activity[]> {
  const changesBefore = changesSoFar()
  const answer = await api.get<ListAnswer<Activity, 'items' | 'activities'>>(withQuery(path`/me/activities`, { role }))
  const activities = listFrom(answer, 'items', 'activities')
  // A meeting that was published or moved here meanwhile has its reminder already.
  if (role !== 'guest' && changesSoFar() === changesBefore) void renewReminders(activities)
  return activities
}
