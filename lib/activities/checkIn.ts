import { notify } from '@/ui/toast/toast'

import { getMe } from '../account/api'
import { api, ApiError, path } from '../client/api'
import { NO_CONNECTION, notifyRefusal } from '../client/problems'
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

/** By an earlier press, or by the host's scan: they are there all the same. */
export const hadCheckedIn = (error: unknown): boolean =>
  error instanceof ApiError && error.code === 'ALREADY_CHECKED_IN'

/** After a press on «Я на месте». */
export function notifyNotCheckedIn(error: unknown): void {
  if (hadCheckedIn(error)) notify('Приход уже отмечен')
  else notifyRefusal('Не получилось отметиться', error, NO_CONNECTION)
}
