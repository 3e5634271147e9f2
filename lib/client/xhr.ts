/** One attempt of one request over the platform's HTTP object, with a time-out that is sure to come. */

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

export type TransportError = Error & { phases?: Phases }

/** The platform's own time-out sometimes never fires. */
const WATCHDOG_GRACE_MS = 1000
const HEADERS_RECEIVED = 2

const transportError = (message: string, name?: string, phases?: Phases): TransportError => {
  const error: TransportError = new Error(message)
  if (name) error.name = name
  if (phases) error.phases = { ...phases }
  return error
}

export function xhrRequest(
  method: string,
  url: string,
  headers: Record<string, string>,
  body: string | undefined,
  timeoutMs: number,
  signal?: AbortSignal,
): Promise<AttemptResult> {
  return new Promise((resolve, reject) => {
    if (signal?.aborted) return reject(transportError('aborted', 'AbortError'))

    const startedAt = Date.now()
    const phases: Phases = { headersMs: null, firstChunkMs: null, bytes: 0, readyState: 0 }
    const xhr = new XMLHttpRequest()
    const abort = () => xhr.abort()
    let settled = false

    const settle = (finish: () => void) => {
      if (settled) return
      settled = true
      clearTimeout(watchdog)
      signal?.removeEventListener('abort', abort)
      finish()
    }
    const failTimedOut = () => reject(transportError(`timeout after ${timeoutMs}ms`, 'TimeoutError', phases))

    const watchdog = setTimeout(
      () =>
        settle(() => {
          // Before the abort: it would overwrite how far the attempt got.
          failTimedOut()
          try {
            xhr.abort()
          } catch {}
        }),
      timeoutMs + WATCHDOG_GRACE_MS,
    )

    xhr.onreadystatechange = () => {
      phases.readyState = xhr.readyState
      // Without an answer a request skips this state on its way to "done".
      if (xhr.readyState === HEADERS_RECEIVED) phases.headersMs = Date.now() - startedAt
    }
    xhr.onprogress = event => {
      phases.firstChunkMs ??= Date.now() - startedAt
      if (typeof event.loaded === 'number') phases.bytes = event.loaded
    }
    xhr.onload = () =>
      settle(() =>
        resolve({ status: xhr.status, ok: xhr.status >= 200 && xhr.status < 300, text: xhr.responseText ?? '' }),
      )
    xhr.onerror = () => settle(() => reject(transportError('Network request failed', undefined, phases)))
    xhr.ontimeout = () => settle(failTimedOut)
    xhr.onabort = () => settle(() => reject(transportError('aborted', 'AbortError')))

    signal?.addEventListener('abort', abort)
    xhr.open(method, url)
    for (const [name, value] of Object.entries(headers)) xhr.setRequestHeader(name, value)
    xhr.timeout = timeoutMs
    xhr.send(body)
  })
}
