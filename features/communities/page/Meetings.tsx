/** The meetings held in a community's name: the coming ones or the past ones, one page of them. */
import { useState } from 'react'
import { View } from 'react-native'

import { ActivityCard } from '@/features/discovery/ActivityCard'
import { useUserPosition } from '@/features/discovery/useUserPosition'
import { openActivity } from '@/lib/activities/openActivity'
import { useLoad } from '@/lib/async/useLoad'
import { listCommunityActivities } from '@/lib/communities/api'
import { Segmented } from '@/ui/choices/Segmented'
import { ListState } from '@/ui/states/ListState'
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
  const loaded = useLoad(() => listCommunityActivities(communityId, { scope }), [communityId, scope], { onFocus: true })
  const me = useUserPosition({ mayAsk: false })
  return { scope, setScope, loaded, me }
}

export function Meetings({ scope, setScope, loaded, me }: ReturnType<typeof useMeetings>) {
  const meetings = loaded.data?.items
  return (
    <View style={{ gap: 14 }}>
      <Segmented tabs options={SCOPES} value={scope} onChange={setScope} />
      {loaded.state === 'loading' && <Spinner style={{ marginVertical: 28 }} />}
      {loaded.state === 'failed' && <ListState failed onRetry={loaded.retry} />}
      {meetings?.length === 0 && <Notice text={NONE[scope]} />}
      {meetings?.map(activity => (
        <ActivityCard key={activity.id} activity={activity} me={me} onPress={openActivity} />
      ))}
    </View>
  )
}
