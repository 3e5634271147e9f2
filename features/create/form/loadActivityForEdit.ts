/** Reads an activity into a form that, saved as it is, changes nothing. */
import { getActivity } from '@/lib/activities/api'
import { DURATIONS, pickOf } from '@/lib/activities/create/times'
import { getTeam } from '@/lib/activities/organising'
import { lastDayOf } from '@/lib/activities/phases'
import type { Activity } from '@/lib/records'
import { dayKey } from '@/lib/text/format'
import { listLegs, listStays } from '@/lib/trips/plan'

import { draftOfLeg, draftOfStay } from '../trip/drafts'
import { type ActivityForm, BLANK_FORM, type FormPatch, storedPlace } from './activityForm'
import { durationOf, toggledCustomDuration } from './when'

const DAY_MIN = 1440

/** A duration that no chip offers shows in the fields of an own one, if they can hold it. */
function durationFields(durationMin: number | null): FormPatch {
  const isOwn = !!durationMin && durationMin < DAY_MIN && DURATIONS.every(({ minutes }) => minutes !== durationMin)
  return { ...(isOwn && toggledCustomDuration({ customDuration: false, durationMin })), durationMin }
}

export function formOf(activity: Activity): ActivityForm {
  const { type, startsAt, endsAt, placeTbd } = activity
  return {
    ...BLANK_FORM,
    stored: activity,
    type,
    title: activity.title ?? '',
    description: activity.description ?? '',
    interestTags: activity.interestTags ?? [],
    communityId: activity.communityId ?? null,
    communityName: activity.community?.name ?? null,
    purpose: activity.purpose ?? '',
    rules: activity.rules ?? [],
    ...(startsAt && pickOf(startsAt)),
    ...durationFields(type === 'trip' ? null : durationOf(activity)),
    endDay: endsAt ? dayKey(lastDayOf(activity)) : null,
    ...(!placeTbd && storedPlace({ ...activity, name: activity.place, id: activity.placeId })),
    wasTbd: placeTbd === true,
    howToFind: activity.howToFind ?? '',
    capacity: activity.capacity ?? 0,
    visibility: activity.visibility ?? 'public',
    secret: activity.secret ?? '',
    requiresApproval: !!activity.requiresApproval,
    trackingEnabled: !!activity.trackingEnabled,
    travelMode: activity.travelMode ?? BLANK_FORM.travelMode,
    trackingHours: activity.trackingHours ?? BLANK_FORM.trackingHours,
  }
}

/** Everybody's personal legs stay out of the form, and so untouched by it. */
async function loadTripParts(id: string): Promise<FormPatch> {
  const [allLegs, allStays] = await Promise.all([listLegs(id), listStays(id)])
  const legs = allLegs.filter(({ userId }) => !userId).map(draftOfLeg)
  const stays = allStays.map(draftOfStay)
  return { draftLegs: legs, serverLegs: legs, draftStays: stays, serverStays: stays }
}

export interface LoadedForm {
  form: ActivityForm
  /** What could not be read, where the form may be saved without it. */
  error?: string
}

/** Fails unless the activity and a trip's plan are read. Helpers that are not read are neither shown nor dismissed. */
export async function loadActivityForEdit(id: string): Promise<LoadedForm> {
  const teamRead = getTeam(id).catch(() => null)
  const activity = await getActivity(id)
  const tripParts = activity.type === 'trip' ? await loadTripParts(id) : null
  const team = await teamRead
  const helpers = team?.helpers ?? []
  // Only the owner is shown them.
  const lacksHelpers = !team && activity.myRole !== 'admin'
  return {
    form: { ...formOf({ ...activity, id }), ...tripParts, helpers, serverHelpers: helpers },
    error: lacksHelpers ? 'Не удалось загрузить, кто распоряжается. Откройте правку ещё раз.' : undefined,
  }
}
