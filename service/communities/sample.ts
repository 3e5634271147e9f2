/** The communities of the sample world. */
import type { HelperRole } from '@/lib/records'

import { idFor } from '../core/ids'
import { personId, type PersonKey } from '../people/sample'
import type { World } from '../world'
import type { CommunityMembership, StoredCommunity } from './records'

/**
 * Fills the sample world with seven communities. addCommunities hands addCommunity a key, the
 * settings and the people by key, and addCommunity turns these into a stored record with its
 * `members` map. The record is written straight into the world, past the join route, so no editor
 * is notified and no approval is asked. Posts refer to a community through communityId, which must
 * give the same id for the same key.
 */
type Settings = Partial<StoredCommunity> & Pick<StoredCommunity, 'name' | 'description'>

/**
 * Name a person in one list only. The lists become one Map in which a later entry replaces an
 * earlier one, so an owner repeated in `members` would lose the 'owner' role while ownerId still
 * named them.
 */
interface Ties {
  owner: PersonKey
  admins?: PersonKey[]
  organizers?: PersonKey[]
  members: PersonKey[]
  asked?: PersonKey[]
}

export type CommunityKey = 'nastolki' | 'knigi' | 'beg' | 'dvory' | 'delo' | 'yazyki' | 'kino'

export const communityId = (key: CommunityKey): string => idFor(`community ${key}`)

function addCommunity(world: World, key: CommunityKey, settings: Settings, ties: Ties): void {
  const { owner, admins = [], organizers = [], members, asked = [] } = ties
  // Fixes a role and status first and then serves as the callback of map: tie(null, 'pending')
  // makes of 'polina' her id with { role: null, status: 'pending' }. Each person gets an object of
  // their own, which matters because the routes change memberships in place.
  const tie =
    (role: 'owner' | HelperRole | null, status: CommunityMembership['status'] = 'joined') =>
    (person: PersonKey): [string, CommunityMembership] => [personId(person), { role, status }]
  const id = communityId(key)
  world.communities.set(id, {
    id,
    ownerId: personId(owner),
    city: 'Москва',
    coverUrl: null,
    interestTags: [],
    requiresApproval: false,
    members: new Map([
      tie('owner')(owner),
      ...admins.map(tie('admin')),
      ...organizers.map(tie('organizer')),
      ...members.map(tie(null)),
      ...asked.map(tie(null, 'pending')),
    ]),
    ...settings,
  })
}

export function addCommunities(world: World): void {
  // One owner, one admin, one organizer and seven others make ten members, the largest sample
  // community. Approval is off here, yet two requests wait, because they are written directly.
  addCommunity(
    world,
    'nastolki',
    {
      name: 'Настольный четверг',
      description: 'Играем каждую неделю. Правила объясним, проигравшим — пирог.',
      coverUrl: '/uploads/scene-games.png',
      interestTags: ['настолки', 'кофе'],
    },
    {
      owner: 'masha',
      admins: ['ilya'],
      organizers: ['katya'],
      members: ['artem', 'fedya', 'oleg', 'zhenya', 'pasha', 'dasha', 'nikita'],
      asked: ['polina', 'sergey'],
    },
  )
  addCommunity(
    world,
    'knigi',
    {
      name: 'Книги вслух',
      description: 'Одна книга в месяц и один вечер о ней. Можно прийти, не дочитав.',
      coverUrl: '/uploads/scene-books.png',
      interestTags: ['книги'],
      requiresApproval: true,
    },
    { owner: 'vera', admins: ['masha'], members: ['sonya', 'polina', 'grisha', 'oleg', 'lena'], asked: ['dasha'] },
  )
  addCommunity(
    world,
    'beg',
    {
      name: 'Бег без героизма',
      description: 'Разговорный темп, шесть километров и кофе на финише.',
      coverUrl: '/uploads/scene-track.png',
      interestTags: ['бег', 'спорт'],
    },
    { owner: 'timur', organizers: ['misha'], members: ['masha', 'sergey', 'lev', 'pasha', 'ruslan', 'fedya', 'anya'] },
  )
  // Has nine members, as 'beg' does. The search sort keeps equals in the order of adding, so 'beg'
  // comes first.
  addCommunity(
    world,
    'dvory',
    {
      name: 'Дворы и переулки',
      description: 'Гуляем там, где не водят экскурсии. С плёнкой, с телефоном или просто так.',
      coverUrl: '/uploads/scene-bridge.png',
      interestTags: ['прогулки', 'фото'],
    },
    { owner: 'anya', organizers: ['masha'], members: ['nastya', 'kostya', 'olya', 'polina', 'vera', 'ira', 'aigul'] },
  )
  // With her request here, 'masha' has one tie of each kind: owner in 'nastolki', admin in
  // 'knigi', plain member in 'beg', organizer in 'dvory' and pending in 'delo'.
  addCommunity(
    world,
    'delo',
    {
      name: 'Завтраки с делом',
      description: 'Полтора часа утром для тех, кто начинает своё: один вопрос, много мнений.',
      coverUrl: '/uploads/scene-cups.png',
      interestTags: ['дела', 'нетворкинг'],
      requiresApproval: true,
    },
    { owner: 'alina', admins: ['dima'], members: ['grisha', 'vadim', 'yulia', 'kostya'], asked: ['masha'] },
  )
  // The smallest, with five members, so the search puts it after 'kino', which has six.
  addCommunity(
    world,
    'yazyki',
    {
      name: 'Скажи это по-испански',
      description: 'Говорим с ошибками и без стеснения. Уровень любой.',
      coverUrl: '/uploads/scene-coffee.png',
      interestTags: ['языки', 'кофе'],
    },
    { owner: 'sonya', organizers: ['dasha'], members: ['lena', 'lev', 'zhenya'] },
  )
  addCommunity(
    world,
    'kino',
    {
      name: 'Последний ряд',
      description: 'Старое кино на большом экране, а потом спорим до закрытия.',
      coverUrl: '/uploads/scene-cinema.png',
      interestTags: ['кино', 'музыка'],
    },
    { owner: 'nikita', admins: ['lev'], members: ['zhenya', 'artem', 'sonya', 'katya'] },
  )
}
