/** The words of the cards above an activity's bills. Each is null while its card has nothing to say. */
import type { UndoKind } from '@/lib/bills/api'
import { type Balance, offsetPlan, pairParts, sumByCurrency, type TransferRow } from '@/lib/bills/settlement'
import { amountWord, closeBillsWord, offsetLine, sentCopy, sentWaitLine } from '@/lib/bills/settlementTexts'
import { formatMoney } from '@/lib/text/format'
import type { SheetQuestion } from '@/ui/sheets/useQuestion'

import type { CardWords } from '../shared/SumCard'
import type { NameOf, Tally } from './tally'

/** 700 ₽ + 4 € */
const sumText = (entries: Balance[]): string =>
  sumByCurrency(entries)
    .map(({ amount, currency }) => formatMoney(amount, currency))
    .join(' + ')

/** One person goes by their name alone, several with their amounts. */
const peopleText = (entries: Balance[], nameOf: NameOf): string =>
  entries
    .map(({ userId, amount, currency }) =>
      entries.length === 1 ? nameOf(userId) : `${nameOf(userId)}\u00a0— ${amountWord(Math.abs(amount), currency)}`,
    )
    .join(', ')

/** The larger of two mutual debts less the smaller. */
function mutualLine({ bills, me }: Tally, [pair, ...others]: Balance[]): string | null {
  // The two sums can be spelled out for a single pair only; several get a general sentence.
  if (!pair || others.length > 0) return 'Встречные расходы идут в\u00a0зачёт.'
  // With 700 ₽ mine and 300,01 ₽ theirs the line subtracts 300,01 ₽ from 700 ₽. The larger goes
  // first whoever owes it, so both the owe and the owed card can use this.
  const { mine, theirs } = pairParts(bills, me, pair.userId, pair.currency)
  return offsetLine(Math.max(mine, theirs), Math.min(mine, theirs), pair.currency)
}

export const transferOffsetLine = ({ gross, offset, currency }: TransferRow): string | null =>
  offsetLine(gross, offset, currency)

export function oweCard(tally: Tally, nameOf: NameOf): CardWords | null {
  const { owe, mutual } = tally
  if (owe.length === 0) return null
  return {
    title: 'Вы должны',
    sum: sumText(owe),
    lines: [
      `Кому переводить: ${peopleText(owe, nameOf)}. Деньги приложение не проводит\u00a0— переведите сами и\u00a0нажмите «Оплачено»`,
      mutual.some(({ amount }) => amount > 0) ? mutualLine(tally, owe) : null,
    ],
  }
}

/**
 * Amounts are negative here, which is why peopleText takes their absolute value.
 */
export function owedCard(tally: Tally, nameOf: NameOf): CardWords | null {
  const { owed, mutual } = tally
  if (owed.length === 0) return null
  return {
    title: 'Вам должны',
    sum: sumText(owed),
    lines: [
      `Кто переводит: ${peopleText(owed, nameOf)}.`,
      mutual.some(({ amount }) => amount < 0) ? mutualLine(tally, owed) : null,
    ],
  }
}

export function evenCard(tally: Tally, nameOf: NameOf): CardWords | null {
  const { bills, me, even } = tally
  const [pair] = even
  if (!pair) return null
  const title = `${even.map(({ userId }) => nameOf(userId)).join(', ')} и\u00a0вы\u00a0— поровну`
  const advice = (closed: string) => `Переводить ничего не нужно\u00a0— нажмите «Зачесть», чтобы закрыть ${closed}.`
  // Several even pairs share one card, so neither their sums nor a number of bills is given.
  if (even.length > 1) {
    return { title, lines: [`Расходы друг у\u00a0друга равны и\u00a0идут в\u00a0зачёт. ${advice('счета')}`] }
  }
  // Both directions count: two shares of mine to pay and one of theirs to close make three.
  const { pay, close } = offsetPlan(bills, me, pair.userId, pair.currency)
  return { title, lines: [mutualLine(tally, even), advice(closeBillsWord(pay.length + close.length))] }
}

export function sentCard({ sent }: Tally, nameOf: NameOf): CardWords | null {
  const [first] = sent
  if (!first) return null
  const isAlone = sent.length === 1
  // The offset of one row would be misleading beside the total of several.
  const offset = isAlone ? transferOffsetLine(first) : null
  // An id may repeat, for example with two currencies, so the waiting line below counts distinct
  // people.
  const userIds = sent.map(({ userId }) => userId)
  const amounts = sent.map(({ amount }) => amount)

  // If sentCopy has words for these amounts, they replace the sum and the receivers.
  const offsetOnly = sentCopy(amounts, userIds.map(nameOf))
  if (offsetOnly) return { title: offsetOnly.title, lines: [offsetOnly.line, offset] }
  const receivers = `${isAlone ? 'Получатель' : 'Получатели'}: ${peopleText(sent, nameOf)}.`
  // Rows with a zero amount moved no money, so they are kept out of the sum.
  return {
    title: 'Вы отметили перевод',
    sum: sumText(sent.filter(({ amount }) => amount > 0)),
    lines: [`${receivers} ${sentWaitLine(new Set(userIds).size)}\u00a0— деньги приложение не проводит.`, offset],
  }
}

/**
 * The caller adds onConfirm, so this stays a plain choice of words.
 */
export function undoQuestion(kind: UndoKind, row: TransferRow, name: string): Omit<SheetQuestion, 'onConfirm'> {
  // A row covered wholly by an offset has amount 0, so its gross is named: gross 300 ₽ less offset
  // 300 ₽ still asks about 300 ₽.
  const money = formatMoney(row.amount || row.gross, row.currency)
  const tail = row.offset > 0 ? ' Зачёт тоже отменится.' : ''
  return kind === 'unmark'
    ? {
        title: 'Отменить отметку?',
        message: `Получатель: ${name}. ${money} снова станет долгом.${tail}`,
        confirm: 'Отменить отметку',
      }
    : {
        title: 'Перевод не пришёл?',
        message: `${name}\u00a0— ${money}. Доля снова станет неоплаченной, ${name} получит уведомление.${tail}`,
        confirm: 'Не пришло',
      }
}
