/** A trip's common legs and its stays as the form holds them. Nothing is sent before the trip itself is saved. */
import type { LegWrite, StayWrite, TripLeg, TripStay } from '@/lib/records'

interface Draft {
  /** Names the draft while the list around it changes. */
  key: string
  /** Only of what the service has already. */
  id?: string
}

export type DraftLeg = Draft & Omit<LegWrite, 'departTz'>
export type DraftStay = Draft & StayWrite

let draftsMade = 0

export const newDraftKey = (): string => `draft-${++draftsMade}`

/** What is sent, and what tells a changed leg from an unchanged one. */
export const legBody = (leg: Omit<LegWrite, 'departTz'>): LegWrite => ({
  kind: leg.kind,
  fromTitle: leg.fromTitle,
  toTitle: leg.toTitle,
  departAt: leg.departAt,
  reference: leg.reference ?? null,
  bookingUrl: leg.bookingUrl ?? null,
  bookingName: leg.bookingName ?? null,
  bookingMime: leg.bookingMime ?? null,
})

/** The service may answer a day as a full timestamp. */
const dayOf = (date: string): string => date.slice(0, 'YYYY-MM-DD'.length)

export const stayBody = ({ title, address, checkIn, checkOut }: StayWrite): StayWrite => ({
  title,
  address: address ?? null,
  checkIn: dayOf(checkIn),
  checkOut: dayOf(checkOut),
})

export const draftOfLeg = (leg: TripLeg): DraftLeg => ({ key: leg.id, id: leg.id, ...legBody(leg) })

export const draftOfStay = (stay: TripStay): DraftStay => ({ key: stay.id, id: stay.id, ...stayBody(stay) })

export const withoutDraft = <Item extends Draft>(drafts: Item[], key: string): Item[] =>
  drafts.filter(draft => draft.key !== key)
