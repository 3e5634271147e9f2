/** A bill while it is typed: what it adds up to, what keeps it from being saved, and what is sent of it. */
import { sharesGap } from '@/lib/bills/settlement'
import { itemizedShares, sumMinor } from '@/lib/bills/split'
import type { Bill, BillMode, BillWrite, Currency, Minor } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatMoney } from '@/lib/text/format'

import {
  draftFromItems,
  type DraftItem,
  itemsProblem,
  itemsTotalMinor,
  newDraftItem,
  parseMinor,
  toMajorString,
  toPayload,
} from './money'

/** Keeps the values of all three modes, so that switching between them loses nothing. */
export interface BillDraft {
  title: string
  amount: string
  currency: Currency
  mode: BillMode
  /** In the order of selection: the first ones carry the remainder of an equal split. */
  selected: string[]
  shares: Partial<Record<string, string>>
  items: DraftItem[]
}

const fieldText = (amount?: Minor): string => (amount ? toMajorString(amount) : '')

/** Without a bill the draft is empty. */
export function draftFrom(bill: Partial<Bill> = {}): BillDraft {
  const { title = '', amount, currency = 'RUB', mode = 'equal', participants = [], items = [] } = bill
  return {
    title,
    amount: fieldText(amount),
    currency,
    mode,
    selected: participants.map(({ userId }) => userId),
    shares: Object.fromEntries(participants.map(({ userId, share }) => [userId, fieldText(share)])),
    items: items.length > 0 ? draftFromItems(items) : [newDraftItem()],
  }
}

const amountOf = ({ mode, amount, items }: BillDraft): Minor =>
  mode === 'itemized' ? itemsTotalMinor(items) : parseMinor(amount)

const shareOf = ({ shares }: BillDraft, userId: string): Minor => parseMinor(shares[userId] ?? '')

const sharesSum = (draft: BillDraft): Minor => sumMinor(draft.selected.map(userId => shareOf(draft, userId)))

/** Only a preview: the service makes the exact split. */
export const perHeadOf = (draft: BillDraft): Minor =>
  draft.mode === 'equal' && draft.selected.length > 0 ? Math.round(amountOf(draft) / draft.selected.length) : 0

/** Сумма долей 500 ₽ из 1 000 ₽ · не хватает 500 ₽; null unless own shares are typed. */
export function sharesLine(draft: BillDraft): string | null {
  const amount = amountOf(draft)
  if (draft.mode !== 'custom' || draft.selected.length === 0 || amount === 0) return null
  const money = (sum: Minor) => formatMoney(sum, draft.currency)
  const sum = sharesSum(draft)
  const { gap, over } = sharesGap(sum, amount)
  return dotted(
    `Сумма долей ${money(sum)} из ${money(amount)}`,
    gap > 0 && `не хватает ${money(gap)}`,
    over > 0 && `лишние ${money(over)}`,
  )
}

/** A new bill may leave a part of its amount to nobody; a changed one may not. */
export function draftProblem(draft: BillDraft, receiptUrls: string[], isNew: boolean): string | null {
  const { title, mode, items, selected } = draft
  const amount = amountOf(draft)
  if (!title.trim()) return 'Введите название счёта'
  const lineProblem = mode === 'itemized' && itemsProblem(items)
  if (lineProblem) return lineProblem
  if (amount <= 0) return 'Укажите сумму счёта'
  if (mode !== 'itemized' && selected.length === 0) return 'Выберите хотя бы одного участника'
  if (receiptUrls.length === 0) return 'Добавьте фото чека'
  if (mode !== 'custom') return null

  const { ok, over } = sharesGap(sharesSum(draft), amount)
  if (isNew) return over > 0 ? 'Сумма долей больше суммы счёта' : null
  return ok ? null : 'Сумма долей должна совпадать с суммой счёта'
}

export function billBody(draft: BillDraft, receiptUrls: string[]): BillWrite {
  const { title, currency, mode, selected } = draft
  const head = { title: title.trim(), amount: amountOf(draft), currency, mode, receiptUrls }
  switch (mode) {
    case 'custom':
      return { ...head, participants: selected.map(userId => ({ userId, share: shareOf(draft, userId) })) }
    case 'itemized': {
      const items = toPayload(draft.items)
      return { ...head, participants: Array.from(itemizedShares(items).keys(), userId => ({ userId })), items }
    }
    default:
      return { ...head, participants: selected.map(userId => ({ userId })) }
  }
}
