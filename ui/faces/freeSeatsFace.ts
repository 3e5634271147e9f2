import { seatsPhrase } from '@/lib/activities/seats'

import type { Face } from './FaceRow'

/** Stands after the people for all the seats that are left. */
export const freeSeatsFace = (seats: number): Face => ({
  id: 'free',
  slot: '+',
  name: seatsPhrase(seats),
  role: 'свободно',
})
