/** What following a phone and following a browser have in common. */

/** One reading of the position. Phones say -1 of a speed or a heading that they don't know. */
export interface Fix {
  coords: {
    latitude: number
    longitude: number
    accuracy?: number | null
    speed?: number | null
    heading?: number | null
  }
  /** Milliseconds since the epoch, not always whole. */
  timestamp: number
}

export interface UpdateOptions {
  intervalMs: number
  /** What Android shows for as long as the updates run. */
  notice: { title: string; body: string }
}

export interface GeofenceRegion {
  identifier: string
  latitude: number
  longitude: number
  /** Metres. */
  radius: number
  notifyOnEnter: boolean
  notifyOnExit: boolean
}
