import { useEffect, useState } from 'react'

import { useLatest } from '@/lib/async/useLatest'
import { askAfterPause } from '@/lib/async/waiting'
import type { LegKind } from '@/lib/records'
import { FLIGHT_CODE_MIN, type FlightFields, flightFields, flightHint, lookupFlight } from '@/lib/trips/plan'

const PAUSE_MS = 600

/** Stands under a route while it is locked. */
export const LOCKED_ROUTE_HINT = 'Маршрут взят из справочника по номеру рейса. Чтобы ввести свой — очистите номер.'

interface Lookup {
  hint: string | null
  found?: FlightFields
}

const NOT_ASKED: Lookup = { hint: null }

async function lookUp(kind: LegKind, code: string): Promise<Lookup> {
  if (kind !== 'flight' || code.length < FLIGHT_CODE_MIN) return NOT_ASKED
  try {
    const flight = await lookupFlight(code)
    if (!flight) return { hint: 'Рейс не найден — заполните маршрут и время сами' }
    return { hint: flightHint(flight), found: flightFields(flight) }
  } catch {
    return { hint: 'Справочник не ответил — заполните маршрут и время сами' }
  }
}

/**
 * Asks the directory about the number in a leg's form once the typing pauses; only the answer for what stands there now
 * counts. `onFound` fills the form, whose route is `locked` for as long as it is the directory's.
 */
export function useFlightLookup(
  kind: LegKind,
  reference: string,
  onFound: (flight: FlightFields) => void,
): { hint: string | null; locked: boolean } {
  const [lookup, setLookup] = useState(NOT_ASKED)
  const fill = useLatest(onFound)

  useEffect(() => {
    const ask = () => lookUp(kind, reference.trim())
    return askAfterPause(PAUSE_MS, ask, answer => {
      setLookup(answer)
      if (answer.found) fill(answer.found)
    })
  }, [kind, reference, fill])

  return { hint: lookup.hint, locked: !!lookup.found }
}
