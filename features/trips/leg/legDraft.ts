/** A leg while its form is open, and what is sent of it. */
import type { LegKind, LegWrite, TripLeg } from '@/lib/records'
import {
  atFlightTime,
  type Booking,
  type Departure,
  departureAt,
  type FlightFields,
  legClock,
  NO_BOOKING,
} from '@/lib/trips/plan'

export interface LegDraft {
  kind: LegKind
  from: string
  to: string
  reference: string
  /**
   * Missing until a time is picked or looked up; `legWrite` then gives an empty `departAt`, which
   * the form's check turns down.
   */
  departure?: Departure
  booking: Booking
}

export const NEW_LEG: LegDraft = { kind: 'flight', from: '', to: '', reference: '', booking: NO_BOOKING }

/**
 * Turns nulls into what the fields can hold, so a null `reference` becomes an empty string, and
 * `legWrite` turns it back.
 */
export function draftOf(leg: TripLeg): LegDraft {
  const { kind, fromTitle, toTitle, reference, departAt, departTz, bookingUrl, bookingName, bookingMime } = leg
  return {
    kind,
    from: fromTitle,
    to: toTitle,
    reference: reference ?? '',
    departure: { departAt, departTz: departTz || undefined },
    booking: bookingUrl
      ? { bookingUrl, bookingName: bookingName ?? null, bookingMime: bookingMime ?? null }
      : NO_BOOKING,
  }
}

/** What the pickers start from; now without a departure. */
export const clockOf = ({ departure }: LegDraft): Date => (departure && legClock(departure)) || new Date()

/**
 * The number, kind and booking stay. Without a `time` the departure stays too; with one, only the
 * clock changes: 00:30 on 30 May in Kiritimati with 8:30 becomes 08:30 on 30 May.
 */
export const withFlight = (draft: LegDraft, { from, to, time }: FlightFields): LegDraft => ({
  ...draft,
  from,
  to,
  departure: time ? departureAt(atFlightTime(clockOf(draft), time), draft.departure) : draft.departure,
})

/** Empty where something is missing yet. */
export const legWrite = ({ kind, from, to, reference, departure, booking }: LegDraft): LegWrite => ({
  kind,
  fromTitle: from.trim(),
  toTitle: to.trim(),
  reference: reference.trim() || null,
  departAt: '',
  ...departure,
  ...booking,
})
