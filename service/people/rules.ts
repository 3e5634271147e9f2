/** People as other records show them, and what lies between two of them. */
import type { CircleState, Person, PersonBasics } from '@/lib/records'
import { folded } from '@/lib/text/folded'

import type { World } from '../world'
import type { Account } from './records'

const DELETED_NAME = 'Удалённый пользователь'

export const fullName = ({ firstName, lastName }: Account): string => [firstName, lastName].filter(Boolean).join(' ')

export function personBasics(account: Account): PersonBasics {
  const { id, firstName, lastName, colorHex, avatarUrl } = account
  if (account.deleted) return { id, name: DELETED_NAME, initials: 'У', colorHex, avatarUrl: null }
  const initials = [firstName, lastName].map(name => Array.from(name ?? '')[0]).join('')
  return { id, name: fullName(account), initials: initials.toUpperCase() || '?', colorHex, avatarUrl }
}

/** The person behind an id that our own records hold. */
export function accountOf(world: World, id: string): Account {
  const account = world.accounts.get(id)
  if (!account) throw new Error(`No account ${id}`)
  return account
}

export const basicsOf = (world: World, id: string): PersonBasics => personBasics(accountOf(world, id))

const plainWords = (text: string): string => folded(` ${text}`).replace(/[^\p{L}\p{N}_.]+/gu, ' ')

/** Whether a text is found by the beginning of any of its words, whatever the letter case. */
export const hasWord = (text: string, beginning: string): boolean =>
  plainWords(text).includes(plainWords(beginning).trimEnd())

// ───────────── The circle and blocks ─────────────

export const linkBetween = ({ circleLinks }: World, a: string, b: string) =>
  circleLinks.find(({ fromId, toId }) => (fromId === a && toId === b) || (fromId === b && toId === a))

/** The ids of everybody in a person's circle. */
export const circleOf = ({ circleLinks }: World, userId: string): Set<string> =>
  new Set(
    circleLinks
      .filter(({ status, fromId, toId }) => status === 'accepted' && [fromId, toId].includes(userId))
      .map(({ fromId, toId }) => (fromId === userId ? toId : fromId)),
  )

function circleState(world: World, viewerId: string, otherId: string): CircleState {
  const link = linkBetween(world, viewerId, otherId)
  if (!link) return 'none'
  if (link.status === 'accepted') return 'linked'
  // Whoever declined can still ask; whoever was declined sees that.
  if (link.status === 'declined') return link.fromId === viewerId ? 'declined' : 'none'
  return link.fromId === viewerId ? 'outgoing' : 'incoming'
}

export const isBlocked = (world: World, a: string, b: string): boolean =>
  accountOf(world, a).blocked.has(b) || accountOf(world, b).blocked.has(a)

/** Nobody finds a person who has left the service, or with whom there is a block on either side. */
export const canFind = (world: World, viewerId: string, id: string): boolean =>
  !accountOf(world, id).deleted && !isBlocked(world, id, viewerId)

export function personFor(world: World, viewerId: string, id: string): Person {
  const account = accountOf(world, id)
  const nickname = account.deleted ? null : account.nickname
  return { ...personBasics(account), nickname, circle: circleState(world, viewerId, id) }
}
