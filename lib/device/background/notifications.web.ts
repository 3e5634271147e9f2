/** Notifications of a browser: shown and tapped while the page is open. Pushes and answer buttons are for phones. */
import type { AnswerButton, LocalNotification, NotificationData, NotificationResponse } from './notificationTypes'

/** The browser would show anything further off at once. */
const LONGEST_TIMER_MS = 2 ** 31 - 1

const responseListeners = new Set<(response: NotificationResponse) => void>()
const scheduled = new Map<string, ReturnType<typeof setTimeout>>()
const shown: Notification[] = []

const refuse = async (ability: string): Promise<never> => {
  throw new Error(`Browsers have no ${ability}`)
}

export const CAN_RECEIVE_PUSHES = false

const hasNotifications = 'Notification' in window

export const areNotificationsAllowed = async (): Promise<boolean> =>
  hasNotifications && Notification.permission === 'granted'

export const askForNotifications = async (): Promise<boolean> =>
  hasNotifications && (await Notification.requestPermission()) === 'granted'

export const nameNotificationChannel = (_name: string): Promise<void> => refuse('notification channels')

/** Nothing to decide: only the page's own notifications show. */
export const showInForeground = (_shows: (data: NotificationData) => boolean): void => {}

export const setAnswerButtons = (_categoryIdentifier: string, _buttons: AnswerButton[]): Promise<void> =>
  refuse('answer buttons on notifications')

/** Every open tab shows it; of those with the same tag the browser keeps one. */
function show({ title, body, data }: LocalNotification, tag?: string): void {
  const notification = new Notification(title, { body, tag })
  shown.push(notification)
  notification.onclick = () => {
    window.focus()
    notification.close()
    for (const listener of responseListeners) listener({ action: null, data })
  }
}

/** At once, or at the given time if the page is still open then. With an id it can be taken back. */
export async function showNotification(notification: LocalNotification, at?: Date, id = ''): Promise<void> {
  if (!hasNotifications) return refuse('notifications')
  const waitMs = at ? at.getTime() - Date.now() : 0
  if (waitMs <= 0) return show(notification)
  clearTimeout(scheduled.get(id))
  // With the id alone, the reminder of a meeting that was put off would silently replace the first.
  if (waitMs <= LONGEST_TIMER_MS) scheduled.set(id, setTimeout(show, waitMs, notification, `${id} ${at?.getTime()}`))
}

/** The ids of those that can be taken back. */
export const listScheduledNotifications = async (): Promise<string[]> => [...scheduled.keys()]

/** Takes back the notification of that id, if its time has not come yet. */
export async function cancelNotification(id: string): Promise<void> {
  clearTimeout(scheduled.get(id))
  scheduled.delete(id)
}

/** Takes back every notification whose time has not come yet. */
export async function cancelScheduledNotifications(): Promise<void> {
  scheduled.forEach(timer => clearTimeout(timer))
  scheduled.clear()
}

/** Closes those that this page has shown. */
export const dismissShownNotifications = async (): Promise<void> =>
  shown.splice(0).forEach(notification => notification.close())

/** Pushes don't reach the page. */
export const onNotificationReceived =
  (_listener: (data: NotificationData) => void): (() => void) =>
  () => {}

/** Calls back for every tap on a notification; gives the function that stops it. */
export function onNotificationResponse(listener: (response: NotificationResponse) => void): () => void {
  responseListeners.add(listener)
  return () => void responseListeners.delete(listener)
}

/** A page is never opened by its notifications. */
export const getLaunchResponse = async (): Promise<NotificationResponse | null> => null

export const forgetLaunchResponse = (): void => {}

export const getPushToken = (_projectId?: string): Promise<string> => refuse('push token')

export const wakeTaskForPushes = (_taskName: string): Promise<void> => refuse('background tasks')

/** Shows on the icon of an installed page. */
export const setBadge = async (count: number): Promise<void> => navigator.setAppBadge?.(count)

export const clearBadge = (): Promise<void> => setBadge(0)
