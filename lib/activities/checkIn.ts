import { recordFrom } from '../client/answers'
import { api, path } from '../client/api'
import { makeSure, sendSurely } from '../client/whatBecameOf'
import type { CheckInWrite, User } from '../records'
import { loadRoster } from './roster'

async function hasArrived(activityId: string): Promise<boolean> {
  const [answer, roster] = await Promise.all([api.get<{ user: User }>(path`/auth/me`), loadRoster(activityId)])
  const { id: userId } = recordFrom(answer, 'user')
  return roster.some(({ id, arrived }) => id === userId && arrived === true)
}

/** The user has arrived: by their own word, by a notification's button or by coming near. */
export const checkIn = (activityId: string, write: CheckInWrite): Promise<void> =>
  makeSure(
    sendSurely(() => api.post(path`/activities/${activityId}/checkins`, write)),
    () => hasArrived(activityId),
  )
