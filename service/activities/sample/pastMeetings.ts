/** What is over in the sample world: it gives people their history, their debts and something to look back on. */
import { DAY_MS, HOUR_MS } from '@/lib/durations'

import { communityId } from '../../communities/sample'
import { moscowTime, moscowWeekday } from '../../core/clock'
import { idFor } from '../../core/ids'
import type { PersonKey } from '../../people/sample'
import { placePoint } from '../../places/sample/places'
import type { World } from '../../world'
import { RUN } from './comingMeetings'
import { addMeeting, lasting } from './meetings'

/** Who ran with Timur, the latest run first. */
const RUNNERS: PersonKey[][] = [
  ['misha', 'sergey', 'masha'],
  ['misha', 'sergey'],
  ['misha', 'pasha', 'ruslan'],
  ['misha', 'lev', 'fedya'],
  ['sergey', 'masha', 'anya'],
  ['misha', 'sergey', 'pasha'],
  ['misha'],
  ['misha', 'ruslan', 'sergey'],
  ['sergey', 'lev'],
  ['misha', 'sergey'],
]

/**
 * Every meeting here must be over by now. Then `addMeeting` checks in those who go and has
 * `lookBack` write debriefs and reviews for all but the absent and silent ones. The scores go by a
 * person's position among the writers, so reordering `going` changes who gave which.
 */
export function addPastMeetings(world: World): void {
  const now = world.clock.now()
  const on = (days: number, clock: string) => moscowTime(now, days, clock)
  // The latest half-hour mark that is at least an hour old: at 14:50 it is 13:30. The lunch below
  // ends then, so it has been over for between 60 and 90 minutes.
  const hourAgo = Math.floor((now - HOUR_MS) / (HOUR_MS / 2)) * (HOUR_MS / 2)

  // Of the guests just lena has looked back. For the silent ones the debrief is open but younger
  // than a day, so it can be suggested and does not block yet.
  addMeeting(
    world,
    'obed',
    'masha',
    {
      type: 'dinner',
      title: 'Долгий обед без повода',
      description: 'Каждый берёт что-то новое и даёт попробовать остальным.',
      interestTags: ['еда'],
      capacity: 6,
      photos: [photo('table'), photo('cups')],
      ...placePoint('depo'),
      ...lasting(hourAgo - 2 * HOUR_MS, 2),
    },
    { going: ['yulia', 'lena', 'dima', 'grisha'], sure: ['yulia'], silent: ['masha', 'yulia', 'dima', 'grisha'] },
  )
  // Here pasha stands in both lists: `going` checks him in, and `absent`, applied later, takes
  // that back. He therefore writes no debrief.
  addMeeting(
    world,
    'vchera',
    'ilya',
    {
      type: 'coffee',
      title: 'Вечер «Кодовых имён»',
      interestTags: ['настолки'],
      capacity: 8,
      communityId: communityId('nastolki'),
      photos: [photo('games')],
      ...placePoint('chai'),
      ...lasting(on(-1, '19:00'), 3),
    },
    {
      going: ['masha', 'katya', 'artem', 'oleg', 'fedya', 'polina', 'pasha'],
      absent: ['pasha'],
      silent: ['artem', 'fedya'],
    },
  )
  // It ended more than two and less than four days ago, past the day of patience and within the
  // seven fresh days. That is why lev's open debrief blocks; moving the date out of this span
  // would stop it.
  addMeeting(
    world,
    'seans',
    'zhenya',
    {
      type: 'coffee',
      title: 'Утренний сеанс и кофе',
      interestTags: ['кино', 'кофе'],
      communityId: communityId('kino'),
      ...placePoint('oktyabr'),
      ...lasting(on(-3, '11:00'), 3),
    },
    { going: ['lev', 'nikita', 'sonya'], silent: ['lev'] },
  )
  addMeeting(
    world,
    'galereya',
    'masha',
    {
      type: 'coffee',
      title: 'Одна картина на весь вечер',
      description: 'Час у Врубеля, потом час о Врубеле.',
      interestTags: ['прогулки'],
      capacity: 7,
      photos: [photo('frames'), photo('bridge'), photo('cups')],
      ...placePoint('tretyakovka'),
      ...lasting(on(-9, '18:00'), 2.5),
    },
    { going: ['vera', 'sonya', 'anya', 'lev', 'polina'], absent: ['polina'] },
  )
  addMeeting(
    world,
    'hleb',
    'katya',
    {
      type: 'dinner',
      title: 'Печём хлеб на закваске',
      interestTags: ['еда'],
      capacity: 8,
      photos: [photo('table')],
      ...placePoint('glina'),
      ...lasting(on(-17, '12:00'), 4),
    },
    { going: ['masha', 'lena', 'yulia', 'olya', 'zhenya'] },
  )
  addMeeting(
    world,
    'partiya',
    'masha',
    {
      type: 'coffee',
      title: 'Большая партия в «Билет на поезд»',
      interestTags: ['настолки'],
      communityId: communityId('nastolki'),
      photos: [photo('games'), photo('train')],
      ...placePoint('chai'),
      ...lasting(on(-24, '18:30'), 4),
    },
    { going: ['ilya', 'katya', 'artem', 'oleg', 'nikita', 'timur'] },
  )
  addMeeting(
    world,
    'dvory',
    'anya',
    {
      type: 'sport',
      title: 'Двенадцать дворов Покровки',
      interestTags: ['прогулки', 'фото'],
      communityId: communityId('dvory'),
      photos: [photo('bridge'), photo('park'), photo('pond')],
      ...placePoint('chistye'),
      ...lasting(on(-31, '14:00'), 3),
    },
    { going: ['masha', 'nastya', 'olya', 'vera', 'kostya', 'ira'] },
  )
  addMeeting(
    world,
    'pirog',
    'masha',
    {
      type: 'coffee',
      title: 'Чай, пирог и знакомство',
      interestTags: ['кофе'],
      ...placePoint('cherny'),
      ...lasting(on(-45, '19:00'), 2),
    },
    { going: ['katya', 'anya', 'sonya', 'nikita', 'polina', 'ruslan'], absent: ['ruslan'] },
  )

  // Goes back 1 to 7 days and never 0: a weekday of 3 gives 7 % 7 = 0, which `|| 7` turns into a
  // full week, while 4 gives 1 and 2 gives 6. A run of this same morning might not be over yet.
  const lastWednesday = on(-((moscowWeekday(now) + 4) % 7 || 7), '07:30')
  for (const [weeksAgo, going] of RUNNERS.entries()) {
    // The index is part of the key, so each run has its own id, from `beg 0` for the latest back
    // to `beg 9`. Nobody is silent, so no run leaves an open debrief.
    addMeeting(
      world,
      `beg ${weeksAgo}`,
      'timur',
      { ...RUN, ...lasting(lastWednesday - weeksAgo * 7 * DAY_MS, 1.5) },
      { going },
    )
  }
}

/**
 * The id comes from the scene alone, so meetings that show the same scene share a photo id.
 */
const photo = (scene: string) => ({ id: idFor(`photo ${scene}`), url: `/uploads/scene-${scene}.png` })
