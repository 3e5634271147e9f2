/*
 * Drives the communities through their HTTP calls, each made in the name of a person of the sample
 * world, and checks answers, refusals and pushes. The tests change that world step by step, so the
 * order of calls inside a test is part of what it proves: a refusal is often followed by the same
 * call from someone else, or after a change that should lift or keep it. Ids come from the
 * sample's own helpers, so expectations depend on its people, memberships and posts.
 */
import type { Activity, Community, CommunityMember, CommunityPost, Page, PostComment, PostsPage } from '@/lib/records'

import { meetingId } from '../activities/sample/meetings'
import type { Call } from '../controls'
import { personId } from '../people/sample'
import { useService } from '../testing'
import { communityId } from './sample'
import { postId } from './samplePosts'

/**
 * Every test needs the sample world in its first state: one row of the table below deletes GAMES,
 * and the next rows use it again.
 */
const service = useService()

/** Masha owns it, Ilya is its admin, Katya its organizer, Artem a member; Polina has asked, and Vera is a stranger. */
const GAMES = `/communities/${communityId('nastolki')}` as const
/** Vera's, joined by request. */
const BOOKS = `/communities/${communityId('knigi')}` as const
/**
 * A post in GAMES, written by ilya; the test of comment pushes depends on its author.
 */
const POST = `/community-posts/${postId('turnir')}` as const

/**
 * A complete set, since PATCH and POST both send it whole. The nulls matter to the search test,
 * and requiresApproval to the test of a community that opens.
 */
const SETTINGS = {
  name: 'Игры',
  description: null,
  city: null,
  coverUrl: null,
  interestTags: [],
  requiresApproval: true,
}
const postOf = (text: string, hidePreview = false) => ({ text, photoUrls: [], hidePreview })

/**
 * Reads the standing as the person sees it, so it also shows what the service tells them, not just
 * what is stored.
 */
const standingOf = async (who: string, at: typeof GAMES) => {
  const { community } = await service.act<{ community: Community }>(who, `GET ${at}`)
  return [community.myRole, community.myMembershipStatus]
}
/**
 * One entry for each push, so a person told twice appears twice. Comparing with a plain list
 * therefore checks the number and the order too.
 */
const pushedTo = (type: string) => service.pushes().flatMap(({ userId, data }) => (data.type === type ? userId : []))

// The columns are the call, its body, who is refused and who is allowed. The pairs sit on either
// side of the limit: the organizer katya may publish but not manage members, which takes the admin
// ilya, and ilya can't appoint helpers or delete the community, which takes the owner masha.
test.each<[Call, object | undefined, string, string]>([
  [`PATCH ${GAMES}`, SETTINGS, 'katya', 'ilya'],
  [`DELETE ${GAMES}`, undefined, 'ilya', 'masha'],
  [`POST ${GAMES}/members`, { userIds: [personId('vera')] }, 'katya', 'ilya'],
  [`DELETE ${GAMES}/members/${personId('artem')}`, undefined, 'katya', 'ilya'],
  [`POST ${GAMES}/members/${personId('polina')}/approve`, {}, 'katya', 'ilya'],
  [`POST ${GAMES}/helpers`, { userId: personId('artem'), role: 'admin' }, 'ilya', 'masha'],
  [`DELETE ${GAMES}/helpers/${personId('katya')}`, undefined, 'ilya', 'masha'],
  [`POST ${GAMES}/posts`, postOf('Привет'), 'artem', 'katya'],
  [`PATCH ${POST}`, postOf('Привет'), 'artem', 'katya'],
  [`POST ${POST}/pin`, { pinned: true }, 'artem', 'katya'],
  [`DELETE ${POST}`, undefined, 'artem', 'katya'],
  [`POST ${POST}/comments`, { text: 'Да', replyToId: null }, 'polina', 'artem'],
])('%s takes a right', async (call, body, refused, allowed) => {
  // The refused person goes first. If their call had taken effect after all, as with a deletion,
  // the allowed one would have nothing left to act on.
  await expect(service.act(refused, call, body)).rejects.toMatchObject({ status: 403 })
  await service.act(allowed, call, body)
})

