/** The payer may change or close a debt while its debtor is at the bank, or while the payment is being declared. */
import { notify } from '@/ui/toast/toast'

/** For a press that was meant for another sum, and has done nothing. */
export const warnOfNewSum = (before: string, now: string): void =>
  notify('Сумма изменилась', `Было ${before}, стало ${now}. Договоритесь о\u00a0разнице и\u00a0нажмите ещё раз.`)

export const warnOfClosedDebt = (): void =>
  notify('Этот долг уже был закрыт', 'Получатель сам его отметил или зачёл. Уточните, учтён ли ваш перевод.')

export function warnOfOtherSum(declared: string, shown: string): void {
  if (!declared || declared === shown) return
  notify(
    `Отмечено ${declared}, а\u00a0не ${shown}`,
    'Счёт тем временем изменился. Договоритесь с\u00a0получателем о\u00a0разнице.',
  )
}
