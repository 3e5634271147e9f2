/** Live events of chats and notifications: one websocket for the whole app, open while somebody is signed in. */
import { isAppActive, watchAppState } from '../async/useAppActive'
import type { Notification } from '../records'
import { leaveBreadcrumb } from '../telemetry/reports'
import { noteGap, noteNews } from './changes'
import { WS_BASE_URL } from './config'
import { onForeground, onNetworkReturn } from './network'
import { getToken } from './token'

const PING_EVERY_MS = 25_000
const SILENCE_LIMIT_MS = 60_000
const MAX_RETRY_DELAY_MS = 15_000

/** What an event is about: a chat by all ids that it has, or a notification. */
export interface LivePayload {
  threadId?: string
  activityId?: string
  communityId?: string
  notification?: Notification
}

type LiveListener = (type: string, payload?: LivePayload) => void

/**
 * Called when the socket opens; `isBack` when it had been lost, or couldn't be opened at first. A return of the app or
 * the network doesn't count: the screens have loaded at once.
 */
type OpenListener = (isBack: boolean) => unknown

const listeners = new Map<LiveListener, OpenListener | undefined>()
let socket: WebSocket | null = null
/** The opening under way, from the reading of the token until the socket is open; whoever clears it calls it off. */
let opening: symbol | null = null
/** Delays since the last successful opening; each makes the next one longer. */
let attempt = 0
let lastFrameAt = 0
/** Since the service was last heard: the connection may have broken in the background. */
let wasAway = false
let heartbeat: ReturnType<typeof setInterval> | undefined
let retry: ReturnType<typeof setTimeout> | undefined
let isWatching = false

const isOpen = (): boolean => socket?.readyState === WebSocket.OPEN

const silentFor = (): number => Date.now() - lastFrameAt

async function open(): Promise<void> {
  if (opening || isOpen()) return
  const thisOpening = Symbol('opening')
  opening = thisOpening
  const token = await getToken()
  if (opening !== thisOpening) return
  try {
    if (token) connect(token)
    else opening = null
  } catch {
    opening = null
    scheduleRetry()
  }
}

function connect(token: string): void {
  dropSocket()
  const created = new WebSocket(`${WS_BASE_URL}/ws`, ['bearer', token])
  socket = created
  // Android waits for the answer to a new socket without end.
  startHeartbeat()
  created.onopen = () => {
    const isBack = attempt > 0
    opening = null
    attempt = 0
    startHeartbeat()
    if (isBack) noteGap(wasAway)
    wasAway = !isAppActive()
    if (isAppActive()) for (const onOpen of listeners.values()) onOpen?.(isBack)
  }
  created.onmessage = ({ data }) => {
    lastFrameAt = Date.now()
    wasAway = !isAppActive()
    deliver(data)
  }
  created.onclose = () => {
    opening = null
    clearInterval(heartbeat)
    socket = null
    scheduleRetry()
  }
  created.onerror = () => created.close()
}

function deliver(frame: string): void {
  try {
    const { type, payload } = JSON.parse(frame) as { type: string; payload?: LivePayload }
    // Of a cancelled meeting a phone that shares its position has to hear in the pocket, too.
    if (type === 'notification.created') noteNews(payload?.notification?.data)
    if (isAppActive()) for (const listener of listeners.keys()) listener(type, payload)
  } catch {}
}

/** Closes the socket, if there is one. Nothing that it still reports counts any more. */
function dropSocket(): void {
  const dropped = socket
  socket = null
  if (!dropped) return
  dropped.onmessage = dropped.onclose = dropped.onerror = null
  // Android ignores the closing of a socket that isn't open yet.
  dropped.onopen = () => dropped.close()
  try {
    dropped.close()
  } catch {}
}

function scheduleRetry(): void {
  if (listeners.size === 0 || retry) return
  attempt += 1
  retry = setTimeout(
    () => {
      retry = undefined
      void open()
    },
    // After a restart of the service all phones would be back in the same second.
    Math.min(1000 * 2 ** attempt, MAX_RETRY_DELAY_MS) * (0.5 + Math.random()),
  )
}

function closeAll(): void {
  opening = null
  clearInterval(heartbeat)
  clearTimeout(retry)
  retry = undefined
  dropSocket()
}

function giveUp(reason: string): void {
  closeAll()
  leaveBreadcrumb({ category: 'ws', level: 'warning', message: `reconnect: ${reason}` })
}

/** What the screens ask for at a return counts as newer than the gap, so the gap comes first. */
function startOver(reason: string): void {
  noteGap(wasAway)
  giveUp(reason)
  attempt = 0
  void open()
}

function ping(): void {
  try {
    socket?.send(JSON.stringify({ type: 'ping' }))
  } catch {}
}

function startHeartbeat(): void {
  lastFrameAt = Date.now()
  clearInterval(heartbeat)
  heartbeat = setInterval(beat, PING_EVERY_MS)
}

function beat(): void {
  if (silentFor() <= SILENCE_LIMIT_MS) return ping()
  giveUp('no server frames within timeout')
  scheduleRetry()
}

function watchReturns(): void {
  isWatching = true
  watchAppState(() => (wasAway = true))
  onForeground(() => {
    if (listeners.size === 0) return
    // The system may have cut the connection without a word.
    if (socket && silentFor() <= PING_EVERY_MS) ping()
    else startOver('app resumed')
  })
  onNetworkReturn(() => {
    if (listeners.size > 0) startOver('network returned')
  })
}

/**
 * Hears every live event until the returned function is called, but for those that come in the background. What happens
 * while the socket is down is never told: `onOpen` is the moment to ask for it.
 */
export function subscribeWs(listener: LiveListener, { onOpen }: { onOpen?: OpenListener } = {}): () => void {
  if (!isWatching) watchReturns()
  listeners.set(listener, onOpen)
  void open()
  return () => {
    listeners.delete(listener)
    if (listeners.size === 0) closeAll()
  }
}

/** Keeps the connection open, so that the screens hear what others do, until the answered function is called. */
export const followOthers = (): (() => void) => subscribeWs(() => {})
