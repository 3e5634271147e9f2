/** A bill while it is typed: what it adds up to, what keeps it from being saved, and what is sent of it. */
import { sharesGap } from '@/lib/bills/settlement'
import { itemizedShares, sumMinor } from '@/lib/bills/split'
import type { Bill, BillMode, BillParticipant, BillWrite, Currency, Minor } from '@/lib/records'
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

/**
 * An equal bill may list its payer without a share, whether they have a part in it or not. The sum tells, to the odd
 * hundredths that don't divide.
 */
function sharersOf({ amount = 0, mode = 'equal', participants = [] }: Partial<Bill>): BillParticipant[] {
  const missing = amount - sumMinor(participants.map(({ share = 0 }) => share))
  const isWhole = Math.abs(missing) < participants.length
  return mode === 'equal' && isWhole ? participants.filter(({ share }) => share) : participants
}

/** Without a bill the draft is empty. */
export function draftFrom(bill: Partial<Bill> = {}): BillDraft {
  const { title = '', amount, currency = 'RUB', mode = 'equal', participants = [], items = [] } = bill
  return {
    title,
    amount: fieldText(amount),
    currency,
    mode,
    selected: sharersOf(bill).map(({ userId }) => userId),
    shares: Object.fromEntries(participants.map(({ userId, share }) => [userId, fieldText(share)])),
    items: items.length > 0 ? draftFromItems(items) : [newDraftItem()],
  }
}

/** Without the people who can't share the bill any more. */
export const withoutPeople = (draft: BillDraft, isGone: (userId: string) => boolean): BillDraft => ({
  ...draft,
  selected: draft.selected.filter(userId => !isGone(userId)),
  items: draft.items.map(item => ({ ...item, userIds: item.userIds.filter(userId => !isGone(userId)) })),
})

const shareOf = ({ shares }: BillDraft, userId: string): Minor => parseMinor(shares[userId] ?? '')

interface ModeRules {
  amount: (draft: BillDraft) => Minor
  /** What is still missing of the amount and of the people. */
  problem: (draft: BillDraft) => string | null
  split: (draft: BillDraft) => Pick<BillWrite, 'participants' | 'items'>
}

const typedAmount: Omit<ModeRules, 'split'> = {
  amount: ({ amount }) => parseMinor(amount),
  problem({ amount, selected }) {
    if (parseMinor(amount) <= 0) return 'Укажите сумму счёта'
    return selected.length === 0 ? 'Выберите хотя бы одного участника' : null
  },
}

/** What each mode makes of the same draft. */
const MODES: Record<BillMode, ModeRules> = {
  equal: {
    ...typedAmount,
    split: ({ selected }) => ({ participants: selected.map(userId => ({ userId })) }),
  },
  custom: {
    ...typedAmount,
    split: draft => ({ participants: draft.selected.map(userId => ({ userId, share: shareOf(draft, userId) })) }),
  },
  itemized: {
    amount: ({ items }) => itemsTotalMinor(items),
    problem: ({ items }) => itemsProblem(items),
    split(draft) {
      const items = toPayload(draft.items)
      return { participants: Array.from(itemizedShares(items).keys(), userId => ({ userId })), items }
    },
  },
}

const amountOf = (draft: BillDraft): Minor => MODES[draft.mode].amount(draft)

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
  const { title, mode } = draft
  if (!title.trim()) return 'Введите название счёта'
  const problem = MODES[mode].problem(draft)
  if (problem) return problem
  if (receiptUrls.length === 0) return 'Добавьте фото чека'
  if (mode !== 'custom') return null

  const { ok, over } = sharesGap(sharesSum(draft), amountOf(draft))
  if (isNew) return over > 0 ? 'Сумма долей больше суммы счёта' : null
  return ok ? null : 'Сумма долей должна совпадать с суммой счёта'
}

export function billBody(draft: BillDraft, receiptUrls: string[]): BillWrite {
  const { title, currency, mode } = draft
  return { title: title.trim(), amount: amountOf(draft), currency, mode, receiptUrls, ...MODES[mode].split(draft) }
}
