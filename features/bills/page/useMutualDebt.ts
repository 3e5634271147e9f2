import { useLoad } from '@/lib/async/useLoad'
import { listBills } from '@/lib/bills/api'
import { pairParts } from '@/lib/bills/settlement'
import { unlessGone } from '@/lib/client/api'
import type { Bill } from '@/lib/records'

/** Tells whom a bill asks for money whether its payer owes them, too: then all between the two is settled at once. */
export function useMutualDebt(bill: Bill | undefined, me: string) {
  const { activityId = '', createdBy = '', currency = 'RUB' } = bill ?? {}
  const openIn = (bills: Bill[] = []) => pairParts(bills, me, createdBy, currency)
  const read = async () => (activityId && (await unlessGone(listBills(activityId)))?.bills) || []
  const { data, set } = useLoad(read, [activityId], { enabled: !!bill && openIn([bill]).mine > 0, follows: bill })
  return {
    isMutual: openIn(data).theirs > 0,
    async hasBecomeMutual(): Promise<boolean> {
      const bills = await read()
      set(bills)
      return openIn(bills).theirs > 0
    },
  }
}
