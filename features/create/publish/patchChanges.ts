import { changeActivity } from '@/lib/activities/organising'
import type { Activity, ActivityWrite } from '@/lib/records'

type Field = keyof ActivityWrite

/** A name means nothing without its point, and an end nothing without its start. */
const TOGETHER: Field[][] = [
  ['place', 'placeId', 'userPlaceId', 'lat', 'lng', 'placeTbd'],
  ['startsAt', 'endsAt'],
]

const groupOf = (field: Field): Field[] => TOGETHER.find(group => group.includes(field)) ?? [field]

/**
 * Gives the function that saves what one form has changed of its activity. The rest stays as it is by now: another
 * organiser may have changed it since it was loaded.
 */
export function patchChanges(
  id: string,
  loaded: ActivityWrite,
): (body: ActivityWrite) => Promise<Activity | undefined> {
  /** Sent in vain, a change may have arrived all the same: taken back in the form, it has to be sent again. */
  const sent = new Set<Field>()

  return async body => {
    const isChanged = (field: Field) => sent.has(field) || JSON.stringify(body[field]) !== JSON.stringify(loaded[field])
    const fields = (Object.keys(body) as Field[]).filter(field => groupOf(field).some(isChanged))
    if (fields.length === 0) return undefined
    fields.forEach(field => sent.add(field))
    const changes = Object.fromEntries(fields.map(field => [field, body[field]]))
    return (await changeActivity<{ activity?: Activity } | undefined>(id, changes))?.activity
  }
}
