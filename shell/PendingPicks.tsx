/**
 * A small record that one screen fills for another that stays open underneath: a place picked on the map for the
 * meeting being created, a message to forward. It lives in memory until the app ends or the user signs out.
 */
import {
  createContext,
  type Dispatch,
  type ReactNode,
  type SetStateAction,
  useContext,
  useEffect,
  useState,
} from 'react'

import { onDeviceWipe } from '@/lib/account/deviceWipe'
import type { Coordinates } from '@/lib/records'

export interface PickedPoint extends Coordinates {
  name: string
}

interface PickedPlace extends PickedPoint {
  /** A `Place`. */
  id?: string
  /** One of the user's own places. */
  userPlaceId?: string
}

export interface PendingPicks {
  /** "YYYY-MM-DD" */
  day: string | null
  time: { h: number; m: number } | null
  forward: { text: string | null; imageUrl: string | null } | null
  place: PickedPlace | null
  point: PickedPoint | null
  setDay: (day: PendingPicks['day']) => void
  setTime: (time: PendingPicks['time']) => void
  setForward: Dispatch<SetStateAction<PendingPicks['forward']>>
  setPlace: (place: PendingPicks['place']) => void
  setPoint: (point: PendingPicks['point']) => void
}

const PendingContext = createContext<PendingPicks | null>(null)

export function PendingProvider({ children }: { children: ReactNode }) {
  const [day, setDay] = useState<PendingPicks['day']>(null)
  const [time, setTime] = useState<PendingPicks['time']>(null)
  const [forward, setForward] = useState<PendingPicks['forward']>(null)
  const [place, setPlace] = useState<PendingPicks['place']>(null)
  const [point, setPoint] = useState<PendingPicks['point']>(null)
  useEffect(() => onDeviceWipe(() => [setDay, setTime, setForward, setPlace, setPoint].forEach(set => set(null))), [])
  const picks = { day, time, forward, place, point, setDay, setTime, setForward, setPlace, setPoint }
  return <PendingContext value={picks}>{children}</PendingContext>
}

export function usePending(): PendingPicks {
  const picks = useContext(PendingContext)
  if (!picks) throw new Error('usePending must be used within PendingProvider')
  return picks
}
