/** A community's posts and their comments. The service decides the rights, makes the previews and keeps the counts. */
import { recordFrom, withLists } from '../client/answers'
import { api, path, withQuery } from '../client/api'
import { createOnce } from '../client/createOnce'
import { deleteRecord } from '../client/deleteRecord'
import { saveChanges } from '../client/trackChanges'
import { HOUR_MS, MINUTE_MS } from '../durations'
import type { CommunityPost, CommunityPostWrite, LinkPreview, Page, PostComment, PostsPage } from '../records'

interface Paging {
  cursor?: string | null
}

interface PostAnswer {
  post: CommunityPost
}

/** A post with what the viewer may do about it. */
interface OpenedPost extends PostAnswer {
  canWrite: boolean
  canComment: boolean
}

export async function listPosts(communityId: string, { cursor }: Paging = {}): Promise<PostsPage> {
  const target = withQuery(path`/communities/${communityId}/posts`, { cursor: cursor || null })
  return withLists(recordFrom(await api.get<PostsPage>(target)), 'items')
}

export async function getPost(id: string): Promise<OpenedPost> {
  const answer = await api.get<OpenedPost>(path`/community-posts/${id}`)
  return { ...answer, post: recordFrom(answer, 'post') }
}

/** The same words may well be published every week, and «Буду» under a post every hour. */
const isNewerThan = (ageMs: number, { createdAt }: CommunityPost | PostComment): boolean =>
  Date.now() - Date.parse(createdAt) < ageMs

export const createPost = createOnce(
  async (communityId: string, post: CommunityPostWrite): Promise<CommunityPost> =>
    recordFrom(await api.post<PostAnswer>(path`/communities/${communityId}/posts`, post), 'post'),
  async (communityId, { text, photoUrls }) =>
    (await listPosts(communityId)).items.find(
      arrived =>
        isNewerThan(HOUR_MS, arrived) && arrived.text === text && String(arrived.photoUrls) === String(photoUrls),
    ),
)

const writtenIn = ({ text, photoUrls, hidePreview }: CommunityPostWrite): CommunityPostWrite => ({
  text,
  photoUrls,
  hidePreview,
})

/** Gives the call that saves one edit of a post, beside what other writers have changed meanwhile. */
export const changePost = (edited: CommunityPost): ((post: CommunityPostWrite) => Promise<CommunityPost>) =>
  saveChanges(edited, {
    bodyOf: writtenIn,
    read: async () => (await getPost(edited.id)).post,
    write: async post =>
      recordFrom(await api.patch<PostAnswer>(path`/community-posts/${edited.id}`, post, { repeatable: true }), 'post'),
  })

export const deletePost = (id: string): Promise<void> => deleteRecord(path`/community-posts/${id}`)

export const setPostPinned = async (id: string, pinned: boolean): Promise<CommunityPost> =>
  recordFrom(await api.post<PostAnswer>(path`/community-posts/${id}/pin`, { pinned }, { repeatable: true }), 'post')

/** The newest page first, each page from old to new. */
export async function listComments(postId: string, { cursor }: Paging = {}): Promise<Page<PostComment>> {
  const target = withQuery(path`/community-posts/${postId}/comments`, { cursor: cursor || null })
  return withLists(recordFrom(await api.get<Page<PostComment>>(target)), 'items')
}

interface CommentWrite {
  text: string
  replyToId: string | null
}

export const addComment = createOnce(
  async (postId: string, body: CommentWrite, _authorId?: string): Promise<PostComment> =>
    recordFrom(await api.post<{ comment: PostComment }>(path`/community-posts/${postId}/comments`, body), 'comment'),
  async (postId, { text, replyToId }, authorId) =>
    (await listComments(postId)).items.findLast(
      arrived =>
        isNewerThan(10 * MINUTE_MS, arrived) &&
        arrived.author.id === authorId &&
        arrived.text === text &&
        !arrived.replyTo === !replyToId,
    ),
)

export const deleteComment = (id: string): Promise<void> => deleteRecord(path`/community-comments/${id}`)

/** null for a link without a preview, and when it can't be had. */
export const peekLinkPreview = (url: string): Promise<LinkPreview | null> =>
  api.get<{ linkPreview?: LinkPreview | null } | undefined>(path`/links/preview?url=${url}`).then(
    answer => answer?.linkPreview ?? null,
    () => null,
  )
