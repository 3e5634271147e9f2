import { useLoad } from '@/lib/async/useLoad'
import { getCommunity } from '@/lib/communities/api'

import type { ActivityForm, ChangeForm } from '../form/activityForm'

/** Gives the form the name of a community that it knows by its id only. */
export function useCommunityName({ communityId, communityName }: ActivityForm, change: ChangeForm): void {
  useLoad(() => getCommunity(communityId ?? ''), [communityId], {
    once: true,
    enabled: communityId !== null && communityName === null,
    onLoaded: ({ name }) => change({ communityName: name ?? null }),
  })
}
