/** The lists of the user's chats, for their tab and for the number on it. Both ask at the same moments, and share the answers. */
import { onDeviceWipe } from '../account/deviceWipe'
import { isAppActive } from '../async/useAppActive'
import { delay, withinTime } from '../async/waiting'
import { type ListAnswer, listFrom } from '../client/answers'
import { api, type ApiPath, path } from '../client/api'
import { onWrite } from '../client/changes'
import { type LivePayload, subscribeWs } from '../client/liveUpdates'
import { onNotificationReceived } from '../device/background/notifications'
import type { NotificationData } from '../device/background/notificationTypes'
import type { ActivityChatRow, ChatAddress, ChatRowBase, CommunityChatRow, DirectChatRow } from '../records'

/** Direct chats, those of meetings and those of communities, under the names that they are stored by. */
export interface ChatLists {
  t1: DirectChatRow[]
  a1: ActivityChatRow[]
  c1: CommunityChatRow[]
}

export const DIRECT_CHATS = path`/threads`
export const MEETING_CHATS = path`/threads/activities`
const COMMUNITY_CHATS = path`/threads/communities`

type Get = (list: ApiPath) => Promise<ListAnswer<ChatRowBase, 'threads' | 'items'>>

/** An older request may not know of what has just been read or changed. */
const SAME_MOMENT_MS = 100

const justAsked = new Map<ApiPath, ReturnType<Get>>()
/** The last answers, until the user changes something: a message leaves the lists of other kinds as they are. */
const lastAnswers = new Map<ApiPath, ReturnType<Get>>()

onDeviceWipe(() => [justAsked, lastAnswers].forEach(answers => answers.clear()))
onWrite(() => lastAnswers.clear())

function share(list: ApiPath, answer: ReturnType<Get>): void {
  justAsked.set(list, answer)
  const forget = () => void justAsked.delete(list)
  withinTime(answer, SAME_MOMENT_MS, null).then(forget, forget)
}

function ask(list: ApiPath, get: Get): ReturnType<Get> {
  const answer = get(list)
  share(list, answer)
  lastAnswers.set(list, answer)
  answer.catch(() => lastAnswers.delete(list))
  return answer
}

export async function listRows<Row extends ChatRowBase>(list: ApiPath, get: Get = api.get): Promise<Row[]> {
  const answer = await (justAsked.get(list) ?? ask(list, get))
  return listFrom(answer as ListAnswer<Row, 'threads' | 'items'>, 'threads', 'items')
}

export const listDirectChats = (): Promise<DirectChatRow[]> => listRows(DIRECT_CHATS)

export async function listChats(): Promise<ChatLists> {
  const [t1, a1, c1] = await Promise.all([
    listDirectChats(),
    listRows<ActivityChatRow>(MEETING_CHATS),
    listRows<CommunityChatRow>(COMMUNITY_CHATS),
  ])
  return { t1, a1, c1 }
}

// ───────────── When they change ─────────────

/** Until then a message of the open chat has been marked as read. */
const RECEIPT_MS = 300
const REST_MS = 3000

const CHANGING_ROWS = ['message.created', 'message.updated', 'message.deleted']

export const isChatMessagePush = (data: NotificationData): boolean => data.type === 'message'

const listeners = new Set<() => void>()
let rest: Promise<unknown> = Promise.resolve()
let next: Promise<void> | undefined

/** Has the list of each named id loaded again, or all: at once, and then once for all that comes in the next seconds. */
function reloadSoon({ threadId, activityId, communityId }: LivePayload = {}): void {
  if (threadId) lastAnswers.delete(DIRECT_CHATS)
  if (activityId) lastAnswers.delete(MEETING_CHATS)
  if (communityId) lastAnswers.delete(COMMUNITY_CHATS)
  if (!threadId && !activityId && !communityId) lastAnswers.clear()
  next ??= Promise.all([rest, delay(RECEIPT_MS)]).then(() => {
    next = undefined
    rest = delay(REST_MS)
    // The listeners ask for all lists: those that are as they were answer at once.
    lastAnswers.forEach((answer, list) => share(list, answer))
    listeners.forEach(listener => listener())
  })
}

/**
 * Calls back when the lists are to be loaded again, until the returned function is called. `concerns` tells which chats
 * the caller cares for.
 */
export function watchChatLists(listener: () => void, concerns = (_chat: LivePayload) => true): () => void {
  listeners.add(listener)
  const stops = [
    subscribeWs((type, chat = {}) => CHANGING_ROWS.includes(type) && concerns(chat) && reloadSoon(chat), {
      onOpen: isBack => isBack && reloadSoon(),
    }),
    onNotificationReceived(data => isChatMessagePush(data) && isAppActive() && concerns(data) && reloadSoon(data)),
    () => listeners.delete(listener),
  ]
  return () => stops.forEach(stop => stop())
}

const readListeners = new Set<(chat: ChatAddress) => void>()

/** Hears of chats read in the pane beside the list, where no path changes, until the returned function is called. */
export function onChatRead(listener: (chat: ChatAddress) => void): () => void {
  readListeners.add(listener)
  return () => readListeners.delete(listener)
}

export function announceChatRead(chat: ChatAddress): void {
  readListeners.forEach(listener => listener(chat))
  reloadSoon(chat)
}
