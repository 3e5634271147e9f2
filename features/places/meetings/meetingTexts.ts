/*
 * Puts the count of those going, the capacity and the host's first name into one line.
 */
import { goingCount, goingWord } from '@/lib/activities/seats'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf } from '@/lib/text/format'

/** идут 3 из 6 · зовёт Аня */
export function whoGoesLine(activity: Activity): string {
  const count = goingCount(activity)
  const going = `${goingWord(count)} ${count}`
  const host = firstNameOf(activity.host?.name)
  // With no capacity, or zero, the total is left out: «идут 3».
  return dotted(activity.capacity ? `${going} из ${activity.capacity}` : going, host && `зовёт ${host}`)
}
