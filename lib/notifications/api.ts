/** The calls of the service behind the inbox and its settings. */
import { type ListAnswer, listFrom } from '../client/answers'
import { api, path } from '../client/api'
import type { Notification, NotificationSettings } from '../records'

type InboxAnswer = ListAnswer<Notification, 'items' | 'notifications'>

export const getNotifications = async (): Promise<Notification[]> =>
  listFrom(await api.get<InboxAnswer>(path`/notifications`), 'items', 'notifications')

export const markAllRead = (): Promise<void> => api.post(path`/notifications/read`, { all: true })

/** Not `deleteRecord`: deleting what is gone succeeds here, and a 404 comes from a service that can't delete. */
export const deleteNotification = (id: string): Promise<void> =>
  api.delete(path`/notifications/${id}`, { repeatable: true })

type SettingsAnswer = { settings?: Partial<NotificationSettings> } | undefined

export const getPushSettings = async (signal: AbortSignal): Promise<Partial<NotificationSettings> | undefined> =>
  (await api.get<SettingsAnswer>(path`/notifications/settings`, { signal }))?.settings

/** Sends the changed settings alone, and gives all of them. */
export const changePushSettings = async (
  change: Partial<NotificationSettings>,
): Promise<Partial<NotificationSettings> | undefined> =>
  (await api.put<SettingsAnswer>(path`/notifications/settings`, change))?.settings
