/** The task that the system wakes for pushes it doesn't show by itself. The app's entry loads this module first. */
import { closeFormerSessions } from './account/formerSessions'
import { awaitToken } from './client/token'
import { showNotification, wakeTaskForPushes } from './device/background/notifications'
import { defineTask } from './device/background/tasks'
import { localFromTaskPayload } from './push/pushPayload'

export const PUSH_TASK = 'vl-push-present'

defineTask(PUSH_TASK, async ({ data, error }) => {
  // Nobody is signed in, but the service hasn't heard of it.
  if ((await awaitToken()) === null) return closeFormerSessions()
  const notification = error ? null : localFromTaskPayload(data)
  if (notification) await showNotification(notification)
})

/** Whether this device can show such pushes. */
export async function registerPushTask(): Promise<boolean> {
  try {
    await wakeTaskForPushes(PUSH_TASK)
    return true
  } catch {
    return false
  }
}
