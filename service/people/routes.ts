/** Other people: finding them, the circle, blocks and reports. */
import { Type } from '@sinclair/typebox'

import { type ActivityType, type CircleLists, REPORT_REASONS, type Suggestion } from '@/lib/records'

import { leave } from '../activities/joining'
import { isHidden, openActivities } from '../activities/rules'
import { forbidden, found, invalid, notFound, Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byPath, OneOf, Text } from '../core/validation'
import { notify } from '../notifications/live'
import { canOpenProfile, metBy, otherUser, trustIn } from './profiles'
import type { Account, CircleLink } from './records'
import { basicsOf, canFind, circleOf, fullName, hasWord, isBlocked, linkBetween, personFor } from './rules'

/**
 * The cut comes after filtering and there is no ranking: the first matches in the order of
 * `world.accounts` win.
 */
const SEARCH_SIZE = 30
const byUserId = byPath('userId')

/** The interests that make a kind of meeting. */
const MEETING_KINDS: Partial<Record<string, { type: ActivityType; title: string }>> = {
  кофе: { type: 'coffee', title: 'Позовите на кофе' },
  настолки: { type: 'coffee', title: 'Соберите стол для настолок' },
  книги: { type: 'coffee', title: 'Поговорите о книге, которую дочитали' },
  бег: { type: 'sport', title: 'Пробегитесь в компании' },
  спорт: { type: 'sport', title: 'Устройте тренировку на двоих' },
  прогулки: { type: 'sport', title: 'Покажите любимый маршрут' },
  еда: { type: 'dinner', title: 'Сходите туда, где ещё не были' },
  дела: { type: 'meeting', title: 'Обсудите дела за завтраком' },
  нетворкинг: { type: 'meeting', title: 'Познакомьте между собой коллег' },
  путешествия: { type: 'trip', title: 'Выберитесь на день из города' },
}

