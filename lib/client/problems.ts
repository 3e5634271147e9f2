/** The words of a failure that can be shown to people, and the toast that shows them. */
import { notify } from '@/ui/toast/toast'

import { ApiError, wordlessRefusal } from './api'

/** A failure of the app's own whose message is written for people. Those of the system speak English. */
export class ReadableError extends Error {}

/** The service's reason, or what the app says of the connection or the device; empty when neither was given. */
export function problemMessage(error: unknown): string {
  if (error instanceof ReadableError) return error.message
  return error instanceof ApiError && error.message !== wordlessRefusal(error.status) ? error.message : ''
}

/** Only what the service itself gave as its reason. */
export const refusalMessage = (error: unknown): string =>
  error instanceof ApiError && error.status > 0 ? problemMessage(error) : ''

/** Only what the service said of a value beyond its limits: a form must not blame the network for that. */
export const invalidValueMessage = (error: unknown): string =>
  error instanceof ApiError && [400, 422].includes(error.status) ? problemMessage(error) : ''

export const TRY_AGAIN = 'Попробуйте ещё раз.'

/** The toast of a failed action, with the error's message. Without an error it only asks to try again. */
export const notifyFailure = (title: string, error?: unknown, fallback = TRY_AGAIN): void =>
  notify(title, problemMessage(error) || fallback)

export const CHECK_CONNECTION = 'Проверьте связь и попробуйте ещё раз.'
export const NO_CONNECTION = 'Нет связи с сервером. Попробуйте ещё раз.'

/** The same with the service's reason only: of a lost connection the fallback speaks. */
export const notifyRefusal = (title: string, error: unknown, fallback = CHECK_CONNECTION): void =>
  notify(title, refusalMessage(error) || fallback)
