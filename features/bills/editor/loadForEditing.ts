import { loadPeople } from '@/lib/activities/roster'
import { getBill } from '@/lib/bills/api'
import { unlessGone } from '@/lib/client/api'
import type { Bill } from '@/lib/records'
import type { GridFace } from '@/ui/faces/FaceDot'

import { faceOf } from '../shared/billRules'

export async function loadForEditing(billId: string): Promise<{ bill: Bill; members: GridFace[] }> {
  const bill = await getBill(billId)
  // Whoever has left the meeting may not see its people any more, but stays on its bills.
  const people = (bill.activityId && (await unlessGone(loadPeople(bill.activityId)))) || []
  const gone = (bill.participants ?? []).filter(({ userId }) => !people.some(({ id }) => id === userId))
  return { bill, members: [...people, ...gone.map(entry => faceOf(entry))] }
}
