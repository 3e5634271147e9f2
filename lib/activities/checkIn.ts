import { api, path } from '../client/api'
import { sendSurely } from '../client/whatBecameOf'
import type { CheckInWrite } from '../records'

/** The user has arrived: by their own word, by a notification's button or by coming near. */
export const checkIn = (activityId: string, write: CheckInWrite): Promise<void> =>
  sendSurely(() => api.post(path`/activities/${activityId}/checkins`, write))
