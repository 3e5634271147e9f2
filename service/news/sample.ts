/** A few days of the three newsletters, their editors, and the one person who may read them. */
import { DAY_MS } from '@/lib/durations'

import { moscowDay } from '../core/clock'
import { idFor } from '../core/ids'
import { addAccount } from '../people/add'
import { personId } from '../people/sample'
import type { World } from '../world'
import type { StoredPost } from './records'
import { readerOf } from './rules'

/**
 * Kept apart from addNews so that other code can name the same account.
 */
export const EDITORS_ID = idFor('news editors')

/**
 * The omitted fields are those that addNews works out: the id from the key, the day from daysAgo,
 * the photos from scenes and begunAt from prepared.
 */
interface Sample extends Omit<StoredPost, 'id' | 'day' | 'photos' | 'begunAt'> {
  daysAgo: number
  scenes?: string[]
  /** Its material and its sound are there already. */
  prepared?: boolean
}

const POSTS = {
  vinyl: {
    source: 'hifi',
    title: 'Винил снова обогнал компакт-диски',
    text: 'Пластинки покупают даже те, у кого нет проигрывателя. Разбираемся, с чего начать и на чём не стоит экономить.',
    daysAgo: 0,
    scenes: ['frames', 'cinema', 'books'],
    soundSeconds: 100,
    prepared: true,
  },
  partners: {
    source: 'biz',
    title: 'Как кофейня нашла партнёров среди соседей',
    text: 'Пекарня, книжный и прокат велосипедов делят гостей и расходы. За полгода выручка выросла у всех четверых.',
    daysAgo: 0,
    scenes: ['coffee'],
    soundSeconds: 75,
  },
  smallTalk: {
    source: 'net',
    title: 'Пять вопросов вместо «чем занимаетесь?»',
    text: 'С них разговор начинается легче, а запоминается дольше.',
    daysAgo: 1,
    soundSeconds: 45,
    prepared: true,
  },
  rates: {
    source: 'biz',
    title: 'Аренда малых помещений: цифры квартала',
    text: '',
    daysAgo: 1,
    soundSeconds: 30,
    unvoiceable: 'В материале одни таблицы — озвучить нечего',
  },
  speakers: {
    source: 'hifi',
    title: 'Куда поставить колонки в маленькой комнате',
    text: 'Полметра от стены и ковёр на полу дают больше, чем новый усилитель.',
    daysAgo: 2,
    scenes: ['table', 'cups'],
    soundSeconds: 120,
    prepared: true,
  },
  walks: {
    source: 'net',
    title: 'Деловые встречи уходят на прогулку',
    text: 'На ходу проще говорить о сложном: никто не смотрит в ноутбук.',
    daysAgo: 3,
    scenes: ['park'],
    soundSeconds: 60,
    repeats: 'Переговоры на свежем воздухе',
  },
} satisfies Record<string, Sample>

/**
 * The key goes in and the id comes out, so addNews can store a post and later point at it by key
 * alone, as it does for 'speakers'.
 */
export const newsId = (key: string): string => idFor(`news ${key}`)

/**
 * The sample people must be in the world already, since one of them gets the access here.
 */
export function addNews(world: World): void {
  const now = world.clock.now()
  // Without a complete profile nobody finds them among people.
  addAccount(world, { id: EDITORS_ID, email: 'editors@example.com', firstName: 'Редактор', lastName: 'новостей' })
  const masha = world.accounts.get(personId('masha'))!
  // This has to precede the readerOf call below, which throws for an account without access.
  masha.newsAccess = true

  // The three names taken out here don't reach the stored post. Typing the entries as Sample lets
  // posts without scenes or prepared pass: 'partners' gets one photo, /uploads/scene-coffee.png,
  // and 'smallTalk' an empty list. A prepared post has both jobs begun at 0, so by a present-day
  // clock they ended long ago, while the others wait for the first request.
  for (const [key, { daysAgo, scenes = [], prepared, ...post }] of Object.entries<Sample>(POSTS)) {
    world.newsPosts.set(newsId(key), {
      ...post,
      id: newsId(key),
      day: moscowDay(now - daysAgo * DAY_MS),
      photos: scenes.map(scene => `/uploads/scene-${scene}.png`),
      begunAt: prepared ? { full: 0, audio: 0 } : {},
    })
  }

  // Heard to the end: a post left half-way would open the player at every first start.
  const { title, soundSeconds: duration } = POSTS.speakers
  // Position and duration are both 120 here, the soundSeconds of the post, and it was heard
  // exactly a day before the start.
  const listen = { title, source: 'Hi-Fi', position: duration, duration, done: true, heardAt: now - DAY_MS }
  readerOf(world, masha).listens.set(newsId('speakers'), listen)
}
