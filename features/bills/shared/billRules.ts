/** How one bill is read: its people, its receipts, how it is split and how far it is paid. */
import { isSettled, owesNothing, paidCount, payState, peopleCount } from '@/lib/bills/settlement'
import type { Bill, BillMode, BillParticipant, PersonBasics } from '@/lib/records'
import { counted, formatMoney } from '@/lib/text/format'
import { namesApart } from '@/lib/text/namesApart'
import type { GridFace } from '@/ui/faces/FaceDot'

/** The most rows that an open bill lists, unless more people owe its payer. */
const ROWS_SHOWN = 30

export const NAMELESS = 'Участник'

export type ShortNames = (fullName?: string) => string

/** Tells people apart whose debts are closed by name. */
export function shortNames(fullNames: (string | undefined)[]): ShortNames {
  const shorten = namesApart(fullNames)
  return fullName => shorten(fullName) || NAMELESS
}

export const titleOf = ({ title }: Bill): string => title || 'Счёт'

export const receiptsOf = ({ receiptUrls = [], receiptUrl }: Bill): string[] =>
  receiptUrls.length === 0 && receiptUrl ? [receiptUrl] : receiptUrls

/** The person as the bill knows them, else as the meeting's roster does. The name is empty when neither has one. */
export function faceOf(entry: BillParticipant, roster: PersonBasics[] = []): GridFace {
  const { name = '', initials, avatarUrl } = (!entry.name && roster.find(({ id }) => id === entry.userId)) || entry
  return { id: entry.userId, name, initials, avatarUrl }
}

export const entryOf = ({ participants }: Bill, userId: string): BillParticipant | undefined =>
  participants?.find(entry => entry.userId === userId)

/** Empty when the service has sent no share. */
export const shareSum = ({ currency }: Bill, { share }: BillParticipant): string =>
  share == null ? '' : formatMoney(share, currency)

const SPLIT_TEXT = {
  equal: bill => (peopleCount(bill) > 0 ? `поровну на ${peopleCount(bill)}` : 'поровну'),
  custom: () => 'каждый свою долю',
  itemized: () => 'по позициям',
} satisfies Record<BillMode, (bill: Bill) => string>

export const splitText = (bill: Bill): string => SPLIT_TEXT[bill.mode ?? 'equal'](bill)

/** What a person ordered: Суп, Пирог на 3 */
export const itemsLine = ({ mode, items = [] }: Bill, userId: string): string =>
  (mode === 'itemized' ? items : [])
    .filter(({ userIds }) => userIds?.includes(userId))
    .map(({ title, userIds }) => (userIds.length > 1 ? `${title} на ${userIds.length}` : title))
    .join(', ')

/**
 * The rows of the page. Where the list is cut, the payer sees those first who wait for an answer, and everybody who owes
 * them: only in their rows can the debts be closed.
 */
export function listedEntries(bill: Bill, me: string): BillParticipant[] {
  const { participants = [], createdBy } = bill
  const others = participants.filter(({ userId }) => userId !== me)
  if (isSettled(bill)) return [...participants.filter(({ userId }) => userId === me), ...others]
  if (others.length <= ROWS_SHOWN || createdBy !== me) return others.slice(0, ROWS_SHOWN)
  const waiting = others.filter(({ status }) => payState(status) === 'pending')
  const owing = others.filter(entry => payState(entry.status) !== 'paid' && !owesNothing(entry))
  const shown = [...new Set([...owing, ...others])].slice(0, Math.max(ROWS_SHOWN, owing.length))
  return [...new Set([...waiting, ...others])].filter(entry => shown.includes(entry))
}

/** и ещё 10 участников · оплатили 4 из 40; null while the rows show everybody but the viewer. */
export function restLine(bill: Bill, me: string): string | null {
  const listedOthers = listedEntries(bill, me).filter(({ userId }) => userId !== me)
  const rest = peopleCount(bill) - listedOthers.length - (entryOf(bill, me) ? 1 : 0)
  if (rest <= 0) return null
  const { paid, of } = paidCount(bill)
  return `и ещё ${counted(rest, 'участник', 'участника', 'участников')} · оплатили ${paid} из ${of}`
}
