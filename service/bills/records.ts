/** What the service remembers of bills. */
import type { BillItem, BillWrite, IsoTime, ShareStatus } from '@/lib/records'

export interface StoredBill extends Omit<BillWrite, 'participants' | 'items'> {
  id: string
  activityId: string
  createdBy: string
  items: BillItem[]
  participants: {
    userId: string
    share: number
    status: ShareStatus
    settlementId?: string
    markedPaidAt?: IsoTime
    confirmedAt?: IsoTime
  }[]
}

export const billRecords = () => ({
  bills: new Map<string, StoredBill>(),
})
