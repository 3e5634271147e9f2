/** What can be done with a trophy, on its card and on its screen. */
import { router } from 'expo-router'

export const gatherAgain = (activityId: string): void =>
  router.push(`/create?repeatOf=${encodeURIComponent(activityId)}`)
