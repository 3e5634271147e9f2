import { type ListAnswer, listFrom } from '../client/answers'
import { api, type ApiPath, path, withQuery } from '../client/api'
import { changesSoFar } from '../client/changes'
import type { Activity } from '../records'
import { renewReminders } from './reminder'

export type MySide = 'guest' | 'host'

async function listMine(list: ApiPath, tellsOfHosted = true): Promise<Activity[]> {
  const changesBefore = changesSoFar()
  const answer = await api.get<ListAnswer<Activity, 'items' | 'activities'> & { nextCursor?: string | null }>(list)
  const activities = listFrom<Activity, 'items' | 'activities'>(answer, 'items', 'activities')
  // A meeting that was published or moved here meanwhile has its reminder already.
  const isUpToDate = changesSoFar() === changesBefore
  if (tellsOfHosted && isUpToDate && !answer?.nextCursor) void renewReminders(activities)
  return activities
}

/** The user's meetings on one side of the table, or on both; past and cancelled ones too: after years, megabytes. */
export const listMyActivities = (role?: MySide): Promise<Activity[]> =>
  listMine(withQuery(path`/me/activities`, { role }), role !== 'guest')

/** Those to come and under way, the next ones first: they lead any search for what suits, which here finds nothing else. */
export const listMyNext = (): Promise<Activity[]> => listMine(path`/activities?lat=0&lng=0&radius=1&sort=match`)
