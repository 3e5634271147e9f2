/*
 * Asks for permission to send notifications, leaving the layout and the flow to the shared
 * permission step. If they are allowed already, the system question is skipped and the step gets
 * its yes directly.
 */
import { areNotificationsAllowed, askForNotifications } from '@/lib/device/background/notifications'

import { PermissionStep } from '../answering/PermissionStep'

export const NotificationsStep = () => (
  <PermissionStep
    step="notifications"
    title="Уведомления"
    subtitle="Сообщим, когда кто-то присоединится к вашей встрече или напишет в чат."
    allow="Включить"
    ask={async () => (await areNotificationsAllowed()) || askForNotifications()}
    granted="Уведомления включены ✓"
    denied="Хорошо, не будем беспокоить. Включить можно позже в настройках."
  />
)
