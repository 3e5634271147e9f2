/** What the service remembers of communities. */
import type { CommunityWrite, HelperRole } from '@/lib/records'

export interface CommunityMembership {
  role: 'owner' | HelperRole | null
  status: 'joined' | 'pending' | 'rejected' | 'removed'
}

export interface StoredCommunity extends CommunityWrite {
  id: string
  ownerId: string
  members: Map<string, CommunityMembership>
}

export const communityRecords = () => ({
  communities: new Map<string, StoredCommunity>(),
})
