/** Notifications: the permission to show them, their looks and buttons, taps on them, the push token, the app's badge. */
import * as Notifications from 'expo-notifications'
import { Platform } from 'react-native'

import { readSecret, writeSecret } from '../files/secureStore'
import type { AnswerButton, LocalNotification, NotificationData, NotificationResponse } from './notificationTypes'

const CHANNEL_ID = 'default'

export const CAN_RECEIVE_PUSHES = true

export const areNotificationsAllowed = async (): Promise<boolean> => (await Notifications.getPermissionsAsync()).granted

/**
 * The system asks at most a few times; after that the answer stays "no". Android says only after a request whether that
 * time has come. A request pauses and resumes the app even when it shows no dialog: not for a return to the foreground.
 */
export const askForNotifications = async (): Promise<boolean> =>
  (await Notifications.requestPermissionsAsync()).status === Notifications.PermissionStatus.GRANTED

/** Android's system settings list the app's notifications under this name. */
export async function nameNotificationChannel(name: string): Promise<void> {
  await Notifications.setNotificationChannelAsync(CHANNEL_ID, {
    name,
    importance: Notifications.AndroidImportance.HIGH,
  })
}

const dataOf = ({ request }: Notifications.Notification): NotificationData => request.content.data ?? {}

/** Decides which notifications show, with everything they have, while the app is open. */
export function showInForeground(shows: (data: NotificationData) => boolean): void {
  Notifications.setNotificationHandler({
    handleNotification: async notification => {
      const isShown = shows(dataOf(notification))
      return { shouldShowBanner: isShown, shouldShowList: isShown, shouldPlaySound: isShown, shouldSetBadge: isShown }
    },
  })
}

export async function setAnswerButtons(categoryIdentifier: string, buttons: AnswerButton[]): Promise<void> {
  await Notifications.setNotificationCategoryAsync(
    categoryIdentifier,
    buttons.map(({ id, title, isDestructive }) => ({
      identifier: id,
      buttonTitle: title,
      options: isDestructive ? { isDestructive } : undefined,
    })),
  )
}

/** At once, or at the given time. With an id it can be taken back. */
export async function showNotification(notification: LocalNotification, at?: Date, id?: string): Promise<void> {
  await Notifications.scheduleNotificationAsync({
    identifier: id,
    content: { ...notification, sound: 'default' },
    trigger: at
      ? { type: Notifications.SchedulableTriggerInputTypes.DATE, date: at, channelId: CHANNEL_ID }
      : { channelId: CHANNEL_ID },
  })
}

/** The ids of those that can be taken back. */
export const listScheduledNotifications = async (): Promise<string[]> =>
  (await Notifications.getAllScheduledNotificationsAsync()).map(({ identifier }) => identifier)

/** Takes back the notification of that id, if its time has not come yet. */
export const cancelNotification = (id: string): Promise<void> => Notifications.cancelScheduledNotificationAsync(id)

/** Takes back every notification whose time has not come yet. */
export const cancelScheduledNotifications = (): Promise<void> => Notifications.cancelAllScheduledNotificationsAsync()

/** Takes the app's notifications out of the shade. */
export const dismissShownNotifications = (): Promise<void> => Notifications.dismissAllNotificationsAsync()

/** Calls back for every notification that arrives while the app is open; gives the function that stops it. */
export function onNotificationReceived(listener: (data: NotificationData) => void): () => void {
  const subscription = Notifications.addNotificationReceivedListener(notification => listener(dataOf(notification)))
  return () => subscription.remove()
}

function receive({ actionIdentifier, notification }: Notifications.NotificationResponse): NotificationResponse {
  const action = actionIdentifier === Notifications.DEFAULT_ACTION_IDENTIFIER ? null : actionIdentifier
  // Android takes a tapped notification out of the shade, but leaves an answered one there with its buttons.
  if (action) Notifications.dismissNotificationAsync(notification.request.identifier).catch(() => {})
  // iOS tells the time in seconds.
  const sentAtMs = notification.date * (Platform.OS === 'ios' ? 1000 : 1)
  return { action, data: dataOf(notification), sentAtMs }
}

/** Calls back for every tap on a notification or one of its buttons; gives the function that stops it. */
export function onNotificationResponse(listener: (response: NotificationResponse) => void): () => void {
  const subscription = Notifications.addNotificationResponseReceivedListener(response => listener(receive(response)))
  return () => subscription.remove()
}

const FORGOTTEN_KEY = 'vl_forgotten_response'

/** Names the last response that `getLaunchResponse` gave. */
let launch: string | undefined

/**
 * The tap that opened the app, or a later one, until it is forgotten. Android starts every further process with what
 * began the app's task: whoever came back after hours would be led to that old push again.
 */
export async function getLaunchResponse(): Promise<NotificationResponse | null> {
  const forgotten = await readSecret(FORGOTTEN_KEY).catch(() => null)
  const response = Notifications.getLastNotificationResponse()
  if (!response) return null
  const { date, request } = response.notification
  launch = `${date} ${request.identifier}`
  return launch === forgotten ? null : receive(response)
}

export function forgetLaunchResponse(): void {
  Notifications.clearLastNotificationResponse()
  if (launch) writeSecret(FORGOTTEN_KEY, launch).catch(() => {})
}

export const getPushToken = async (projectId?: string): Promise<string> =>
  (await Notifications.getExpoPushTokenAsync({ projectId })).data

/** Lets the system wake the task for pushes that it doesn't show by itself. */
export async function wakeTaskForPushes(taskName: string): Promise<void> {
  await Notifications.registerTaskAsync(taskName)
}

/** On Android this also takes all of the app's notifications out of the shade. */
export async function clearBadge(): Promise<void> {
  await Notifications.setBadgeCountAsync(0)
}

/** Those that Android drew by itself come without the app's data, and pass for messages. */
function isMessage(notification: Notifications.Notification): boolean {
  const { type, activityId } = dataOf(notification)
  return type ? type === 'message' : !activityId
}

/** As last told. */
let unread = 0

/**
 * Sets the number of unread messages. Android clears the shade at a 0: once they are read, only they go, and the icon
 * counts what stays.
 */
export async function setBadge(count: number): Promise<void> {
  const areRead = unread > 0
  unread = count
  if (count > 0) return void (await Notifications.setBadgeCountAsync(count))
  if ((await Notifications.getBadgeCountAsync()) === 0) return
  if (Platform.OS !== 'android') return clearBadge()
  const shown = await Notifications.getPresentedNotificationsAsync()
  const read = areRead ? shown.filter(isMessage) : []
  await Promise.all(read.map(({ request }) => Notifications.dismissNotificationAsync(request.identifier)))
  await Notifications.setBadgeCountAsync(shown.length - read.length)
}
