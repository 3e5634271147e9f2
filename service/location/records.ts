/** What the service remembers of where people were. It lies in the meeting, by person. */
import type { LocationPoint } from '@/lib/records'

export interface Period {
  since: number
  /** Moved to the present by a switch-off. */
  closesAt: number
}

/** The present or last period of a person's sharing in one meeting, and all that they sent. */
export interface Sharing extends Period {
  /** Points of these may still be on their way. */
  earlier: Period[]
  /** Oldest first. */
  points: LocationPoint[]
  /** When the phone last sent something. */
  heardAt: number
}
