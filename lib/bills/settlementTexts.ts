/** The words around bills and transfers. An offset is a transfer of nothing, and is named so. */
import { ApiError } from '../client/api'
import { refusalMessage } from '../client/problems'
import type { Currency, Minor } from '../records'
import { formatMoney } from '../text/format'

/** Whether an older service answered, which doesn't know the call yet. */
export const settleRouteMissing = (error: unknown): boolean =>
  error instanceof ApiError && error.status === 404 && /маршрут/i.test(error.message)

export const offsetRouteMissing = settleRouteMissing

/** "refresh": the bill has changed elsewhere, and loading it again says enough. */
export function settleErrorText(error: unknown, name: string): 'refresh' | { title: string; body: string } {
  if (error instanceof ApiError && error.status === 409) return 'refresh'
  if (settleRouteMissing(error)) {
    return {
      title: 'Пока нельзя отметить за участника',
      body: `Попросите ${name} нажать «Деньги переданы» у себя — вы подтвердите.`,
    }
  }
  const reason = error instanceof ApiError && error.status === 403 ? refusalMessage(error) : ''
  return { title: 'Не удалось отметить оплату', body: reason || 'Проверьте соединение и нажмите ещё раз' }
}

const isOffsetOnly = (amounts: Minor[]): boolean => amounts.length > 0 && amounts.every(amount => amount === 0)

/** 500 ₽ − 200 ₽ в зачёт; null when nothing is offset. */
export const offsetLine = (gross: Minor, offset: Minor, currency?: Currency): string | null =>
  offset > 0 ? `${formatMoney(gross, currency)}\u00a0− ${formatMoney(offset, currency)} в\u00a0зачёт` : null

export const sentWaitLine = (people: number): string =>
  people >= 2 ? 'Ждём, когда подтвердят' : 'Ждём, когда подтвердит'

/** For transfers of mine that were offsets only; null when money is on its way, too. */
export function sentCopy(amounts: Minor[], names: string[]): { title: string; line: string } | null {
  if (!isOffsetOnly(amounts)) return null
  const people = [...new Set(names)]
  const confirm = people.length >= 2 ? 'подтвердят' : 'подтвердит'
  return {
    title: 'Вы зачли расходы',
    line: `Ждём, когда ${people.join(', ')} ${confirm} зачёт. Переводить ничего не нужно.`,
  }
}

export const confirmCopy = (amounts: Minor[]): string =>
  isOffsetOnly(amounts)
    ? 'Деньги приложение не проводит\u00a0— подтвердите зачёт.'
    : 'Деньги приложение не проводит\u00a0— подтвердите, когда получите перевод.'

export const confirmA11y = (name: string, amount: Minor, currency?: Currency): string =>
  amount > 0 ? `Подтвердить перевод: ${name}, ${formatMoney(amount, currency)}` : `Подтвердить зачёт: ${name}`

export const amountWord = (amount: Minor, currency?: Currency): string =>
  amount > 0 ? formatMoney(amount, currency) : 'без перевода'

export const closeBillsWord = (bills: number): string => (bills <= 2 ? 'оба счёта' : 'все счета')
