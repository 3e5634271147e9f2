/** Carries out the answers that a row of the inbox takes in place. */
import { getShareSummary, summaryMessage } from '@/lib/activities/after/recaps'
import { joinActivity } from '@/lib/activities/joining'
import { answerNotification, changeMembership } from '@/lib/activities/membership'
import { isUnanswered } from '@/lib/client/api'
import { unlessSilent } from '@/lib/client/whatBecameOf'
import { shareText } from '@/lib/device/sharing/shareText'
import type { JoinStatus, Notification } from '@/lib/records'

import { notificationActivityId, type RowAction } from './rules'

/** Where a guest ends up who didn't get a seat at once. */
const WAITING: Partial<Record<JoinStatus, string>> = {
  waitlisted: 'Вы в листе ожидания',
  pending: 'Заявка отправлена',
}

/** Gives the words that take the place of the buttons. */
export async function runRowAction(item: Notification, { key, done }: RowAction): Promise<string> {
  const activityId = notificationActivityId(item)
  if (!activityId) throw new Error('no activity')
  switch (key) {
    case 'going':
    case 'cant_go':
      await answerReminder(item.id, key, activityId)
      return done
    case 'join': {
      const status = await joinActivity(activityId, { quiet: true })
      return (status && WAITING[status]) ?? done
    }
    case 'share':
      await shareText(summaryMessage(await unlessSilent(getShareSummary(activityId))))
      return done
  }
}

async function answerReminder(id: string, action: 'going' | 'cant_go', activityId: string): Promise<void> {
  try {
    await answerNotification(id, action, activityId)
  } catch (error) {
    if (isUnanswered(error)) throw error
    await changeMembership(activityId, action === 'going' ? 'confirm' : 'leave')
  }
}
