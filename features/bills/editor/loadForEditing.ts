import { loadRoster } from '@/lib/activities/roster'
import { getBill } from '@/lib/bills/api'
import type { Bill } from '@/lib/records'
import type { GridFace } from '@/ui/faces/FaceDot'

import { faceOf } from '../shared/billRules'

export async function loadForEditing(billId: string): Promise<{ bill: Bill; members: GridFace[] }> {
  const bill = await getBill(billId)
  const roster = bill.activityId ? await loadRoster(bill.activityId) : []

  // People who have left the meeting stay on its bills.
  const gone = (bill.participants ?? []).filter(({ userId }) => !roster.some(({ id }) => id === userId))
  return { bill, members: [...roster, ...gone.map(entry => faceOf(entry))] }
}
