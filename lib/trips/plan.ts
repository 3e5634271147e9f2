/** The plan of a trip, its legs and stays: their calls, their texts, and what an edited plan has to send. */
import { type ListAnswer, listFrom, recordFrom } from '../client/answers'
import { api, path } from '../client/api'
import { deleteRecord } from '../client/deleteRecord'
import { saveChanges } from '../client/trackChanges'
import type { FlightInfo, LegKind, LegsMode, LegWrite, StayWrite, TripLeg, TripStay } from '../records'
import { dotted } from '../text/dotted'
import { dateFromKey, formatRange } from '../text/format'

import type { BookingFile } from './bookings'

// ───────────── Legs ─────────────

export type Booking = Pick<LegWrite, 'bookingUrl' | 'bookingName' | 'bookingMime'>

export const NO_BOOKING: Booking = { bookingUrl: null, bookingName: null, bookingMime: null }

export const bookingOf = ({ url, name, mime }: BookingFile): Booking => ({
  bookingUrl: url,
  bookingName: name,
  bookingMime: mime,
})

export const LEG_LABEL: Record<LegKind, string> = {
  flight: 'Рейс',
  train: 'Поезд',
  bus: 'Автобус',
  ferry: 'Паром',
  transfer: 'Трансфер',
  car: 'Машина',
  own: 'Своим ходом',
}

export const LEG_EMOJI: Record<LegKind, string> = {
  flight: '✈️',
  train: '🚆',
  bus: '🚌',
  ferry: '⛴️',
  transfer: '🚐',
  car: '🚗',
  own: '🧭',
}

export const listLegs = async (id: string): Promise<TripLeg[]> =>
  listFrom(await api.get<ListAnswer<TripLeg, 'legs'>>(path`/activities/${id}/legs`), 'legs')

/** `mine`: the caller's own leg, not a common one. */
export const addLeg = async (id: string, leg: LegWrite & { mine: boolean }): Promise<TripLeg> =>
  recordFrom(await api.post<{ leg?: TripLeg }>(path`/activities/${id}/legs`, leg), 'leg')

export async function updateLeg(id: string, legId: string, leg: LegWrite): Promise<TripLeg> {
  // A stored departure may have come with an offset.
  const body = { ...leg, departAt: new Date(leg.departAt).toISOString() }
  const target = path`/activities/${id}/legs/${legId}`
  return recordFrom(await api.patch<{ leg?: TripLeg }>(target, body, { repeatable: true }), 'leg')
}

/** What is sent of a leg. */
export const legBody = (leg: LegWrite): LegWrite => ({
  kind: leg.kind,
  fromTitle: leg.fromTitle,
  toTitle: leg.toTitle,
  departAt: leg.departAt,
  departTz: leg.departTz || undefined,
  reference: leg.reference ?? null,
  bookingUrl: leg.bookingUrl ?? null,
  bookingName: leg.bookingName ?? null,
  bookingMime: leg.bookingMime ?? null,
})

/** Gives the function that saves what one form has changed of a stored leg. */
export const changeLeg = (id: string, legId: string, loaded: LegWrite): ((leg: LegWrite) => Promise<TripLeg>) =>
  saveChanges(loaded, {
    bodyOf: legBody,
    // The service itself refuses to change one that is gone.
    read: async () => (await listLegs(id)).find(leg => leg.id === legId) ?? loaded,
    write: leg => updateLeg(id, legId, leg),
    together: [
      ['departAt', 'departTz'],
      ['bookingUrl', 'bookingName', 'bookingMime'],
    ],
  })

export const removeLeg = (id: string, legId: string): Promise<void> =>
  deleteRecord(path`/activities/${id}/legs/${legId}`)

export const setLegsMode = async (id: string, mode: LegsMode): Promise<LegsMode | undefined> =>
  (
    await api.patch<{ legsMode?: LegsMode } | undefined>(
      path`/activities/${id}/legs-mode`,
      { mode },
      { repeatable: true },
    )
  )?.legsMode

export type Departure = Pick<LegWrite, 'departAt' | 'departTz'>

/** In the leg's own time zone where the device knows it. */
function writtenDeparture({ departAt, departTz }: Departure, format?: Intl.DateTimeFormatOptions): string {
  const departure = new Date(departAt)
  if (Number.isNaN(departure.getTime())) return ''
  try {
    return departure.toLocaleString('ru-RU', { ...format, timeZone: departTz || undefined })
  } catch {
    return departure.toLocaleString('ru-RU', format)
  }
}

/** 30 мая в 08:30 */
export const legWhen = (leg: Departure): string =>
  writtenDeparture(leg, { day: 'numeric', month: 'long', hour: '2-digit', minute: '2-digit' })

/** The day and the time that everybody reads, as a date of this device: forms and pickers know no other zone. */
export function legClock(leg: Departure): Date | null {
  const [day, month, year, hour, minute] = writtenDeparture(leg).split(/\D+/).map(Number)
  return year ? new Date(year, month! - 1, day, hour, minute) : null
}

