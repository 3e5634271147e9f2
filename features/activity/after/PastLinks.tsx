import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { openActivityChat } from '@/lib/activities/openActivity'
import { nounsOf } from '@/lib/activities/rules'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'

import { LinkRow } from '../day/LinkRow'
import { OnMapRow } from '../day/OnMapRow'
import { billsLine } from './afterRules'
import { askToStopSeries } from './repeating'
import type { PastMeeting } from './usePastMeeting'

interface Props {
  activity: Activity
  meeting: PastMeeting
  meId?: string
  isHost: boolean
}

/** What is left to do after a meeting. Bills that exist come first. */
export function PastLinks({ activity, meeting, meId, isHost }: Props) {
  const router = useRouter()
  const { id, type, chatUnread = 0 } = activity
  const route = encodeURIComponent(id)
  const bills = billsLine(meeting.bills, meId)
  const chat = dotted(`Чат ${nounsOf(type).genitive}`, chatUnread > 0 && `новых: ${chatUnread}`)
  const openBills = () => router.navigate(`/bills/${route}`)
  return (
    <View>
      {!!bills && <LinkRow label={bills} onPress={openBills} />}
      <LinkRow label="Разобрать встречу" onPress={() => router.navigate(`/debrief/${route}`)} />
      <LinkRow label={chat} onPress={() => openActivityChat(activity)} />
      {!bills && <LinkRow label="Расходы встречи" onPress={openBills} />}
      <LinkRow label="Картинка для чата" onPress={() => router.navigate(`/trophy/${route}`)} />
      {isHost && meeting.series?.active && <LinkRow label="Остановить серию" onPress={() => askToStopSeries(id)} />}
      <OnMapRow activity={activity} />
    </View>
  )
}
