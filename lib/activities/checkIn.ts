import { getMe } from '../account/api'
import { api, path } from '../client/api'
import { makeSure } from '../client/whatBecameOf'
import type { CheckInWrite } from '../records'
import { loadRoster } from './roster'

async function hasArrived(activityId: string): Promise<boolean> {
  const [me, roster] = await Promise.all([getMe(), loadRoster(activityId)])
  return roster.some(({ id, arrived }) => id === me.id && arrived === true)
}

/** The user has arrived: by their own word, by a notification's button or by coming near. */
export const checkIn = (activityId: string, write: CheckInWrite): Promise<void> =>
  makeSure(api.post(path`/activities/${activityId}/checkins`, write, { repeatable: true }), () =>
    hasArrived(activityId),
  )