/** A departure that is set on this device. One that still reads as `before` keeps its moment and its zone. */
export const departureAt = (clock: Date, before?: Departure): Departure =>
  before && legClock(before)?.getTime() === clock.getTime()
    ? { departAt: before.departAt, departTz: before.departTz }
    : { departAt: clock.toISOString(), departTz: Intl.DateTimeFormat().resolvedOptions().timeZone }

// ───────────── Stays ─────────────

export const listStays = async (id: string): Promise<TripStay[]> =>
  listFrom(await api.get<ListAnswer<TripStay, 'stays'>>(path`/activities/${id}/stays`), 'stays')

export const addStay = async (id: string, stay: StayWrite): Promise<TripStay> =>
  recordFrom(await api.post<{ stay?: TripStay }>(path`/activities/${id}/stays`, stay), 'stay')

export const updateStay = async (id: string, stayId: string, stay: StayWrite): Promise<TripStay> =>
  recordFrom(
    await api.patch<{ stay?: TripStay }>(path`/activities/${id}/stays/${stayId}`, stay, { repeatable: true }),
    'stay',
  )

/** The service may answer a day as a full timestamp. */
const dayOf = (date: string): string => date.slice(0, 'YYYY-MM-DD'.length)

/** What is sent of a stay. */
export const stayBody = ({ title, address, checkIn, checkOut }: StayWrite): StayWrite => ({
  title,
  address: address ?? null,
  checkIn: dayOf(checkIn),
  checkOut: dayOf(checkOut),
})

/** As `changeLeg`. */
export const changeStay = (id: string, stayId: string, loaded: StayWrite): ((stay: StayWrite) => Promise<TripStay>) =>
  saveChanges(loaded, {
    bodyOf: stayBody,
    read: async () => (await listStays(id)).find(stay => stay.id === stayId) ?? loaded,
    write: stay => updateStay(id, stayId, stay),
    together: [['checkIn', 'checkOut']],
  })

export const removeStay = (id: string, stayId: string): Promise<void> =>
  deleteRecord(path`/activities/${id}/stays/${stayId}`)

/** 30 мая; 28–30 мая; 30 мая — 2 июня */
export const stayWhen = ({ checkIn, checkOut }: Pick<TripStay, 'checkIn' | 'checkOut'>): string =>
  formatRange(dateFromKey(dayOf(checkIn)), dateFromKey(dayOf(checkOut)))

// ───────────── Flights ─────────────

/** A shorter code is never looked up. */
export const FLIGHT_CODE_MIN = 4

/** Nothing when the directory doesn't know the code. */
export const lookupFlight = async (code: string): Promise<FlightInfo | null | undefined> =>
  (await api.get<{ flight?: FlightInfo | null } | undefined>(path`/flights/${code}`))?.flight

const departureClock = ({ departLocal }: FlightInfo): string => departLocal?.slice('YYYY-MM-DDT'.length) ?? ''

/** Аэрофлот · SVO → KZN · вылет 08:30 */
export function flightHint(flight: FlightInfo): string | null {
  const { airline, departAirport, arriveAirport, departLocal } = flight
  const route = [departAirport, arriveAirport].filter(Boolean).join(' → ')
  return dotted(airline, route, departLocal && `вылет ${departureClock(flight)}`) || null
}

export interface FlightFields {
  from: string
  to: string
  time: { hour: number; minute: number } | null
}

/** What a flight fills into a leg. */
export function flightFields(flight: FlightInfo): FlightFields {
  const [hour = NaN, minute = NaN, ...rest] = departureClock(flight).split(':').map(Number)
  const isClock = rest.length === 0 && Number.isFinite(hour) && Number.isFinite(minute)
  return {
    from: flight.departPlace ?? flight.departAirport ?? '',
    to: flight.arrivePlace ?? flight.arriveAirport ?? '',
    time: isClock ? { hour, minute } : null,
  }
}

/** That day at the flight's own time, where it is known. */
export const atFlightTime = (date: Date, time?: FlightFields['time']): Date =>
  time ? new Date(date.getFullYear(), date.getMonth(), date.getDate(), time.hour, time.minute) : date

// ───────────── Saving an edited plan ─────────────

interface PlanChanges<Item> {
  add: Item[]
  update: { id: string; stored: Item; item: Item }[]
  remove: string[]
}

/**
 * What brings the service's list from `stored` to `edited`. Items are compared by the JSON of `sent`, which therefore
 * has to give its fields in one order, and null for what is missing.
 */
export function planSync<Item extends { id?: string | null }>(
  stored: readonly Item[],
  edited: readonly Item[],
  sent: (item: Item) => unknown,
): PlanChanges<Item> {
  const isChanged = (old: Item, item: Item) => JSON.stringify(sent(old)) !== JSON.stringify(sent(item))
  return {
    add: edited.filter(({ id }) => !id),
    update: edited.flatMap(item => {
      const old = stored.find(({ id }) => id === item.id)
      return item.id && old && isChanged(old, item) ? [{ id: item.id, stored: old, item }] : []
    }),
    remove: stored.flatMap(({ id }) => (id && edited.every(item => item.id !== id) ? [id] : [])),
  }
}
