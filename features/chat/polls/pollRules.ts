/** The numbers and words of a poll, and what a new one needs. */
import type { Poll, PollWrite } from '@/lib/records'
import { counted } from '@/lib/text/format'

export const MIN_ANSWERS = 2
export const MAX_ANSWERS = 12

/** In per cent of the people who voted: where several answers are allowed, the shares add up to more than 100. */
export const shareOf = (votes: number, voters: number): number => (voters > 0 ? Math.round((votes * 100) / voters) : 0)

export function pollSubtitle({ closed, multiple }: Poll): string {
  if (closed) return 'Опрос завершён'
  return multiple ? 'Анонимный опрос · можно выбрать несколько' : 'Анонимный опрос'
}

export const votersLine = (voters: number): string =>
  voters > 0 ? counted(voters, 'проголосовал', 'проголосовали', 'проголосовали') : 'Пока никто не проголосовал'

export function answersHint(fields: number): string {
  const left = MAX_ANSWERS - fields
  return left > 0
    ? `Можно добавить ещё ${counted(left, 'вариант', 'варианта', 'вариантов')} ответа.`
    : 'Это последний вариант — больше двенадцати в опрос не поместится.'
}

/** The poll that a form holds; null while it lacks its question or enough answers. */
export function pollFrom(question: string, answers: string[], multiple: boolean): PollWrite | null {
  const options = answers.map(answer => answer.trim()).filter(Boolean)
  return question.trim() && options.length >= MIN_ANSWERS ? { question: question.trim(), options, multiple } : null
}
