/**
 * The one road from the app to its service: JSON in and out, the session token, time-outs, repeated calls,
 * and every failure as an `ApiError`.
 */
import { AppState } from 'react-native'

import { delay } from '../async/waiting'
import { MINUTE_MS } from '../durations'
import type { ErrorBody } from '../records'
import { reportError } from '../telemetry/reports'
import { scrubUrl } from '../telemetry/scrub'
import { wellFormed } from '../text/wellFormed'
import { beginWrite } from './changes'
import { API_BASE_URL } from './config'
import { isOfflineNow } from './network'
import { withoutNullLists } from './nullLists'
import { getToken, noteRefusedToken } from './token'
import { type AttemptResult, type TransportError, xhrRequest } from './xhr'

export const GET_TIMEOUT_MS = 8000
export const WRITE_TIMEOUT_MS = 20_000
const GET_ATTEMPTS = 4
const REPEATABLE_ATTEMPTS = 2
/** A repeat that comes later may undo what its user has done since. */
const REPEAT_WITHIN_MS = 2000
/** For all that a press still waits for once its call has taken the whole time-out. */
export const LOOK_MS = 4500
const RETRY_STEP_MS = 300
const REPORT_WINDOW_MS = 5 * MINUTE_MS

interface ApiErrorFields {
  /** The HTTP status, 0 when no answer came, or none that can be read. */
  status: number
  code: string
  message: string
  details?: unknown
  requestId?: string
  /** It was answered to a repeat: the try before, whose answer got lost, may have done the work. */
  isRepeat?: boolean
}

/** What every failed call of `api` throws. */
export class ApiError extends Error {
  readonly status: number
  readonly code: string
  readonly details?: unknown
  readonly requestId?: string
  readonly isRepeat: boolean

  constructor({ status, code, message, details, requestId, isRepeat = false }: ApiErrorFields) {
    super(message)
    this.name = 'ApiError'
    this.status = status
    this.code = code
    this.details = details
    this.requestId = requestId
    this.isRepeat = isRepeat
  }
}

export const isNotFound = (error: unknown): boolean => error instanceof ApiError && error.status === 404

/** There is no such record, or none for this user: the screens say the same of both. */
export const isGoneOrClosed = (error: unknown): boolean =>
  error instanceof ApiError && [403, 404].includes(error.status)

/** Reads a record; null for one that is gone or closed to the user. */
export const unlessGone = <T>(read: Promise<T>): Promise<T | null> =>
  read.catch(error => {
    if (isGoneOrClosed(error)) return null
    throw error
  })

/** Nothing has come that can be read: on a dead line a further call would make the user wait as long again. */
export const isUnanswered = (error: unknown): boolean => error instanceof ApiError && error.status === 0

const TOO_MANY_CALLS = 429

/** The service itself has said no. That there are too many calls just now is no such answer: the next one may do. */
export const isRefusal = (error: unknown): boolean =>
  error instanceof ApiError && error.status >= 400 && error.status < 500 && error.status !== TOO_MANY_CALLS

/**
 * For sure: the work may be finished behind a 502, or before a lost answer, and then a repeat meets a conflict with it. A
 * write that was begun without a network did nothing, either.
 */
export function didNothing(error: unknown): boolean {
  if (!(error instanceof ApiError)) return false
  if (error.status === 409 && error.isRepeat) return false
  return (
    isRefusal(error) ||
    error.status === TOO_MANY_CALLS ||
    (error.details as TransportError | undefined)?.isUnsent === true
  )
}

/** The call went through, but what came is not what was asked for: a Wi-Fi's sign-in page, say. */
export const badAnswer = (): ApiError =>
  new ApiError({ status: 0, code: 'BAD_ANSWER', message: 'Не удалось прочитать ответ сервера' })

declare const madeByPath: unique symbol
/** A path of the service. Only `path` makes one, so that no id gets into a request as it came. */
export type ApiPath = string & { [madeByPath]: true }

const NO_PATH = '' as ApiPath

const percentEncoded = (value: string | number): string => encodeURIComponent(wellFormed(String(value)))

