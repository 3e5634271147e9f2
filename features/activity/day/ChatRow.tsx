/*
 * A row that leads to the meeting's chat and counts what is unread there.
 */
import { openActivityChat } from '@/lib/activities/openActivity'
import { nounsOf } from '@/lib/activities/rules'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'

import { LinkRow } from './LinkRow'

/** Чат встречи · новых: 3 */
export function ChatRow({ activity }: { activity: Activity }) {
  const { type, chatUnread = 0 } = activity
  // Without unread messages the second part is `false`, not a count of zero; 3 unread give the
  // ending «новых: 3».
  const label = dotted(`Чат ${nounsOf(type).genitive}`, chatUnread > 0 && `новых: ${chatUnread}`)
  return <LinkRow label={label} onPress={() => openActivityChat(activity)} />
}
