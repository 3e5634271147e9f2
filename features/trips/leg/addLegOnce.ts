import { createOnce } from '@/lib/client/createOnce'
import type { LegWrite, TripLeg } from '@/lib/records'
import { addLeg, listLegs, updateLeg } from '@/lib/trips/plan'

/** Two friends may well take the same train: the owner tells their legs apart. */
const isSame = (leg: LegWrite, other: LegWrite): boolean =>
  leg.kind === other.kind &&
  leg.fromTitle === other.fromTitle &&
  leg.toTitle === other.toTitle &&
  Date.parse(leg.departAt) === Date.parse(other.departAt)

interface Owner {
  /** Otherwise it is a common leg. */
  mine: boolean
  meId?: string
}

/** Gives the function that adds the leg of one form, once, however often that is tried. */
export function addLegOnce(activityId: string, { mine, meId }: Owner): (leg: LegWrite) => Promise<TripLeg> {
  const ownerId = mine ? meId : null
  /** Any of it may have arrived, and the form may have changed since. */
  const sent: LegWrite[] = []

  return createOnce(
    leg => {
      sent.push(leg)
      return addLeg(activityId, { ...leg, mine })
    },
    async leg => {
      const legs = await listLegs(activityId)
      const arrived = legs.find(
        ({ userId, ...stored }) => userId === ownerId && sent.some(tried => isSame(tried, stored)),
      )
      if (!arrived) return undefined
      sent.push(leg)
      return updateLeg(activityId, arrived.id, leg)
    },
  )
}
