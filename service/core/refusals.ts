/** Refusals: everything the service declines, as an error with a status, a code and a sentence for people. */

export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    message: string,
    readonly details?: unknown,
  ) {
    super(message)
  }
}

export const invalid = (message = 'Запрос заполнен неверно', details?: unknown): Refusal =>
  new Refusal(400, 'INVALID_REQUEST', message, details)

export const unauthorized = (): Refusal => new Refusal(401, 'UNAUTHORIZED', 'Войдите ещё раз')

export const forbidden = (message = 'У вас нет доступа'): Refusal => new Refusal(403, 'FORBIDDEN', message)

export const notFound = (message = 'Здесь ничего нет. Возможно, это удалили'): Refusal =>
  new Refusal(404, 'NOT_FOUND', message)

/** The record, or a 404 when there is none. */
export function found<T>(record: T | null | undefined, message?: string): T {
  if (record == null) throw notFound(message)
  return record
}