// The rows cover letter case, a word typed with е, and a word that stands in no text.
test.each([
  ['ПИРОГ', ['Настольный четверг']],
  ['с пленкой', ['Дворы и переулки']],
  ['null', []],
])('a search for %s looks only at what is written', async (q, names) => {
  // Creates a community whose description and city are null. A search that turned these into text
  // would find it under the word null.
  await service.act('vera', 'POST /communities', SETTINGS)
  const { items } = await service.act<Page<Community>>('masha', `GET /communities?q=${encodeURIComponent(q)}`)
  expect(items.map(({ name }) => name)).toEqual(names)
})

test('a request reaches the editors alone, and a refusal holds until the person is added', async () => {
  const asking = async (who: string) =>
    (await service.act<{ members: CommunityMember[] }>(who, `GET ${BOOKS}/members?pending=1`)).members.filter(
      ({ status }) => status === 'pending',
    )
  expect(await service.act('artem', `POST ${BOOKS}/join`)).toEqual({ status: 'pending' })
  // Vera owns BOOKS and masha edits it too. Nobody else hears of the request, which the exact list
  // proves.
  expect(pushedTo('community_request')).toEqual([personId('vera'), personId('masha')])
  // Artem's request and one that the sample already holds. Sonya asks for the same list below and
  // gets no pending entries.
  expect(await asking('masha')).toHaveLength(2)
  expect(await asking('sonya')).toEqual([])

  await service.act('vera', `POST ${BOOKS}/members/${personId('artem')}/reject`)
  // Leaving must not wipe out the refusal, or leaving and joining again would be a way round it.
  await service.act('artem', `POST ${BOOKS}/leave`)
  await expect(service.act('artem', `POST ${BOOKS}/join`)).rejects.toMatchObject({ code: 'REQUEST_REJECTED' })

  const userIds = [personId('artem'), personId('sonya')]
  // Artem is the one added, in spite of the refusal, and sonya is counted as already in. One call
  // handles both without failing on her.
  expect(await service.act('vera', `POST ${BOOKS}/members`, { userIds })).toEqual({ added: 1, already: 1 })
  expect(await standingOf('artem', BOOKS)).toEqual(['member', 'joined'])
})

test('the owner stays, a removed person stays out, and a right ends with the membership', async () => {
  // Checked from both sides: the owner can't leave, and an admin can't remove them.
  await expect(service.act('masha', `POST ${GAMES}/leave`)).rejects.toMatchObject({ code: 'OWNER_STAYS' })
  await expect(service.act('ilya', `DELETE ${GAMES}/members/${personId('masha')}`)).rejects.toMatchObject({
    status: 403,
  })

  await service.act('ilya', `DELETE ${GAMES}/members/${personId('artem')}`)
  await expect(service.act('artem', `POST ${GAMES}/join`)).rejects.toMatchObject({ code: 'REMOVED' })

  // Ilya was an admin. After leaving and joining again he is a plain member, so the role isn't
  // kept for his return.
  await service.act('ilya', `POST ${GAMES}/leave`)
  await service.act('ilya', `POST ${GAMES}/join`)
  // Taking the role from katya leaves her membership, unlike the removal of artem above.
  await service.act('masha', `DELETE ${GAMES}/helpers/${personId('katya')}`)
  expect(await standingOf('ilya', GAMES)).toEqual(['member', 'joined'])
  expect(await standingOf('katya', GAMES)).toEqual(['member', 'joined'])
})

test('a deleted account leaves no request behind', async () => {
  // Taken while the account still exists. The code can be read only after the request that sends
  // it, so the order of the three steps is fixed.
  const { email } = service.person('polina')
  await service.act('polina', 'POST /me/deletion/request')
  await service.act('polina', 'DELETE /me', { code: service.codeFor(email) })
  // Looks for the absence of polina alone, so other pending requests in the sample don't disturb
  // it.
  expect(await service.act('masha', `GET ${GAMES}/members?pending=1`)).toMatchObject({
    members: expect.not.arrayContaining([expect.objectContaining({ id: personId('polina') })]),
  })
})

