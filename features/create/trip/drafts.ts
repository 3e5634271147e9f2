/** A trip's common legs and its stays as the form holds them. Nothing is sent before the trip itself is saved. */
import type { LegWrite, StayWrite, TripLeg, TripStay } from '@/lib/records'
import { type FlightFields, legBody, stayBody } from '@/lib/trips/plan'

interface Draft {
  /** Names the draft while the list around it changes. */
  key: string
  /** Only of what the service has already. */
  id?: string
}

/** Without a date of its own it has no `departAt` yet: it leaves with the trip, wherever that moves. */
export type DraftLeg = Draft & LegWrite & { flightTime?: FlightFields['time'] }
export type DraftStay = Draft & StayWrite

let draftsMade = 0

export const newDraftKey = (): string => `draft-${++draftsMade}`

export const draftOfLeg = (leg: TripLeg): DraftLeg => ({ key: leg.id, id: leg.id, ...legBody(leg) })

export const draftOfStay = (stay: TripStay): DraftStay => ({ key: stay.id, id: stay.id, ...stayBody(stay) })

/** What a leg can't do without. */
export const missingEnds = ({ fromTitle, toTitle }: Pick<LegWrite, 'fromTitle' | 'toTitle'>): string[] => [
  ...(fromTitle ? [] : ['откуда']),
  ...(toTitle ? [] : ['куда']),
]

export const withoutDraft = <Item extends Draft>(drafts: Item[], key: string): Item[] =>
  drafts.filter(draft => draft.key !== key)
