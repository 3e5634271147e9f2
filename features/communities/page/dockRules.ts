import { isInside } from '@/lib/communities/api'
import type { Community } from '@/lib/records'

type MembershipOffer = 'rejected' | 'pending' | 'leave' | 'request' | 'join'

/** What the page offers about the viewer's own membership; nothing to the owner, who stays. */
export function membershipOffer(
  community: Pick<Community, 'myRole' | 'myMembershipStatus' | 'requiresApproval'>,
): MembershipOffer | null {
  const { myRole, myMembershipStatus: status, requiresApproval } = community
  if (status === 'rejected' || status === 'pending') return status
  if (isInside(community)) return myRole === 'owner' ? null : 'leave'
  return requiresApproval ? 'request' : 'join'
}
