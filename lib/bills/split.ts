/** How a sum is divided so that the parts add up to it, to the hundredth. */
import type { BillItem, Minor } from '../records'

/** What everybody owes, in the order of first appearance. A line's remainder goes to its first people, a hundredth each. */
export function itemizedShares(items: Pick<BillItem, 'price' | 'userIds'>[]): Map<string, Minor> {
  const shares = new Map<string, Minor>()
  for (const { price, userIds } of items) {
    if (price <= 0) continue
    for (const [place, userId] of userIds.entries()) {
      const part = Math.floor(price / userIds.length) + (place < price % userIds.length ? 1 : 0)
      shares.set(userId, (shares.get(userId) ?? 0) + part)
    }
  }
  return shares
}

export const sumMinor = (amounts: Minor[]): Minor => amounts.reduce((sum, amount) => sum + amount, 0)
