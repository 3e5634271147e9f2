/** What the sample world's communities have published and discussed, and as much more as a test asks for. */
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/lib/durations'

import { isoOf } from '../core/clock'
import { idFor } from '../core/ids'
import { personId, type PersonKey } from '../people/sample'
import type { World } from '../world'
import { communityOf, postOf } from './access'
import { addPost } from './posts'
import type { StoredPost } from './records'
import { communityId, type CommunityKey } from './sample'

/**
 * Writes the sample posts and comments into the world, and adds numbered ones in bulk on request.
 * addPosts walks POSTS, turns the keys of communities and people into ids and `ago` into a time,
 * hands the posts to addPost and sets the comments itself. Ids are derived from a post's key and a
 * comment's place, so an answer can point to its comment without a lookup. addManyPosts and
 * addManyComments take the author from a stored community or post, which must be there beforehand.
 */
interface SamplePost extends Partial<Pick<StoredPost, 'pinned' | 'photoUrls'>> {
  in: CommunityKey
  by: PersonKey
  /**
   * Milliseconds before the world's present moment at the time of adding.
   */
  ago: number
  text: string
  /** The third is the place of the comment that it answers. */
  comments?: [PersonKey, string, number?][]
}

const scenes = (...names: string[]): string[] => names.map(name => `/uploads/scene-${name}.png`)

/**
 * `satisfies` checks the entries and still keeps their literal keys, from which PostKey is made.
 * In 'nastolki' the pinned `pravila` is shown first despite its 40 days, then `park` from five
 * hours ago, then `turnir`.
 */
const POSTS = {
  pravila: {
    in: 'nastolki',
    by: 'masha',
    ago: 40 * DAY_MS,
    pinned: true,
    text: 'Зачем мы здесь: играть раз в неделю и никого не оставлять без места за столом. Новичкам объясняем правила, опоздавших сажаем в следующую партию.',
    comments: [['oleg', 'И не подсказываем, пока не попросят']],
  },
  turnir: {
    in: 'nastolki',
    by: 'ilya',
    ago: 3 * DAY_MS,
    text: 'Сыграли четыре партии, победила дружба и немного Катя. Спасибо всем, кто остался собирать фишки.',
    photoUrls: scenes('games', 'table', 'cups', 'coffee', 'books'),
    comments: [
      ['katya', 'Не немного, а с отрывом в двенадцать очков'],
      ['artem', 'Требую реванша', 0],
      ['fedya', 'Кто-то забыл серый шарф, он у меня'],
      ['masha', 'Мой! Заберу в четверг', 2],
    ],
  },
  park: {
    in: 'nastolki',
    by: 'katya',
    ago: 5 * HOUR_MS,
    text: 'А давайте один раз сыграем в парке? Там есть павильон со столами: https://park-gorkogo.com/afisha',
  },
  kniga: {
    in: 'knigi',
    by: 'vera',
    ago: 6 * DAY_MS,
    text: 'В этом месяце читаем «Дар». В библиотеке есть пять экземпляров: https://nekrasovka.ru',
    comments: [['sonya', 'Один уже у меня']],
  },
  marshrut: {
    in: 'dvory',
    by: 'anya',
    ago: 1.5 * DAY_MS,
    text: 'Маршрут на субботу готов: от моста через три двора к пруду. Обувь удобная, плёнка своя.',
    photoUrls: scenes('bridge', 'park', 'pond'),
    comments: [
      ['kostya', 'Сколько выйдет по времени?'],
      ['anya', 'Часа два, если не застрянем у каждой двери', 0],
    ],
  },
  krug: {
    in: 'beg',
    by: 'timur',
    ago: 2 * DAY_MS,
    text: 'Дорожку расчистили, бежим обычный круг. Темп такой, чтобы можно было разговаривать.',
    photoUrls: scenes('track'),
  },
  seans: {
    in: 'kino',
    by: 'nikita',
    ago: 4 * DAY_MS,
    text: 'Выбираем фильм на следующий месяц. Условие одно: он старше любого из нас.',
    photoUrls: scenes('cinema', 'frames'),
    comments: [
      ['lev', '«Июльский дождь»'],
      ['zhenya', 'Поддерживаю', 0],
      ['katya', 'А я за «Римские каникулы»'],
    ],
  },
} satisfies Record<string, SamplePost>

type PostKey = keyof typeof POSTS

export const postId = (key: PostKey): string => idFor(`post ${key}`)

export function addPosts(world: World): void {
  // The cast brings back the literal keys that Object.entries widens to string, and lets
  // `comments` be read from samples that have none.
  for (const [key, sample] of Object.entries(POSTS) as [PostKey, SamplePost][]) {
    // What remains in `fields` is the text and, where given, the pin and photos; addPost supplies
    // the rest.
    const { in: community, by, ago, comments = [], ...fields } = sample
    const publishedAt = world.clock.now() - ago
    const commentId = (place: number) => idFor(`comment ${key} ${place}`)
    addPost(world, {
      ...fields,
      id: postId(key),
      communityId: communityId(community),
      authorId: personId(by),
      createdAt: isoOf(publishedAt),
    })
    // Places count from 0, and comments follow the post at steps of 25 minutes: place 0 comes 25
    // minutes after it, place 3 comes 100 minutes after.
    for (const [place, [author, text, answers]] of comments.entries()) {
      // An answer is told by comparing with undefined, since 0 is a real place: the second comment
      // under `turnir` answers place 0.
      world.comments.set(commentId(place), {
        id: commentId(place),
        postId: postId(key),
        authorId: personId(author),
        text,
        createdAt: isoOf(publishedAt + (place + 1) * 25 * MINUTE_MS),
        replyToId: answers === undefined ? null : commentId(answers),
      })
    }
  }
}

/** "Запись 1" and so on by the community's owner; the last one is the newest. */
export function addManyPosts(world: World, id: string, count: number): void {
  const { ownerId } = communityOf(world, id)
  for (let number = 1; number <= count; number += 1) {
    // Every seventh post has two photos: of 20 posts, numbers 7 and 14.
    const photoUrls = number % 7 === 0 ? scenes('park', 'pond') : []
    // If the clock stands still, the posts share one createdAt. postsIn reverses the order of
    // adding before its sort, so three such posts still show as 3, 2, 1.
    addPost(world, { communityId: id, authorId: ownerId, text: `Запись ${number}`, photoUrls })
  }
}

/** "Отзыв 1" and so on by the post's author. */
export function addManyComments(world: World, id: string, count: number): void {
  const common = { postId: id, authorId: postOf(world, id).authorId, createdAt: world.clock.iso(), replyToId: null }
  for (let number = 1; number <= count; number += 1) {
    // The id is drawn anew for each comment, or they would overwrite one another in the map. The
    // time is shared, so their order rests on the order of adding.
    const comment = { ...common, id: world.chance.id(), text: `Отзыв ${number}` }
    world.comments.set(comment.id, comment)
  }
}
