/** Location updates for as long as the page is open: the browser's watch feeds the task that a phone would wake. */
import { openAppSettings } from '../app/appSettings'
import { runTask } from '../background/tasks.web'
import { followPosition } from './position.web'
import type { Fix, UpdateOptions } from './trackingTypes'

export const TRACKS_IN_BACKGROUND = false

export const HAS_BATTERY_EXEMPTION = false

/** Browsers have one permission for both. */
export const askForBackgroundPosition = async (): Promise<boolean> => true

export const askForPrecisePosition = async (): Promise<boolean> => true

export const hasPositionSource = async (): Promise<boolean> => true

const stops = new Map<string, () => void>()

export async function startLocationUpdates(taskName: string, { intervalMs }: UpdateOptions): Promise<void> {
  stops.get(taskName)?.()
  let last: Fix['coords'] | undefined

  const deliver = () => {
    if (last) runTask(taskName, { data: { locations: [{ coords: last, timestamp: Date.now() }] }, error: null })
  }
  const stopFollowing = followPosition(
    ({ coords }) => {
      last = coords
      deliver()
    },
    error => {
      last = undefined
      runTask(taskName, { data: null, error })
    },
    { enableHighAccuracy: true },
  )
  // A browser says nothing while it stands still, which would look like a device that has stopped.
  const timer = setInterval(deliver, intervalMs)

  stops.set(taskName, () => {
    stopFollowing()
    clearInterval(timer)
  })
}

export async function stopLocationUpdates(taskName: string): Promise<void> {
  stops.get(taskName)?.()
  stops.delete(taskName)
}

export const hasLocationUpdates = async (taskName: string): Promise<boolean> => stops.has(taskName)

export const openLocationSettings = (): Promise<void> => openAppSettings()

export const requestBatteryExemption = async (): Promise<void> => {}
