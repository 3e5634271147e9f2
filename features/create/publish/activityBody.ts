/** The request that a form becomes. */
import type { ActivityWrite } from '@/lib/records'

import type { ActivityForm } from '../form/activityForm'
import { titleOf } from '../form/checks'
import { endOf, startOf } from '../form/when'

/** Empty for an edit that leaves the place to be agreed. */
export type PlaceFields = Pick<ActivityWrite, 'place' | 'placeId' | 'userPlaceId' | 'lat' | 'lng' | 'placeTbd'>

/**
 * A text of blanks alone counts as cleared: ' ' becomes null, while ' Чай ' becomes 'Чай'.
 */
const orNull = (text: string): string | null => text.trim() || null

/**
 * A missing key and null differ here. Without an end, endsAt is sent as null, but travelMode and
 * trackingHours are left out unless tracking is on, and groupId unless the form has a seriesId. An
 * empty place adds no keys at all.
 */
export function activityBody(form: ActivityForm, phrase: boolean, place: PlaceFields): ActivityWrite {
  const { interestTags, rules, trackingEnabled, travelMode, trackingHours, seriesId } = form
  return {
    type: form.type,
    title: titleOf(form, phrase),
    description: orNull(form.description),
    ...place,
    secret: orNull(form.secret),
    startsAt: startOf(form).toISOString(),
    endsAt: endOf(form)?.toISOString() ?? null,
    capacity: form.capacity,
    visibility: form.visibility,
    requiresApproval: form.requiresApproval,
    trackingEnabled,
    interestTags,
    communityId: form.communityId,
    purpose: orNull(form.purpose),
    rules,
    howToFind: orNull(form.howToFind),
    ...(trackingEnabled && { travelMode, trackingHours }),
    ...(seriesId && { groupId: seriesId }),
  }
}
