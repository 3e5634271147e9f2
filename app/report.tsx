import { useLocalSearchParams } from 'expo-router'

import { Report } from '@/features/people/Report'
import { textParam } from '@/lib/text/params'

const given = (value: unknown): string | undefined => textParam(value) || undefined

export default function ReportRoute() {
  const { userId, activityId, messageId, reviewId, name } = useLocalSearchParams()
  const about = {
    targetUserId: given(userId),
    activityId: given(activityId),
    messageId: given(messageId),
    reviewId: given(reviewId),
  }
  return <Report about={about} name={given(name)} />
}
