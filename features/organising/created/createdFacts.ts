/** What is known of an activity that has just been published. */
import { pickOf, whenLabel } from '@/lib/activities/create/times'
import { seatsPhrase } from '@/lib/activities/seats'
import type { Activity, ActivityType, Visibility } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { type TimeInput, toMs } from '@/lib/text/format'

export type CreatedFacts = Pick<Activity, 'title' | 'place' | 'startsAt'> &
  Partial<Pick<Activity, 'capacity' | 'type' | 'visibility' | 'communityId'>>

/** Publishing hands the facts over in the address, so that they need not be loaded. */
export type CreatedParams = Partial<Record<keyof CreatedFacts, string>>

/** The address wins over the record. Without a title nothing is known. */
export function createdFacts(params: CreatedParams, activity?: Activity): CreatedFacts | null {
  const title = params.title || activity?.title
  if (!title) return null
  const capacity = Number(params.capacity || activity?.capacity)
  return {
    title,
    place: params.place || activity?.place || '',
    startsAt: params.startsAt || activity?.startsAt || '',
    capacity: Number.isFinite(capacity) && capacity > 0 ? capacity : undefined,
    type: (params.type as ActivityType) || activity?.type,
    visibility: (params.visibility as Visibility) || activity?.visibility,
    communityId: params.communityId || activity?.communityId,
  }
}

/** завтра 9:30 · Кофейня · 4 места */
export function factsLine({ startsAt, place, capacity }: CreatedFacts, now: TimeInput = Date.now()): string {
  const start = Number.isNaN(toMs(startsAt)) ? undefined : pickOf(startsAt)
  return dotted(whenLabel(start?.day, start?.time, now), place, !!capacity && seatsPhrase(capacity))
}