export const peopleRoutes: Routes = (app, world) => {
  /** Somebody the viewer may know of. */
  const knownPerson = (id: string): Account => {
    const account = found(world.accounts.get(id), 'Такого человека здесь нет')
    // A deleted account stays in the map, because links and meetings may still point at its id, so
    // it has to be turned away separately from an unknown one.
    if (account.deleted) throw notFound('Этот человек удалил профиль')
    return account
  }

  app.get('/users/search', { schema: { querystring: Type.Object({ q: Text(100) }) } }, async ({ query, viewer }) => {
    const beginning = query.q.trim().replace(/^@/, '')
    if (beginning.length < 2) return { users: [] }
    // Only a whole address finds its owner: letter by letter anybody's could be guessed.
    const matches = (account: Account) =>
      account.email === beginning.toLowerCase() ||
      hasWord(fullName(account), beginning) ||
      hasWord(account.nickname ?? '', beginning)
    // Unfinished profiles stay out of the search, and `canFind` drops deleted people and blocks on
    // either side.
    const users = [...world.accounts.values()].filter(
      account =>
        account.id !== viewer.id &&
        account.profileComplete &&
        canFind(world, viewer.id, account.id) &&
        matches(account),
    )
    // The cut goes before `personFor`, which looks through the circle links anew for each person
    // shown.
    return { users: users.slice(0, SEARCH_SIZE).map(({ id }) => personFor(world, viewer.id, id)) }
  })

  app.get('/users/:id', { schema: byId }, async ({ params, viewer }) => {
    const account = knownPerson(params.id)
    // This runs after `knownPerson`, so a closed profile is told apart from a missing or deleted
    // one. The trust figures are worked out only once the viewer is let in.
    if (!canOpenProfile(world, account, viewer.id)) throw forbidden('Этот профиль открыт только для знакомых')
    return { user: otherUser(world, account), trust: trustIn(world, account, viewer.id) }
  })

  // ── The circle ──

  app.get('/circle', async ({ viewer }): Promise<CircleLists> => {
    // `personFor` throws on an id without an account, so accounts that links or meetings mention
    // must stay in the map. A deleted person in the circle is still listed, under the common name
    // for deleted users, while `met` leaves them out through `canFind`.
    const show = (id: string) => personFor(world, viewer.id, id)
    // Both waiting lists pair the person with the id of the link, since accepting and declining go
    // by the link and not by the user.
    const waiting = world.circleLinks.filter(({ status }) => status === 'pending')
    return {
      linked: [...circleOf(world, viewer.id)].map(show),
      met: metBy(world, viewer.id)
        .filter(id => canFind(world, viewer.id, id))
        .map(show),
      incoming: waiting.filter(({ toId }) => toId === viewer.id).map(({ id, fromId }) => ({ id, user: show(fromId) })),
      outgoing: waiting.filter(({ fromId }) => fromId === viewer.id).map(({ id, toId }) => ({ id, user: show(toId) })),
    }
  })

  // Shared by the accept route and by a request that meets one coming the other way. It changes
  // the stored link in place, so it must be given the object from `world.circleLinks`, not a copy.
  // The news goes to whoever asked, with the one who agreed as the actor.
  const accept = (link: CircleLink): void => {
    link.status = 'accepted'
    notify(world, link.fromId, {
      type: 'circle_accepted',
      title: `${basicsOf(world, link.toId).name} теперь в вашем круге`,
      body: 'Можно звать на встречи',
      actorId: link.toId,
      data: { userId: link.toId },
    })
  }

  app.post(
    '/circle/requests',
    { schema: { body: Type.Object({ userId: Type.String() }) } },
    async ({ body, viewer }) => {
      const other = knownPerson(body.userId)
      // Somebody on either side of a block gets the same words as for an unknown id, so the answer
      // doesn't give the block away.
      if (other.id === viewer.id || isBlocked(world, other.id, viewer.id)) throw notFound('Такого человека здесь нет')
      const link = linkBetween(world, viewer.id, other.id)
      // Two people asking each other make one accepted link instead of two waiting ones. `accept`
      // sets the status on this same object, so the next line answers 'accepted'.
      if (link?.status === 'pending' && link.fromId === other.id) accept(link)
      // Asking again changes nothing and notifies nobody. The sender of a declined request gets
      // 'declined' back and can't ask anew. What goes on from here is a pair with no link, or one
      // where the viewer had declined the other.
      if (link && (link.status === 'accepted' || link.fromId === viewer.id)) return { link: { status: link.status } }

      // Whoever declined somebody can change their mind.
      world.circleLinks = world.circleLinks.filter(old => old !== link)
      // The old declined link has to be gone by now: `linkBetween` returns the first match for a
      // pair, in either direction, and would go on finding it instead of this request.
      const request: CircleLink = { id: world.chance.id(), fromId: viewer.id, toId: other.id, status: 'pending' }
      world.circleLinks.push(request)
      notify(world, other.id, {
        type: 'circle_request',
        title: `${basicsOf(world, viewer.id).name} зовёт вас в свой круг`,
        body: 'Вы увидите встречи друг друга первыми',
        actorId: viewer.id,
        data: { userId: viewer.id, linkId: request.id },
      })
      return { link: { status: request.status } }
    },
  )

  // The viewer must be the one asked. A sender trying to answer their own request hears the same
  // as for an unknown id.
  const waitingRequest = (id: string, viewer: Account): CircleLink => {
    const link = found(
      world.circleLinks.find(candidate => candidate.id === id && candidate.toId === viewer.id),
      'Этого приглашения больше нет',
    )
    // An answer is final here, which also keeps a repeated accept from notifying the sender twice.
    if (link.status !== 'pending') throw new Refusal(400, 'ALREADY_ANSWERED', 'Вы уже ответили на это приглашение')
    return link
  }

  app.post('/circle/requests/:id/accept', { schema: byId }, async ({ params, viewer }) => {
    accept(waitingRequest(params.id, viewer))
  })

  app.post('/circle/requests/:id/decline', { schema: byId }, async ({ params, viewer }) => {
    // Unlike accepting, this sends no notification. The link is kept, since it is what stops the
    // sender from asking again.
    waitingRequest(params.id, viewer).status = 'declined'
  })

  // ── Safety ──

  app.get('/me/blocks', async ({ viewer }) => ({ users: [...viewer.blocked].map(id => basicsOf(world, id)) }))

  app.post('/me/blocks/:userId', { schema: byUserId }, async ({ params, viewer }) => {
    // The account is looked up directly, not through `knownPerson`, so a person who has deleted
    // their profile can still be blocked.
    const { id } = found(world.accounts.get(params.userId), 'Такого человека здесь нет')
    if (id === viewer.id) throw invalid('Себя заблокировать нельзя')
    // The block is stored before the meetings are gone through, so the checks below already see
    // it.
    viewer.blocked.add(id)
    const link = linkBetween(world, viewer.id, id)
    // The link goes whatever its status, declined included. Lifting the block later doesn't bring
    // it back: the two start again from 'none'.
    world.circleLinks = world.circleLinks.filter(other => other !== link)
    // A helper who knows nothing of the block could still let them in.
    for (const activity of openActivities(world)) {
      // Both people are checked in each open meeting, as either of them may be the one who has to
      // leave.
      for (const userId of [viewer.id, id]) if (isHidden(world, activity, userId)) leave(world, activity, userId)
    }
  })

  app.delete('/me/blocks/:userId', { schema: byUserId }, async ({ params, viewer }) => {
    // This lifts the viewer's own block only; one set by the other person stays. An id that isn't
    // blocked changes nothing.
    viewer.blocked.delete(params.userId)
  })

  app.post(
    '/reports',
    {
      schema: {
        body: Type.Object({
          targetUserId: Type.Optional(Type.String()),
          activityId: Type.Optional(Type.String()),
          messageId: Type.Optional(Type.String()),
          reviewId: Type.Optional(Type.String()),
          reason: OneOf(...REPORT_REASONS),
          comment: Type.Optional(Text(2000)),
        }),
      },
    },
    async ({ body, viewer }) => {
      const { targetUserId, activityId, messageId, reviewId } = body
      // The schema leaves all four targets optional, so the need for at least one is checked here.
      // An empty string counts as none.
      if (![targetUserId, activityId, messageId, reviewId].some(Boolean)) throw invalid('На что вы жалуетесь?')
      // `fromId` comes after the spread, so a field of that name in the body can't replace the
      // real sender.
      world.reports.push({ ...body, fromId: viewer.id })
    },
  )

  // ── Ideas ──

  app.get('/suggestions', async ({ viewer }) => {
    // The first two of the circle are taken, in the order of the links.
    const friends = [...circleOf(world, viewer.id)].slice(0, 2).map((friendId): Suggestion => {
      const { name } = basicsOf(world, friendId)
      return {
        id: `friend-${friendId}`,
        title: `${name}: увидеться за чашкой кофе`,
        reason: 'Из вашего круга',
        type: 'coffee',
        friendId,
        friendName: name,
      }
    })
    const interests = viewer.interestTags.flatMap((tag): Suggestion[] => {
      // Tags are plain strings, and one like 'constructor' would otherwise find something
      // inherited from Object. A tag without a kind, such as 'кино', gives no idea at all; 'кофе'
      // gives one of type 'coffee' with the id 'interest-кофе'.
      const kind = Object.hasOwn(MEETING_KINDS, tag) && MEETING_KINDS[tag]
      return kind ? [{ id: `interest-${tag}`, reason: `Вам близко: ${tag}`, ...kind }] : []
    })
    return { items: [...friends, ...interests] }
  })
}