test('a new post stands below the pinned one, with its preview unless that is hidden, and the members hear of it', async () => {
  await service.act('katya', `POST ${GAMES}/posts`, postOf('Без карточки https://ges-2.org', true))
  // Counted before the second post, which would add its own pushes to the list.
  expect(pushedTo('community_post')).toHaveLength(9)
  // The link stands in brackets with a full stop after it. The expected address ends in /a, so
  // neither mark may be taken as part of it.
  await service.act('katya', `POST ${GAMES}/posts`, postOf('Пойдём (https://ges-2.org/a).'))

  const { items, canWrite } = await service.act<PostsPage>('vera', `GET ${GAMES}/posts`)
  expect(canWrite).toBe(false)
  expect(items[0]).toMatchObject({ pinned: true })
  // Newest first below the pinned post: the second post has its preview, and the first, sent with
  // hidePreview, has none.
  expect(items.slice(1, 3).map(({ linkPreview }) => linkPreview?.url)).toEqual(['https://ges-2.org/a', undefined])
})

test('comments come with the newest page first, and to outsiders only as a count', async () => {
  // Enough to fill the first page, so the comments of the sample itself move to the older one.
  service.addComments(postId('turnir'), 20)
  const newest = await service.act<Page<PostComment>>('artem', `GET ${POST}/comments`)
  const older = await service.act<Page<PostComment>>('artem', `GET ${POST}/comments?cursor=${newest.nextCursor}`)
  // Pages go from new to old, but inside a page the oldest comes first: the newest page runs from
  // 1 to 20.
  expect([newest.items[0]?.text, newest.items.at(-1)?.text]).toEqual(['Отзыв 1', 'Отзыв 20'])
  expect(older.items[1]).toMatchObject({ text: 'Требую реванша', replyTo: { author: { id: personId('katya') } } })

  // An outsider gets neither comments nor a cursor, while the post still tells them the number: 20
  // added and 4 from the sample make 24.
  expect(await service.act('vera', `GET ${POST}/comments`)).toEqual({ items: [] })
  const opened = await service.act<{ post: CommunityPost }>('vera', `GET ${POST}`)
  expect(opened).toMatchObject({ post: { commentCount: 24 }, canComment: false })

  const ofArtem = `DELETE /community-comments/${older.items[1]?.id}` as const
  // Another person is refused first, and then the author deletes the same comment.
  await expect(service.act('fedya', ofArtem)).rejects.toMatchObject({ status: 403 })
  await service.act('artem', ofArtem)
})

test('comments reach the author of a post for as long as they are a member', async () => {
  const comment = () => service.act('artem', `POST ${POST}/comments`, { text: 'Да', replyToId: null })
  await comment()
  await service.act('ilya', `POST ${GAMES}/leave`)
  await comment()
  // Two comments but one push: the second came after ilya had left. He remains the author, yet is
  // no longer told.
  expect(pushedTo('community_comment')).toEqual([personId('ilya')])
})

test('a community that opens to all takes in whoever has asked', async () => {
  // The first change keeps requiresApproval on, which shows that saving the settings alone doesn't
  // let polina in. The second one differs just in that field.
  await service.act('masha', `PATCH ${GAMES}`, SETTINGS)
  expect(await standingOf('polina', GAMES)).toEqual(['none', 'pending'])
  await service.act('masha', `PATCH ${GAMES}`, { ...SETTINGS, requiresApproval: false })
  expect(await standingOf('polina', GAMES)).toEqual(['member', 'joined'])
})

test('a deleted community takes its posts along and leaves its meetings', async () => {
  const { items } = await service.act<Page<Activity>>('masha', `GET ${GAMES}/activities?scope=upcoming`)
  // Makes sure that the meeting belongs to the community beforehand; otherwise the last check
  // would pass without proving anything.
  expect(items.map(({ id }) => id)).toEqual([meetingId('nastolki')])

  await service.act('masha', `DELETE ${GAMES}`)
  await expect(service.act('masha', `GET ${POST}`)).rejects.toMatchObject({ status: 404 })
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${meetingId('nastolki')}`)
  // The field has to be absent altogether: null would fail here.
  expect(activity).not.toHaveProperty('communityId')
})
