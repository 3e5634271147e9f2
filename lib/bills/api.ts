/** The calls about bills and about settling them. */
import { recordFrom } from '../client/answers'
import { api, ApiError, path } from '../client/api'
import { createFromForm } from '../client/createOnce'
import { deleteRecord } from '../client/deleteRecord'
import { holds, ifAnswered, makeSure } from '../client/whatBecameOf'
import { type Bill, BILL_MODES, type BillWrite, type SettlementPair } from '../records'
import { billsResponse, payState } from './settlement'
import { settleRouteMissing } from './settlementTexts'

/** Somebody else was quicker, or has deleted the bill: loading again says enough. */
export const hasChangedElsewhere = (error: unknown): boolean =>
  error instanceof ApiError && (error.status === 409 || (error.status === 404 && !settleRouteMissing(error)))

/** Such a bill can no longer be changed or deleted. */
export const havePaymentsStarted = (error: unknown): boolean =>
  error instanceof ApiError && error.code === 'PAYMENTS_STARTED'

/** Null counts as missing, and so does a mode newer than this app: they get the defaults, roubles and an equal split. */
function readable(bill: Bill): Bill {
  const { mode, ...fields } = Object.fromEntries(Object.entries(bill).filter(([, value]) => value !== null)) as Bill
  const { createdBy, participants = [] } = fields
  if (participants.some(({ share }) => share)) {
    // One that was left blank may come without its 0. The payer's own may be missing though they bear a part.
    fields.participants = participants.map(entry =>
      entry.userId === createdBy ? entry : { ...entry, share: entry.share ?? 0 },
    )
  }
  return mode && BILL_MODES.includes(mode) ? { ...fields, mode } : fields
}

export async function listBills(activityId: string): Promise<ReturnType<typeof billsResponse>> {
  const { bills, settlements } = billsResponse(await api.get(path`/activities/${activityId}/bills`))
  return { bills: bills.map(readable), settlements }
}

export async function getBill(billId: string): Promise<Bill> {
  const answer = recordFrom(await api.get<Bill | { bill: Bill }>(path`/bills/${billId}`))
  return readable('bill' in answer ? recordFrom(answer, 'bill') : answer)
}

/** The second try may be refused because the first, whose answer got lost, was paid on: then the change is stored. */
export const changeBill = (billId: string, bill: BillWrite): Promise<void> =>
  api.patch<void>(path`/bills/${billId}`, bill, { repeatable: true }).catch(async error => {
    const stored = havePaymentsStarted(error) && (await ifAnswered(getBill(billId)))
    if (!holds(stored, bill)) throw error
  })

/** Gives the function that makes the bill of one form, once: two would double what everybody owes. */
export const createBillOnce = (activityId: string): ((bill: BillWrite) => Promise<unknown>) =>
  createFromForm({
    create: async (bill: BillWrite) =>
      (await api.post<{ bill?: Bill } | undefined>(path`/activities/${activityId}/bills`, bill))?.bill,
    list: async () => (await listBills(activityId)).bills,
    // A receipt is uploaded for one bill alone, and each has some.
    isSame: ({ receiptUrls }, sent) => !!receiptUrls?.some(url => sent.receiptUrls.includes(url)),
    async update(id, bill) {
      await changeBill(id, bill)
      return { id }
    },
  })

export const deleteBill = (billId: string): Promise<void> => deleteRecord(path`/bills/${billId}`)

/** The debtor marks a share and the payer confirms it; or the payer settles one that nobody has marked. */
export type ShareStep = 'mark-paid' | 'confirm' | 'settle'

export const changeShare = (billId: string, userId: string, step: ShareStep): Promise<void> =>
  makeSure(
    api.post(path`/bills/${billId}/participants/${userId}/${step}`, undefined, { repeatable: true }),
    async () => {
      const { participants } = await getBill(billId)
      const state = payState(participants?.find(entry => entry.userId === userId)?.status)
      return step === 'mark-paid' ? state !== 'unpaid' : state === 'paid'
    },
  )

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
