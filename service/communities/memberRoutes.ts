/** Who is in a community: joining and leaving, requests, members and helpers. */
import { Type } from '@sinclair/typebox'

import type { CommunityMember } from '@/lib/records'

import { forbidden, found, invalid, notFound, Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byIdAndUser, NewHelper } from '../core/validation'
import { notify } from '../notifications/live'
import { basicsOf, fullName } from '../people/rules'
import { communityAllowing, communityOf } from './access'
import type { StoredCommunity } from './records'
import { communityMembers, isCommunityMember, isCommunityOwner, isEditor, withStatus } from './rules'

/**
 * Moves people through a community's `members` map, where an entry holds a role and a status. A
 * route finds its community by plain lookup, or through communityAllowing with isEditor or
 * isCommunityOwner as the rule, and then reads or rewrites the entry. A joined member who leaves
 * or is removed keeps an entry under another status, since the join route decides by what it finds
 * there. DECISIONS pairs the last part of a decision's URL with the status that it gives.
 */
const DECISIONS = { approve: 'joined', reject: 'rejected' } as const

export const memberRoutes: Routes = (app, world) => {
  const knownId = (userId: string): string => {
    const account = world.accounts.get(userId)
    return found(account?.deleted ? null : account, 'Такого человека нет').id
  }

  const listed = ({ members }: StoredCommunity, userId: string): CommunityMember => ({
    ...basicsOf(world, userId),
    communityRole: members.get(userId)?.role ?? 'member',
    status: members.get(userId)?.status === 'pending' ? 'pending' : 'joined',
  })

  // ── Joining and leaving ──

  app.post('/communities/:id/join', { schema: byId }, async ({ params, viewer }) => {
    const community = communityOf(world, params.id)
    const before = community.members.get(viewer.id)?.status
    if (before === 'rejected') throw new Refusal(403, 'REQUEST_REJECTED', 'Вашу заявку отклонили')
    if (before === 'removed') throw new Refusal(403, 'REMOVED', 'Вернуться можно, только если вас добавят снова')
    // A repeated join changes nothing: 'joined' and 'pending' are answered as they stand, which
    // keeps a helper's role and spares the editors a second notice. Newcomers and those with
    // 'left' go on.
    if (before && before !== 'left') return { status: before }

    const status = community.requiresApproval ? 'pending' : 'joined'
    community.members.set(viewer.id, { role: null, status })
    if (status === 'joined') return { status }
    for (const editorId of communityMembers(community).filter(id => isEditor(community, id))) {
      notify(world, editorId, {
        type: 'community_request',
        title: `Заявка: «${community.name}»`,
        body: `${fullName(viewer)} хочет вступить`,
        actorId: viewer.id,
        data: { userId: viewer.id, deepLink: `vl-app://community/${community.id}/members` },
      })
    }
    return { status }
  })

  app.post('/communities/:id/leave', { schema: byId }, async ({ params, viewer }) => {
    const { ownerId, members } = communityOf(world, params.id)
    // Without this the owner's entry would turn to 'left', and communityRole would give them
    // 'none' although ownerId still names them.
    if (viewer.id === ownerId) throw new Refusal(409, 'OWNER_STAYS', 'Создатель не может выйти из своего сообщества')
    // A refusal and a removal are remembered: leaving is no way around them.
    const status = members.get(viewer.id)?.status
    if (status === 'joined') members.set(viewer.id, { role: null, status: 'left' })
    // A withdrawn request leaves no entry, so the person counts as one who never asked, and
    // hasLeft stays false.
    if (status === 'pending') members.delete(viewer.id)
  })

  // ── Members and requests ──

  app.get(
    '/communities/:id/members',
    { schema: { ...byId, querystring: Type.Object({ pending: Type.Optional(Type.String()) }) } },
    async ({ params, query, viewer }) => {
      const community = communityOf(world, params.id)
      // A viewer who is no editor gets the joined members without a refusal, whatever `pending`
      // says.
      const asking = query.pending === '1' && isEditor(community, viewer.id) ? withStatus(community, 'pending') : []
      return { members: [...communityMembers(community), ...asking].map(id => listed(community, id)) }
    },
  )

  app.post(
    '/communities/:id/members',
    { schema: { ...byId, body: Type.Object({ userIds: Type.Array(Type.String()) }) } },
    async ({ params, body, viewer }) => {
      const community = communityAllowing(world, params.id, viewer, isEditor)
      // Repeats are dropped for the sake of the counts, and the ids are resolved before the first
      // write, so a refusal here leaves the map untouched. With [a, a, b] and b already in, the
      // answer is added 1, already 1.
      const named = [...new Set(body.userIds)].map(knownId)
      const newcomers = named.filter(id => !isCommunityMember(community, id))
      // Overwrites a pending, rejected, left or removed entry: this is the way back that the join
      // route denies to the removed. Joined members are filtered out above, or they would lose
      // their role.
      for (const id of newcomers) community.members.set(id, { role: null, status: 'joined' })
      return { added: newcomers.length, already: named.length - newcomers.length }
    },
  )

  app.delete(
    '/communities/:id/members/:userId',
    { schema: byIdAndUser },
    async ({ params: { id, userId }, viewer }) => {
      const community = communityAllowing(world, id, viewer, isEditor)
      if (isCommunityOwner(community, userId)) throw forbidden('Создателя нельзя убрать из его сообщества')
      if (isCommunityMember(community, userId)) community.members.set(userId, { role: null, status: 'removed' })
    },
  )

  for (const [decision, status] of Object.entries(DECISIONS)) {
    app.post(`/communities/:id/members/:userId/${decision}`, { schema: byIdAndUser }, async ({ params, viewer }) => {
      const membership = communityAllowing(world, params.id, viewer, isEditor).members.get(params.userId)
      // Repeating a decision passes quietly, the opposite one does not: approving a joined member
      // does nothing, rejecting one is answered with not found.
      if (membership?.status === 'pending') membership.status = status
      else if (membership?.status !== status) throw notFound('Этой заявки больше нет')
    })
  }

  // ── Helpers ──

  app.get('/communities/:id/helpers', { schema: byId }, async ({ params }) => ({
    helpers: [...communityOf(world, params.id).members]
      .filter(([, { role }]) => role !== null && role !== 'owner')
      .map(([id, { role }]) => ({ ...basicsOf(world, id), communityRole: role })),
  }))

  app.post(
    '/communities/:id/helpers',
    { schema: { ...byId, body: NewHelper } },
    async ({ params, body: { userId, role }, viewer }) => {
      const { members } = communityAllowing(world, params.id, viewer, isCommunityOwner)
      // The viewer is the owner here, and the write below would replace their 'owner' role with a
      // helper's.
      if (userId === viewer.id) throw invalid('У создателя и так есть все права')
      // Appointing also admits: whatever the earlier status was, the person is now joined.
      members.set(knownId(userId), { role, status: 'joined' })
    },
  )

  app.delete('/communities/:id/helpers/:userId', { schema: byIdAndUser }, async ({ params, viewer }) => {
    const membership = communityAllowing(world, params.id, viewer, isCommunityOwner).members.get(params.userId)
    // The role goes and the status stays, so a former helper remains a member.
    if (membership && membership.role !== 'owner') membership.role = null
  })
}
