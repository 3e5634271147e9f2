import { loadRoster } from '@/lib/activities/roster'
import { getBill } from '@/lib/bills/api'
import { unlessGone } from '@/lib/client/api'
import type { Bill } from '@/lib/records'
import type { GridFace } from '@/ui/faces/FaceDot'

import { faceOf } from '../shared/billRules'

export async function loadForEditing(billId: string): Promise<{ bill: Bill; members: GridFace[] }> {
  const bill = await getBill(billId)
  // Whoever has left the meeting may not see its members any more, but stays on its bills.
  const roster = (bill.activityId && (await unlessGone(loadRoster(bill.activityId)))) || []
  const gone = (bill.participants ?? []).filter(({ userId }) => !roster.some(({ id }) => id === userId))
  return { bill, members: [...roster, ...gone.map(entry => faceOf(entry))] }
}
