/** What the inbox makes of a notification: its day, its icon, where it leads, and which answers it takes in place. */
import type { Href } from 'expo-router'

import { isJoined } from '@/lib/activities/rules'
import { screenFor, subjectOf } from '@/lib/notifications/targets'
import type { Activity, Notification } from '@/lib/records'
import { isSameDay, type TimeInput, toMs } from '@/lib/text/format'
import type { IconName } from '@/ui/icons/Icon'

interface Section {
  title: 'Сегодня' | 'Раньше'
  data: Notification[]
}

export interface RowAction {
  key: 'going' | 'cant_go' | 'join' | 'share'
  label: string
  /** Takes the place of the buttons once the answer has got through. */
  done: string
}

/** A screen by its address, or the direct chat with a person, which may have to be opened first. */
export type Target = { route: Href } | { chatWith: string }

const ACTIONS: Record<string, RowAction[] | undefined> = {
  confirm_request: [
    { key: 'going', label: 'Приду', done: 'Вас ждут' },
    { key: 'cant_go', label: 'Не смогу', done: 'Место освобождено' },
  ],
  invitation: [{ key: 'join', label: 'Пойду', done: 'Вы идёте' }],
  host_recap: [{ key: 'share', label: 'Поделиться', done: 'Готово' }],
}

const CHAT_TYPES = /message|chat/

/** For notifications that nobody caused; the first row that fits holds. */
const ICONS: [type: RegExp, icon: IconName][] = [
  [CHAT_TYPES, 'chat'],
  [/^circle/, 'users'],
  [/start|remind|^confirm_request$/, 'clock'],
  [/invit|join|^waitlist_seat$/, 'calendar'],
]

const typeOf = ({ type }: Notification): string => type.toLowerCase()

export const notificationActivityId = ({ data }: Notification): string | undefined => subjectOf(data).activityId

/** The request into the user's circle that waits for "yes" or "no". */
export const circleRequestId = (item: Notification): string | undefined =>
  (typeOf(item) === 'circle_request' && item.data?.linkId) || undefined

/** «Вы придёте?» */
export const asksToCome = (item: Notification): boolean => typeOf(item) === 'confirm_request'

export const notificationActions = (item: Notification): RowAction[] =>
  (notificationActivityId(item) && ACTIONS[typeOf(item)]) || []

export const meetingOf = (item: Notification, mine: readonly Activity[]): Activity | undefined =>
  mine.find(({ id }) => id === notificationActivityId(item))

/**
 * Whether the question was answered on the push, or on the meeting's page. `mine` are the user's meetings to come; an
 * accepted invitation stays answered after them.
 */
export function isSettled(
  item: Notification,
  mine: readonly Activity[],
  hasSeat: (id: string) => boolean,
  now: number,
): boolean {
  if (typeOf(item) === 'invitation') return hasSeat(notificationActivityId(item) ?? '')
  const activity = meetingOf(item, mine)
  const isOpen = activity && isJoined(activity) && activity.myMembershipStatus !== 'confirmed'
  // «Не смогу» would take people out of a meeting that they were at.
  return asksToCome(item) && !(isOpen && now < toMs(activity.startsAt))
}

export const notificationIcon = (item: Notification): IconName =>
  ICONS.find(([types]) => types.test(typeOf(item)))?.[1] ?? 'bell'

export function notificationTarget(item: Notification): Target | undefined {
  const subject = subjectOf(item.data)
  const route = screenFor(typeOf(item), subject)
  if (route) return { route }
  return subject.personId && CHAT_TYPES.test(typeOf(item)) ? { chatWith: subject.personId } : undefined
}

/** The known ids and those of the new unread ones: a dot stays while the inbox is open, though the service was told. */
export const rememberUnread = (known: ReadonlySet<string>, items: readonly Notification[]): Set<string> =>
  new Set([...known, ...items.filter(({ read }) => read === false).map(({ id }) => id)])

export function groupNotifications(items: readonly Notification[], now: TimeInput = Date.now()): Section[] {
  const isToday = ({ createdAt }: Notification) => isSameDay(createdAt, now)
  const sections: Section[] = [
    { title: 'Сегодня', data: items.filter(isToday) },
    { title: 'Раньше', data: items.filter(item => !isToday(item)) },
  ]
  return sections.filter(({ data }) => data.length > 0)
}

/** The one row whose first answer stands out: the newest of today that asks for one. */
export const highlightedId = (sections: readonly Section[]): string | undefined =>
  sections
    .find(({ title }) => title === 'Сегодня')
    ?.data.find(item => notificationActions(item).length > 0 || circleRequestId(item))?.id
