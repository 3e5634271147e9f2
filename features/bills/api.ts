/** The calls about bills and about settling them. */
import { billsResponse } from '@/lib/bills/settlement'
import { recordFrom } from '@/lib/client/answers'
import { api, ApiError, deleteRecord, path } from '@/lib/client/api'
import type { Bill, BillWrite, SettlementPair } from '@/lib/records'

/** Somebody else was quicker: loading the bills again says enough. */
export const hasChangedElsewhere = (error: unknown): boolean => error instanceof ApiError && error.status === 409

/** A field that comes as null counts as missing, and so gets its default: roubles, an equal split. */
const withoutNulls = (bill: Bill): Bill =>
  Object.fromEntries(Object.entries(bill).filter(([, value]) => value !== null)) as Bill

export async function listBills(activityId: string): Promise<ReturnType<typeof billsResponse>> {
  const { bills, settlements } = billsResponse(await api.get(path`/activities/${activityId}/bills`))
  return { bills: bills.map(withoutNulls), settlements }
}

export async function getBill(billId: string): Promise<Bill> {
  const answer = recordFrom(await api.get<Bill | { bill: Bill }>(path`/bills/${billId}`))
  return withoutNulls('bill' in answer ? recordFrom(answer, 'bill') : answer)
}

export const createBill = (activityId: string, bill: BillWrite): Promise<void> =>
  api.post(path`/activities/${activityId}/bills`, bill)

export const changeBill = (billId: string, bill: BillWrite): Promise<void> => api.patch(path`/bills/${billId}`, bill)

export const deleteBill = (billId: string): Promise<void> => deleteRecord(path`/bills/${billId}`)

/** The debtor marks a share and the payer confirms it; or the payer settles one that nobody has marked. */
export type ShareStep = 'mark-paid' | 'confirm' | 'settle'

export const changeShare = (billId: string, userId: string, step: ShareStep): Promise<void> =>
  api.post(path`/bills/${billId}/participants/${userId}/${step}`)

/** Declares all that I owe a person in one currency, less what they owe me. */
export const settleWithPerson = (activityId: string, { userId, currency }: SettlementPair): Promise<void> =>
  api.post(path`/activities/${activityId}/bills/settle-with/${userId}`, { currency })

/** "unmark" takes back my own declaration, "reject" refuses the other person's. */
export type UndoKind = 'unmark' | 'reject'

export const changePair = (
  activityId: string,
  { userId, currency }: SettlementPair,
  step: 'offset' | UndoKind,
): Promise<void> => api.post(path`/activities/${activityId}/bills/${step}`, { userId, currency })
