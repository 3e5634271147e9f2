/** What the service remembers of bills. */
import type { BillItem, BillWrite, Currency, IsoTime, Minor, Settlement, ShareStatus } from '@/lib/records'

export interface StoredShare {
  userId: string
  share: Minor
  status: ShareStatus
  settlementId?: string
  markedPaidAt?: IsoTime
  confirmedAt?: IsoTime
}

export interface StoredBill extends Omit<BillWrite, 'participants' | 'items'> {
  id: string
  activityId: string
  createdBy: string
  items: BillItem[]
  participants: StoredShare[]
}

/** One person's debts to another, in one meeting and one currency. */
export interface Pair {
  activityId: string
  debtorId: string
  creditorId: string
  currency: Currency
}

interface StoredSettlement extends Settlement {
  activityId: string
  /** The other side's shares that the offset has paid off. They open again when the settlement is undone. */
  offsetShares: StoredShare[]
}

export const billRecords = () => ({
  bills: new Map<string, StoredBill>(),
  settlements: new Map<string, StoredSettlement>(),
  /** False plays an older service, on which shares are only declared and confirmed one by one. */
  knowsSettlements: true,
})
