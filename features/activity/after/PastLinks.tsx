/*
 * Lists the rows that lead on from a past meeting to its bills, debrief, chat and picture, with
 * further rows for an active series and for the viewer's own sharing. The bills row appears
 * exactly once: on top with its summary line, or lower down under a general label.
 */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import type { Activity } from '@/lib/records'

import { ChatRow } from '../day/ChatRow'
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
  const { id } = activity
  // The id is put into paths by hand, so a character such as a slash has to be escaped or it would
  // split the route.
  const route = encodeURIComponent(id)
  const bills = billsLine(meeting.bills, meId)
  const openBills = () => router.navigate(`/bills/${route}`)
  return (
    <View>
      {!!bills && <LinkRow label={bills} onPress={openBills} />}
      <LinkRow label="Разобрать встречу" onPress={() => router.navigate(`/debrief/${route}`)} />
      <ChatRow activity={activity} />
      {!bills && <LinkRow label="Расходы встречи" onPress={openBills} />}
      <LinkRow label="Картинка для чата" onPress={() => router.navigate(`/trophy/${route}`)} />
      {isHost && meeting.series?.active && <LinkRow label="Остановить серию" onPress={() => askToStopSeries(id)} />}
      {activity.mySharing && <OnMapRow activity={activity} />}
    </View>
  )
}
