import { notify } from '@/ui/toast/toast'

/** The payer may change a bill while a payment is being declared: then it is declared with a sum that nobody saw. */
export function warnOfOtherSum(declared: string, shown: string): void {
  if (!declared || declared === shown) return
  notify(
    `Отмечено ${declared}, а\u00a0не ${shown}`,
    'Счёт тем временем изменился. Договоритесь с\u00a0получателем о\u00a0разнице.',
  )
}