/**
 * Writes a path of the service with its ids percent-encoded: path`/activities/${id}/join`.
 *
 * Ids come from links too. One that would lead to another resource ("..", or nothing at all) gives a path that
 * every call refuses like a record that does not exist.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): ApiPath {
  let written = texts[0]!
  for (const [index, value] of values.entries()) {
    const isSegment = !written.includes('?')
    if (isSegment && ['', '.', '..'].includes(String(value))) return NO_PATH
    written += percentEncoded(value) + texts[index + 1]
  }
  return written as ApiPath
}

/** A path with a query of the given fields, in their order; those without a value are left out. */
export function withQuery(base: ApiPath, query: Record<string, string | number | null | undefined>): ApiPath {
  if (!base) return NO_PATH
  const fields = Object.entries(query)
    .filter(([, value]) => value != null)
    .map(([name, value]) => `${name}=${percentEncoded(value!)}`)
  return (fields.length > 0 ? `${base}?${fields.join('&')}` : base) as ApiPath
}

interface RequestOptions {
  /** false: send no token. */
  auth?: boolean
  /** The longest silence of an attempt. */
  timeoutMs?: number
  /** A write that does no more when it comes twice: if its connection breaks at once, it is sent again. */
  repeatable?: boolean
  headers?: Record<string, string>
  signal?: AbortSignal
  body?: unknown
}

type Target = ApiPath | `http${string}`

/** Whether a URL belongs to the service; the token goes nowhere else. */
export function isOwnApi(url: string, base: string = API_BASE_URL): boolean {
  const root = base.replace(/\/+$/, '')
  return url === root || url.startsWith(`${root}/`) || url.startsWith(`${root}?`)
}

/** Lets one report through per key and window, and counts those held back. */
export function createReportThrottle(windowMs: number) {
  const entries = new Map<string, { at: number; skipped: number }>()
  return {
    check(key: string, at: number): { report: boolean; skipped: number } {
      const entry = entries.get(key)
      if (entry && at - entry.at < windowMs) {
        entry.skipped += 1
        return { report: false, skipped: entry.skipped }
      }
      entries.set(key, { at, skipped: 0 })
      return { report: true, skipped: entry?.skipped ?? 0 }
    },
  }
}

const reportThrottle = createReportThrottle(REPORT_WINDOW_MS)

const mended = (name: string, value: unknown): unknown =>
  typeof value === 'string' ? wellFormed(value) : withoutNullLists(name, value)

const parseJson = (text: string): unknown => {
  try {
    return JSON.parse(text, mended)
  } catch {
    return undefined
  }
}

/** Stands in for the service's own words. It is for logs, never for people. */
export const wordlessRefusal = (status: number): string => `Request failed (${status})`

const refusal = ({ status }: AttemptResult, answer: unknown, isRepeat: boolean): ApiError => {
  const error = (answer as Partial<ErrorBody> | null | undefined)?.error
  return new ApiError({
    status,
    code: error?.code ?? `HTTP_${status}`,
    message: error?.message ?? wordlessRefusal(status),
    details: error?.details,
    requestId: error?.requestId,
    isRepeat,
  })
}

interface FailedRequest {
  method: string
  target: string
  url: string
  timeoutMs: number
  attempts: number
}

const canceled = (details: unknown): ApiError =>
  new ApiError({ status: 0, code: 'CANCELED', message: 'Запрос отменён', details })

function transportFailure(error: TransportError, failed: FailedRequest): ApiError {
  const timedOut = error.name === 'TimeoutError'
  const isCanceled =
    !timedOut && (error.name === 'AbortError' || /cancel/i.test(error.message) || AppState.currentState !== 'active')
  if (isCanceled) return canceled(error)

  const headersArrived = error.phases?.headersMs != null
  reportFailure(error, failed, timedOut ? 'timeout' : 'error', headersArrived)
  return new ApiError({
    status: 0,
    code: 'NETWORK',
    message: headersArrived ? 'Сервер отвечает слишком долго' : 'Нет соединения с сервером',
    details: error,
  })
}

