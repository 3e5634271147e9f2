/** How the service lists meetings: bare or under either key, whatever the call. */
import { findList, type ListAnswer } from '../client/answers'
import { api, type ApiPath } from '../client/api'
import type { Activity, Page } from '../records'
import { settle } from './settle'

export interface ActivityPage extends Page<Activity> {
  /** An answer without any list reads as empty, but must not cost what is stored. */
  hasList?: boolean
}

export async function listActivities(target: ApiPath, signal?: AbortSignal): Promise<ActivityPage> {
  const answer = await api.get<ListAnswer<Activity, 'items' | 'activities'> & Partial<Page<Activity>>>(target, {
    signal,
  })
  const list = findList<Activity, 'items' | 'activities'>(answer, 'items', 'activities')
  return { items: await settle(list ?? []), nextCursor: answer?.nextCursor, hasList: list !== undefined }
}
