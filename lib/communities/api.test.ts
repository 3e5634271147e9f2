/*
 * Checks the calls about communities against faked requests, by the method and address they send
 * and by what they make of the answers. Much of it guards one distinction: an empty answer means
 * that there is nothing, while a failed one has to reach the caller as an error.
 */
import { fakeRequests } from '@/test/fakeRequests'

import {
  isInside,
  listCommunityActivities,
  listCommunityHelpers,
  listCommunityMembers,
  listMyCommunities,
  searchCommunities,
  setCommunityHelpers,
} from './api'
import { API_BASE_URL } from '../client/config'
import type { Community } from '../records'

let requests: ReturnType<typeof fakeRequests>
beforeEach(() => (requests = fakeRequests()))

/**
 * Without the base URL, the expected lines hold just the method, path and query.
 */
const asked = () => requests.sent.map(({ method, url }) => `${method} ${url.replace(API_BASE_URL, '')}`)

test('asks only for what is given', async () => {
  await searchCommunities({})
  // An empty tag counts as not given and leaves no "tag=" in the address.
  await searchCommunities({ q: 'два слова', tag: '', cursor: 'x' })
  await listCommunityActivities('7', { scope: 'past', cursor: null })
  await listCommunityMembers('7')
  await listCommunityMembers('7', { pending: true })
  expect(asked()).toEqual([
    'GET /communities',
    'GET /communities?q=%D0%B4%D0%B2%D0%B0%20%D1%81%D0%BB%D0%BE%D0%B2%D0%B0&cursor=x',
    'GET /communities/7/activities?scope=past',
    'GET /communities/7/members',
    'GET /communities/7/members?pending=1',
  ])
})

test.each<[string, () => Promise<unknown>]>([
  ['my communities', listMyCommunities],
  ['members', () => listCommunityMembers('7')],
  ['found communities', () => searchCommunities({ q: 'бег' })],
  ['meetings', () => listCommunityActivities('7')],
  ['helpers', () => listCommunityHelpers('7')],
])('%s that cannot be read are not taken for none', async (_name, read) => {
  // Taken for an empty list, a failure would tell a member that they belong to no community.
  requests.next({ status: 500 })
  await expect(read()).rejects.toMatchObject({ status: 500 })
})

test('an answer without helpers says that there are none', async () => {
  requests.next({ status: 200, text: '{}' })
  expect(await listCommunityHelpers('7')).toEqual([])
})

test('a failed read of the helpers withdraws no right and is reported', async () => {
  requests.next({ status: 500 })
  const user = { id: 'anna', name: 'Анна', initials: 'А', colorHex: '#101010' }
  await expect(setCommunityHelpers('7', [{ user, role: 'admin' }])).rejects.toMatchObject({ status: 500 })
  // The wanted helper is named even though the list couldn't be read. No DELETE follows, because
  // nobody knows who holds a right that is no longer wanted, and the failed read is still thrown.
  expect(asked()).toEqual(['GET /communities/7/helpers', 'POST /communities/7/helpers'])
  expect(requests.sent[1]!.body).toBe('{"userId":"anna","role":"admin"}')
})

// A role is enough without a membership status, and a confirmed membership is enough without a
// role. A request still waiting is neither.
test.each<[Pick<Community, 'myRole' | 'myMembershipStatus'>, boolean]>([
  [{ myRole: 'owner' }, true],
  [{ myRole: 'none', myMembershipStatus: 'confirmed' }, true],
  [{ myRole: 'none', myMembershipStatus: 'pending' }, false],
])('%j is inside: %s', (membership, inside) => {
  expect(isInside(membership)).toBe(inside)
})
