/** A leg while its form is open, and what is sent of it. */
import type { LegKind, LegWrite, TripLeg } from '@/lib/records'
import { type Booking, deviceZone, type FlightFields, NO_BOOKING } from '@/lib/trips/plan'

type Departure = Pick<LegWrite, 'departAt' | 'departTz'>

export interface LegDraft {
  kind: LegKind
  from: string
  to: string
  reference: string
  /** A stored one keeps its zone until it is set anew: everybody reads the time in that zone. */
  departure?: Departure
  booking: Booking
}

export const NEW_LEG: LegDraft = { kind: 'flight', from: '', to: '', reference: '', booking: NO_BOOKING }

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

/** The day at that time, both by the device's clock. */
export function departureOn(day: Date, hour: number, minute: number): Departure {
  const moment = new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour, minute)
  return { departAt: moment.toISOString(), departTz: deviceZone() }
}

/** The day that everybody reads, which far from the leg's zone need not be the device's. Today without one. */
function dayOf(departure?: Departure): Date {
  const moment = new Date(departure?.departAt ?? NaN)
  if (Number.isNaN(moment.getTime())) return new Date()
  try {
    const written = moment.toLocaleDateString('ru-RU', { timeZone: departure?.departTz })
    const [day = 1, month = 1, year = 0] = written.split('.').map(Number)
    return new Date(year, month - 1, day)
  } catch {
    return moment
  }
}

export const withFlight = (draft: LegDraft, { from, to, time }: FlightFields): LegDraft => ({
  ...draft,
  from,
  to,
  departure: time ? departureOn(dayOf(draft.departure), time.hour, time.minute) : draft.departure,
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
