/** The meetings held in a community's name: the coming ones or the past ones, one page of them. */
import { useState } from 'react'
import { View } from 'react-native'

import { ActivityCard } from '@/features/discovery/ActivityCard'
import { openActivity } from '@/lib/activities/openActivity'
import { useOnReturn } from '@/lib/async/focus'
import { useLoad } from '@/lib/async/useLoad'
import { listCommunityActivities } from '@/lib/communities/api'
import { Segmented } from '@/ui/choices/Segmented'
import { Notice } from '@/ui/states/Notice'
import { Spinner } from '@/ui/states/Spinner'

const SCOPES = [
  { key: 'upcoming', label: 'Ближайшие' },
  { key: 'past', label: 'Прошедшие' },
] as const

const NONE = { upcoming: 'Ближайших встреч пока нет.', past: 'Прошедших встреч пока нет.' }

/** Apart from the pane, so that the meetings load beside the community's record and not after it. */
export function useMeetings(communityId: string) {
  const [scope, setScope] = useState<keyof typeof NONE>('upcoming')
  const { data, retry } = useLoad(() => listCommunityActivities(communityId, { scope }), [communityId, scope])
  useOnReturn(retry)
  return { scope, setScope, meetings: data?.items }
}

export function Meetings({ scope, setScope, meetings }: ReturnType<typeof useMeetings>) {
  return (
    <View style={{ gap: 14 }}>
      <Segmented tabs options={SCOPES} value={scope} onChange={setScope} />
      {!meetings && <Spinner style={{ marginVertical: 28 }} />}
      {meetings?.length === 0 && <Notice text={NONE[scope]} />}
      {meetings?.map(activity => (
        <ActivityCard key={activity.id} activity={activity} onPress={openActivity} />
      ))}
    </View>
  )
}