function reportFailure(
  error: TransportError,
  { method, target, url, timeoutMs, attempts }: FailedRequest,
  reason: 'timeout' | 'error',
  headersArrived: boolean,
): void {
  const { report, skipped } = reportThrottle.check(`${method} ${target} ${reason}`, Date.now())
  if (!report) return
  reportError(error, {
    tags: { kind: 'network', method, reason, stalled: headersArrived ? 'response' : 'request' },
    extra: {
      path: scrubUrl(target),
      url: scrubUrl(url),
      timeoutMs,
      attempts,
      skippedSincePrevious: skipped,
      headersMs: error.phases?.headersMs ?? null,
      firstChunkMs: error.phases?.firstChunkMs ?? null,
      bytesReceived: error.phases?.bytes ?? 0,
      readyState: error.phases?.readyState ?? 0,
    },
  })
}

async function send<T>(target: Target, options: RequestOptions & { method?: string }): Promise<T> {
  if (!target) throw new ApiError({ status: 404, code: 'NOT_FOUND', message: 'Ничего не нашлось по этой ссылке' })

  const { method = 'GET', auth = true, repeatable = false, signal, body } = options
  const isRead = method === 'GET'
  const timeoutMs = options.timeoutMs ?? (isRead ? GET_TIMEOUT_MS : WRITE_TIMEOUT_MS)
  const attempts = isRead ? GET_ATTEMPTS : repeatable ? REPEATABLE_ATTEMPTS : 1
  // Beside the call, which doesn't wait for it.
  const wasOffline = !isRead && isOfflineNow()
  const url = target.startsWith('http') ? target : API_BASE_URL + target

  const headers: Record<string, string> = { Accept: 'application/json', ...options.headers }
  if (body !== undefined) headers['Content-Type'] = 'application/json'
  const token = auth && isOwnApi(url) ? await getToken() : null
  if (token) headers.Authorization = `Bearer ${token}`
  const text = body === undefined ? undefined : JSON.stringify(body)

  const startedAt = Date.now()
  for (let attempt = 1; ; attempt += 1) {
    let result: AttemptResult
    try {
      result = await xhrRequest(method, url, headers, text, timeoutMs, signal)
    } catch (reason) {
      const error = reason as TransportError
      const mayRepeat = isRead || Date.now() - startedAt <= REPEAT_WITHIN_MS
      error.isUnsent = attempt === 1 && error.name !== 'TimeoutError' && (await wasOffline)
      if (attempt < attempts && mayRepeat && !error.isUnsent) {
        await delay(RETRY_STEP_MS * attempt)
        // Whoever has signed out meanwhile is not asked for again.
        if (token && token !== (await getToken())) throw canceled(error)
        continue
      }
      throw transportFailure(error, { method, target, url, timeoutMs, attempts })
    }
    const answer = parseJson(result.text)
    if (token && result.status === 401) noteRefusedToken(token)
    if (!result.ok) throw refusal(result, answer, attempt > 1)
    if (isRead && answer === undefined && result.text) throw badAnswer()
    return answer as T
  }
}

/** The screens hear of every call that may have changed something. */
export function request<T>(target: Target, options: RequestOptions & { method?: string } = {}): Promise<T> {
  const { method = 'GET' } = options
  const sending = send<T>(target, options)
  return method === 'GET' ? sending : sending.finally(beginWrite({ method, path: target.split('?')[0]! }))
}

const withBody =
  (method: string) =>
  <T = void>(target: Target, body?: unknown, options?: Omit<RequestOptions, 'body'>): Promise<T> =>
    request<T>(target, { ...options, method, body })

export const api = {
  get: <T>(target: Target, options?: RequestOptions): Promise<T> => request<T>(target, { ...options, method: 'GET' }),
  post: withBody('POST'),
  patch: withBody('PATCH'),
  put: withBody('PUT'),
  delete: <T = void>(target: Target, options?: RequestOptions): Promise<T> =>
    request<T>(target, { ...options, method: 'DELETE' }),
}
