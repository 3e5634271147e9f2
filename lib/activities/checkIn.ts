import { api, path } from '../client/api'
import { makeSure } from '../client/whatBecameOf'
import type { CheckInWrite } from '../records'

/** The user has arrived: by their own word, by a notification's button or by coming near. */
export function checkIn(activityId: string, write: CheckInWrite): Promise<void> {
  const send = () => api.post<void>(path`/activities/${activityId}/checkins`, write)
  // To the service, a second one is still the first.
  return makeSure(send(), () => send().then(() => true))
}
