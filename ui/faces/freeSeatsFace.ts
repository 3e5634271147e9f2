import { seatsPhrase } from '@/lib/activities/create/defaults'

import type { Face } from './FaceRow'

/** Stands after the people for all the seats that are left. */
export const freeSeatsFace = (seats: number): Face => ({
  id: 'free',
  slot: '+',
  name: seatsPhrase(seats),
  role: 'свободно',
})
