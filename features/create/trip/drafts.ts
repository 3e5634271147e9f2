/** A trip's common legs and its stays as the form holds them. Nothing is sent before the trip itself is saved. */
import type { LegWrite, StayWrite, TripLeg, TripStay } from '@/lib/records'
import { legBody, stayBody } from '@/lib/trips/plan'

interface Draft {
  /** Names the draft while the list around it changes. */
  key: string
  /** Only of what the service has already. */
  id?: string
}

export type DraftLeg = Draft & LegWrite
export type DraftStay = Draft & StayWrite

let draftsMade = 0

export const newDraftKey = (): string => `draft-${++draftsMade}`

export const draftOfLeg = (leg: TripLeg): DraftLeg => ({ key: leg.id, id: leg.id, ...legBody(leg) })

export const draftOfStay = (stay: TripStay): DraftStay => ({ key: stay.id, id: stay.id, ...stayBody(stay) })

export const withoutDraft = <Item extends Draft>(drafts: Item[], key: string): Item[] =>
  drafts.filter(draft => draft.key !== key)
