/** What the service remembers of communities. */
import type { CommunityPostWrite, CommunityWrite, HelperRole, IsoTime } from '@/lib/records'

/**
 * Gives the shapes of stored communities, posts and comments and the empty maps that hold them;
 * memberships live inside their community, while posts and comments point to their parents by id.
 */
export interface CommunityMembership {
  role: 'owner' | HelperRole | null
  status: 'joined' | 'pending' | 'rejected' | 'left' | 'removed'
}

export interface StoredCommunity extends CommunityWrite {
  id: string
  ownerId: string
  /**
   * Keyed by user id. An entry alone does not make a member: its status must be 'joined', and
   * people who left or were refused may still have one.
   */
  members: Map<string, CommunityMembership>
}

export interface StoredPost extends CommunityPostWrite {
  id: string
  communityId: string
  authorId: string
  pinned: boolean
  createdAt: IsoTime
  editedAt: IsoTime | null
}

export interface StoredComment {
  id: string
  postId: string
  authorId: string
  text: string
  createdAt: IsoTime
  replyToId: string | null
}

export const communityRecords = () => ({
  communities: new Map<string, StoredCommunity>(),
  posts: new Map<string, StoredPost>(),
  /** Those of all posts, oldest first. */
  comments: new Map<string, StoredComment>(),
})
