import { dayKey } from '../../text/format'
import { element, openBrowserDialog } from './browserDialog'

/** The picked day at the time of day of `value`; null when the person backs out. */
export async function pickDate(value: Date, earliest?: Date): Promise<Date | null> {
  const input = element('input', { type: 'date', value: dayKey(value), min: earliest ? dayKey(earliest) : '' })
  const picked = await ask('Выберите дату', input)
  if (!picked) return null
  const [year = 0, month = 1, day = 1] = picked.split('-').map(Number)
  const date = new Date(value)
  date.setFullYear(year, month - 1, day)
  return date
}

/** The day of `value` at the picked time; null when the person backs out. */
export async function pickTime(value: Date): Promise<Date | null> {
  const input = element('input', { type: 'time', value: value.toTimeString().slice(0, 5) })
  const picked = await ask('Выберите время', input)
  if (!picked) return null
  const [hours = 0, minutes = 0] = picked.split(':').map(Number)
  const time = new Date(value)
  time.setHours(hours, minutes, 0, 0)
  return time
}

async function ask(title: string, input: HTMLInputElement): Promise<string | null> {
  input.required = true
  input.ariaLabel = title
  return (await openBrowserDialog({ title, content: input, answers: [{ label: 'Готово' }] }).closed)
    ? input.value
    : null
}
