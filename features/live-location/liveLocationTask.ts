/**
 * The task that the system wakes with new positions. The app's entry loads this module first; the work behind it is
 * loaded only when it is called for.
 */
import { onDeviceWipe, onStopBackgroundWork } from '@/lib/account/deviceWipe'
import { onWrite } from '@/lib/client/changes'
import { defineTask } from '@/lib/device/background/tasks'

import { runLiveLocationTask } from './recording/run'
import { LIVE_LOCATION_TASK } from './recording/taskName'
import { withdraw } from './recording/visibility'
import { dropTracking, stopTracking, stopWhereEnded } from './tracking'

defineTask(LIVE_LOCATION_TASK, event => runLiveLocationTask(event))

onStopBackgroundWork('tracking', async () => {
  // At once: the service takes both only while the session lasts.
  await Promise.allSettled([stopTracking(), withdraw()])
})

// Also for what was started since that stop, or by a process before this one.
onDeviceWipe(() => dropTracking())

// Also the answer to a notification may end a meeting for the user, and the news that somebody else has cancelled it.
onWrite(({ path }) => {
  if (/\/(activities|gap)\b/.test(path)) void stopWhereEnded()
})
