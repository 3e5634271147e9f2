import { createFromForm } from '@/lib/client/createOnce'
import type { LegWrite, TripLeg } from '@/lib/records'
import { addLeg, listLegs, updateLeg } from '@/lib/trips/plan'

interface Owner {
  /** Otherwise it is a common leg. */
  mine: boolean
  meId?: string
}

/** Gives the function that adds the leg of one form, once, however often that is tried. */
export const addLegOnce = (activityId: string, { mine, meId }: Owner): ((leg: LegWrite) => Promise<TripLeg>) =>
  createFromForm({
    create: leg => addLeg(activityId, { ...leg, mine }),
    // Two friends may well take the same train.
    list: async () => (await listLegs(activityId)).filter(({ userId }) => (mine ? userId === meId : !userId)),
    isSame: (leg, sent) =>
      leg.kind === sent.kind &&
      leg.fromTitle === sent.fromTitle &&
      leg.toTitle === sent.toTitle &&
      Date.parse(leg.departAt) === Date.parse(sent.departAt),
    update: (id, leg) => updateLeg(activityId, id, leg),
  })
