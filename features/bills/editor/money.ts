/** From typed amounts to whole hundredths and back, and the lines of an itemised receipt while they are typed. */
import { sumMinor } from '@/lib/bills/split'
import type { BillItem, Minor } from '@/lib/records'

/** 0 for anything that is not a positive number. */
export function parseMinor(text: string): Minor {
  const number = text.replace(/\s/g, '').replace(',', '.')
  if (!/^\+?(\d+\.?\d*|\.\d+)$/.test(number)) return 0
  // The exponent moves the point exactly; 1.005 * 100 would fall short of its half and round down.
  const hundredths = Math.round(Number(`${number}e2`))
  return Number.isSafeInteger(hundredths) ? hundredths : 0
}

/** For a form's field: 150, 150,50 */
export const toMajorString = (amount: Minor): string =>
  (amount / 100).toFixed(amount % 100 === 0 ? 0 : 2).replace('.', ',')

export interface DraftItem {
  key: string
  title: string
  /** As typed, in whole units. */
  price: string
  /** In the order of marking. */
  userIds: string[]
}

let madeItems = 0

export const newDraftItem = (userIds: string[] = []): DraftItem => ({
  key: `i${Date.now()}-${++madeItems}`,
  title: '',
  price: '',
  userIds,
})

export const draftFromItems = (items: BillItem[]): DraftItem[] =>
  items.map(({ title = '', price, userIds }) => ({ ...newDraftItem(userIds), title, price: toMajorString(price) }))

export const toPayload = (items: DraftItem[]): BillItem[] =>
  items.map(({ title, price, userIds }) => ({ title: title.trim(), price: parseMinor(price), userIds }))

export const itemsTotalMinor = (items: DraftItem[]): Minor => sumMinor(items.map(({ price }) => parseMinor(price)))

/** The first thing that keeps the lines from being saved. */
export function itemsProblem(items: DraftItem[]): string | null {
  if (items.length === 0) return 'Добавьте хотя бы одну позицию'
  for (const [index, { title, price, userIds }] of toPayload(items).entries()) {
    if (!title) return `Назовите позицию ${index + 1}`
    if (price <= 0) return `Укажите цену у «${title}»`
    if (userIds.length === 0) return `Отметьте, кто заказывал «${title}»`
  }
  return null
}
