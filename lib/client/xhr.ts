/** One attempt of one request over the platform's HTTP object, given up once nothing more arrives. */

export interface AttemptResult {
  status: number
  ok: boolean
  text: string
}

/** How far an attempt got, in milliseconds from its start. */
interface Phases {
  headersMs: number | null
  firstChunkMs: number | null
  bytes: number
  readyState: number
}

export type TransportError = Error & {
  phases?: Phases
  /** There was no network by which the request could have left the device. */
  isUnsent?: boolean
}

const HEADERS_RECEIVED = 2

let arriving = 0

/** Whether some answer has begun to arrive and hasn't ended: a slow line is at work. */
export const isAnswerArriving = (): boolean => arriving > 0

const transportError = (message: string, name?: string, phases?: Phases): TransportError => {
  const error: TransportError = new Error(message)
  if (name) error.name = name
  if (phases) error.phases = { ...phases }
  return error
}

/**
 * `silenceMs` begins anew with each piece of the answer: a long one takes its time on a slow line. The platform's own
 * time-out covers the whole transfer on phones, and sometimes never comes.
 */
export function xhrRequest(
  method: string,
  url: string,
  headers: Record<string, string>,
  body: string | undefined,
  silenceMs: number,
  signal?: AbortSignal,
): Promise<AttemptResult> {
  return new Promise((resolve, reject) => {
    if (signal?.aborted) return reject(transportError('aborted', 'AbortError'))

    const startedAt = Date.now()
    const phases: Phases = { headersMs: null, firstChunkMs: null, bytes: 0, readyState: 0 }
    const xhr = new XMLHttpRequest()
    const abort = () => xhr.abort()
    let silence: ReturnType<typeof setTimeout> | undefined
    let settled = false

    const settle = (finish: () => void) => {
      if (settled) return
      settled = true
      if (phases.headersMs !== null) arriving -= 1
      clearTimeout(silence)
      signal?.removeEventListener('abort', abort)
      finish()
    }
    const giveUp = () =>
      settle(() => {
        // Before the abort: it would overwrite how far the attempt got.
        reject(transportError(`timeout after ${silenceMs}ms`, 'TimeoutError', phases))
        try {
          xhr.abort()
        } catch {}
      })
    const waitOn = () => {
      if (settled) return
      clearTimeout(silence)
      silence = setTimeout(giveUp, silenceMs)
    }

    xhr.onreadystatechange = () => {
      waitOn()
      phases.readyState = xhr.readyState
      // Without an answer a request skips this state on its way to "done".
      if (xhr.readyState !== HEADERS_RECEIVED) return
      phases.headersMs = Date.now() - startedAt
      arriving += 1
    }
    xhr.onprogress = event => {
      waitOn()
      phases.firstChunkMs ??= Date.now() - startedAt
      if (typeof event.loaded === 'number') phases.bytes = event.loaded
    }
    xhr.onload = () =>
      settle(() =>
        resolve({ status: xhr.status, ok: xhr.status >= 200 && xhr.status < 300, text: xhr.responseText ?? '' }),
      )
    xhr.onerror = () => settle(() => reject(transportError('Network request failed', undefined, phases)))
    // Systems have limits of their own. An app that was asleep may hear of theirs first.
    xhr.ontimeout = giveUp
    xhr.onabort = () => settle(() => reject(transportError('aborted', 'AbortError')))

    signal?.addEventListener('abort', abort)
    xhr.open(method, url)
    for (const [name, value] of Object.entries(headers)) xhr.setRequestHeader(name, value)
    waitOn()
    xhr.send(body)
  })
}
