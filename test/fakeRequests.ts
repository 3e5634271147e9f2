/** A platform HTTP object whose answers a test decides, one for each attempt, without a network or real time. */
import { delay } from '@/lib/async/waiting'

type Outcome =
  /** With `seconds`, the answer arrives in as many pieces. */
  | { status: number; text?: string; seconds?: number }
  /** The connection breaks, before or after the headers came: at once, or after `seconds`. */
  | { breaks: 'before headers' | 'after headers'; seconds?: number }
  /** The platform gives up by itself. */
  | 'timeout'
  /** Nothing ever happens. */
  | 'silence'

const HEADERS_RECEIVED = 2
const DONE = 4

interface SentRequest {
  method: string
  url: string
  headers: Record<string, string>
  body: string | undefined
}

export function fakeRequests() {
  const sent: SentRequest[] = []
  const outcomes: Outcome[] = []

  class FakeXhr {
    readyState = 0
    status = 0
    responseText = ''
    onreadystatechange?: () => void
    onprogress?: (event: { loaded: number }) => void
    onload?: () => void
    onerror?: () => void
    ontimeout?: () => void
    onabort?: () => void
    private request: SentRequest = { method: '', url: '', headers: {}, body: undefined }

    open(method: string, url: string) {
      Object.assign(this.request, { method, url })
    }
    setRequestHeader(name: string, value: string) {
      this.request.headers[name] = value
    }
    send(body?: string) {
      sent.push({ ...this.request, body })
      const outcome = outcomes.shift() ?? { status: 204 }
      if (outcome !== 'silence') void Promise.resolve().then(() => this.finish(outcome))
    }
    abort() {
      this.reach(DONE)
      this.onabort?.()
    }
    private reach(readyState: number) {
      this.readyState = readyState
      this.onreadystatechange?.()
    }
    private async finish(outcome: Exclude<Outcome, 'silence'>) {
      const isAnswered = typeof outcome === 'object' && 'status' in outcome
      if (isAnswered) {
        this.status = outcome.status
        this.responseText = outcome.text ?? ''
      } else if (typeof outcome === 'object' && outcome.seconds) await delay(outcome.seconds * 1000)
      if (isAnswered || (outcome !== 'timeout' && outcome.breaks === 'after headers')) this.reach(HEADERS_RECEIVED)
      for (let loaded = 1; isAnswered && loaded <= (outcome.seconds ?? 0); loaded += 1) {
        await delay(1000)
        this.onprogress?.({ loaded })
      }
      // Failures are "done", too, and say so before they tell what has happened.
      this.reach(DONE)
      if (isAnswered) this.onload?.()
      else if (outcome === 'timeout') this.ontimeout?.()
      else this.onerror?.()
    }
  }

  global.XMLHttpRequest = FakeXhr as unknown as typeof XMLHttpRequest
  return {
    sent,
    /** The outcomes of the next attempts, in order; further ones get an empty success. */
    next: (...next: Outcome[]) => void outcomes.push(...next),
  }
}
