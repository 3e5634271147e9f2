/** Flights that the directory knows. */
import { DAY_MS } from '@/lib/durations'
import type { FlightInfo } from '@/lib/records'

import { moscowDay } from '../core/clock'

interface Flight {
  airline: string
  from: [airport: string, city: string]
  to: [airport: string, city: string]
  /** Every day, by the airport's own clock. */
  departs: string
}

const FLIGHTS: Partial<Record<string, Flight>> = {
  SU1190: { airline: 'Аэрофлот', from: ['SVO', 'Москва'], to: ['KZN', 'Казань'], departs: '08:30' },
  SU1191: { airline: 'Аэрофлот', from: ['KZN', 'Казань'], to: ['SVO', 'Москва'], departs: '21:10' },
  SU1860: { airline: 'Аэрофлот', from: ['SVO', 'Москва'], to: ['EVN', 'Ереван'], departs: '09:55' },
  DP407: { airline: 'Победа', from: ['VKO', 'Москва'], to: ['KZN', 'Казань'], departs: '18:20' },
}

/** The next departure; null for a flight that isn't known. */
export function findFlight(typed: string, now: number): FlightInfo | null {
  const flight = FLIGHTS[typed.replace(/\s/g, '').toUpperCase()]
  if (!flight) return null
  const [departAirport, departPlace] = flight.from
  const [arriveAirport, arrivePlace] = flight.to
  return {
    ...{ airline: flight.airline, departAirport, departPlace, arriveAirport, arrivePlace },
    departLocal: `${moscowDay(now + DAY_MS)}T${flight.departs}`,
  }
}
