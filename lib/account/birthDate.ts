/** Birth dates as people type them, day-month-year, and as the service keeps them. */
import type { Day } from '../records'
import { dayKey } from '../text/format'

const TYPED = /^(\d{2})-(\d{2})-(\d{4})$/

/** Shapes digits while they are typed: 150 becomes 15-0, 15031990 becomes 15-03-1990. */
export function maskDate(typed: string): string {
  const digits = typed.replace(/\D/g, '').slice(0, 8)
  return [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4)].filter(Boolean).join('-')
}

/** The day typed as 15-03-1990, or null when the calendar has no such day, or it is still to come. */
export function toIsoDate(typed: string): Day | null {
  const parts = TYPED.exec(typed.trim())
  if (!parts) return null
  const [, day, month, year] = parts
  const isoDate = `${year}-${month}-${day}`
  // A day that doesn't exist comes out as another one, a year below 100 as one of the last century.
  const date = new Date(Date.UTC(Number(year), Number(month) - 1, Number(day)))
  return date.toISOString().startsWith(isoDate) && isoDate <= dayKey(Date.now()) ? isoDate : null
}

/** For a typed text that is no day. */
export const birthDateProblem = (typed: string): string =>
  TYPED.test(typed.trim()) ? 'Такого дня нет: проверьте дату рождения' : 'Дата рождения в формате ДД-ММ-ГГГГ'

/** The typed form of a stored day or time; empty when there is none. */
export function isoToMasked(isoDate: string | null | undefined): string {
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})/.exec(isoDate ?? '') ?? []
  return year ? `${day}-${month}-${year}` : ''
}
