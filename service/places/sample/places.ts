/** Places of Moscow with their hours, and the streets between them. */
import { HOUR_MS, MINUTE_MS } from '@/lib/durations'
import type { DayMoment, OpeningPeriod, PlaceDetails } from '@/lib/records'

import { moscowClock, moscowWeekday } from '../../core/clock'
import { idFor } from '../../core/ids'
import type { World } from '../../world'

/**
 * The address leaves out «Москва», which addPlaces puts in front; places outside the city name
 * their own town or region.
 */
type PlaceRow = [name: string, category: string, address: string, lat: number, lng: number, rating: number]

/** The app searches for кофейня, кафе, ресторан, парк, спортзал, коворкинг, парковка, заправка and вокзал. */
const PLACES = {
  cherny: ['Кооператив «Чёрный»', 'кофейня', 'Лялин переулок, 5, стр. 1', 55.7601, 37.6497, 4.8],
  doubleby: ['Даблби', 'кофейня', 'Милютинский переулок, 3', 55.7625, 37.6325, 4.7],
  kofemania: ['Кофемания', 'кофейня, ресторан', 'Большая Никитская улица, 13', 55.7562, 37.6047, 4.6],
  varenichnaya: ['Вареничная № 1', 'кафе, ресторан', 'улица Арбат, 29', 55.7497, 37.5917, 4.7],
  depo: ['Депо', 'фуд-холл, кафе', 'Лесная улица, 20', 55.7797, 37.5931, 4.6],
  danilovsky: ['Даниловский рынок', 'рынок, кафе', 'Мытная улица, 74', 55.7118, 37.6222, 4.7],
  stolovaya: ['Столовая № 57', 'кафе, столовая', 'Красная площадь, 3, ГУМ', 55.7546, 37.6217, 4.5],
  gorky: ['Парк Горького', 'парк', 'улица Крымский Вал, 9', 55.7298, 37.6011, 4.8],
  neskuchny: ['Нескучный сад', 'парк', 'Ленинский проспект, 30', 55.7178, 37.5917, 4.8],
  zaryadye: ['Парк «Зарядье»', 'парк', 'улица Варварка, 6, стр. 1', 55.7512, 37.6287, 4.8],
  sokolniki: ['Сокольники', 'парк', 'улица Сокольнический Вал, 1, стр. 1', 55.7925, 37.6776, 4.7],
  patriki: ['Патриаршие пруды', 'парк', 'Малая Бронная улица', 55.7641, 37.5925, 4.8],
  chistye: ['Чистые пруды', 'парк', 'Чистопрудный бульвар', 55.7617, 37.6449, 4.8],
  vorobyovy: [
    'Смотровая площадка на Воробьёвых горах',
    'смотровая площадка, парк',
    'улица Косыгина',
    55.7094,
    37.5422,
    4.9,
  ],
  bitsa: ['Битцевский лес', 'лесопарк', 'Новоясеневский тупик, 1', 55.6011, 37.5547, 4.8],
  luzhniki: ['Лужники', 'спорткомплекс, спортзал', 'Лужнецкая набережная, 24', 55.7157, 37.5536, 4.8],
  chaika: ['Чайка', 'бассейн, спортзал', 'Турчанинов переулок, 3, стр. 1', 55.7363, 37.5986, 4.6],
  nekrasovka: [
    'Библиотека имени Некрасова',
    'библиотека, коворкинг',
    'Бауманская улица, 58/25, стр. 14',
    55.7716,
    37.6793,
    4.8,
  ],
  inostranka: [
    'Библиотека иностранной литературы',
    'библиотека, коворкинг',
    'Николоямская улица, 1',
    55.7487,
    37.6469,
    4.8,
  ],
  globus: ['Библио-Глобус', 'книжный магазин', 'Мясницкая улица, 6/3, стр. 1', 55.7609, 37.6287, 4.8],
  tretyakovka: ['Третьяковская галерея', 'музей', 'Лаврушинский переулок, 10', 55.7415, 37.6208, 4.9],
  ges2: ['ГЭС-2', 'дом культуры', 'Болотная набережная, 15', 55.7424, 37.6121, 4.7],
  oktyabr: ['Октябрь', 'кинотеатр', 'улица Новый Арбат, 24', 55.7527, 37.5872, 4.5],
  kazansky: ['Казанский вокзал', 'вокзал', 'Комсомольская площадь, 2', 55.7736, 37.6563, 4.5],
  belorussky: ['Белорусский вокзал', 'вокзал', 'площадь Тверская Застава, 7', 55.7765, 37.5808, 4.4],
  parking: ['Парковка у Парка Горького', 'парковка', 'улица Крымский Вал, 9', 55.7314, 37.6036, 4.1],
  lukoil: ['Лукойл', 'заправка', 'улица Земляной Вал, 45', 55.7537, 37.6563, 4.3],
  pleshcheyevo: ['Плещеево озеро', 'озеро, парк', 'Переславль-Залесский, Ярославская область', 56.7646, 38.7981, 4.9],
  kazan: ['Казанский Кремль', 'крепость', 'Казань, Кремлёвская улица, 2', 55.7985, 49.1064, 4.9],
  glina: ['Мастерская «Глина»', 'гончарная мастерская, кафе', 'улица Покровка, 31', 55.7607, 37.653, 4.9],
  chai: ['Поздний чай', 'антикафе, кафе', 'Кривоколенный переулок, 10, стр. 5', 55.7621, 37.6353, 4.6],
} satisfies Record<string, PlaceRow>

/**
 * Tables typed by these keys, such as hours, tags and lists, fail to compile on a misspelt one.
 * The key is also what the id is made from, so renaming it gives the place a new id.
 */
export type PlaceKey = keyof typeof PLACES

/**
 * The default days of `open`, and the full week from which hoursToday takes one day away.
 */
const EVERY_DAY = [0, 1, 2, 3, 4, 5, 6]

/**
 * Days wrap round the week: a Saturday that closes after midnight asks for day 7, which becomes 0,
 * Sunday.
 */
const moment = (day: number, clock: string): DayMoment => {
  // '09:30' gives 9 and 30. A clock without minutes, like '12', gets 0 for them.
  const [hour = 0, minute = 0] = clock.split(':').map(Number)
  return { day: day % 7, hour, minute }
}

/** Open on the given days, Sunday being 0. Who closes at midnight or later does so on the next day. */
const open = (from: string, to: string, days = EVERY_DAY): OpeningPeriod[] =>
  days.map(day => ({ open: moment(day, from), close: moment(to > from ? day : day + 1, to) }))

/**
 * A single period that opens and has no close. Calling `open` with '00:00' twice would instead
 * give seven periods, each closing at the next midnight.
 */
const ALWAYS: OpeningPeriod[] = [{ open: moment(0, '00:00') }]

/** Lakes and woods have none. */
const HOURS: Partial<Record<PlaceKey, OpeningPeriod[]>> = {
  cherny: open('09:00', '22:00'),
  doubleby: [...open('08:30', '22:00', [1, 2, 3, 4, 5]), ...open('10:00', '22:00', [0, 6])],
  kofemania: open('08:00', '00:00'),
  varenichnaya: open('10:00', '00:00'),
  depo: open('10:00', '23:00'),
  danilovsky: open('08:00', '21:00'),
  stolovaya: open('10:00', '22:00'),
  gorky: ALWAYS,
  neskuchny: ALWAYS,
  zaryadye: ALWAYS,
  sokolniki: ALWAYS,
  patriki: ALWAYS,
  vorobyovy: ALWAYS,
  luzhniki: open('07:00', '23:00'),
  chaika: open('07:00', '23:00'),
  nekrasovka: open('10:00', '22:00'),
  inostranka: open('11:00', '21:00'),
  globus: open('10:00', '22:00'),
  tretyakovka: [...open('10:00', '18:00', [0, 2, 3]), ...open('10:00', '21:00', [4, 5, 6])],
  ges2: open('11:00', '22:00', [0, 2, 3, 4, 5, 6]),
  oktyabr: open('10:00', '02:00'),
  kazansky: ALWAYS,
  belorussky: ALWAYS,
  parking: ALWAYS,
  lukoil: ALWAYS,
  kazan: ALWAYS,
}

/** By the first word of the category. */
const PICTURES: Record<string, string> = {
  кофейня: 'coffee',
  кафе: 'table',
  рынок: 'table',
  'фуд-холл': 'table',
  антикафе: 'games',
  парк: 'park',
  лесопарк: 'park',
  озеро: 'pond',
  смотровая: 'bridge',
  крепость: 'bridge',
  спорткомплекс: 'track',
  бассейн: 'track',
  библиотека: 'books',
  книжный: 'books',
  музей: 'frames',
  дом: 'frames',
  гончарная: 'frames',
  кинотеатр: 'cinema',
  вокзал: 'train',
}

/** Points along streets, for addresses of places that nobody has listed. */
export const STREETS = [
  { name: 'улица Покровка', lat: 55.7596, lng: 37.6503 },
  { name: 'Мясницкая улица', lat: 55.7634, lng: 37.6345 },
  { name: 'улица Сретенка', lat: 55.7693, lng: 37.6321 },
  { name: 'Тверская улица', lat: 55.7647, lng: 37.6052 },
  { name: 'Большая Дмитровка', lat: 55.7634, lng: 37.6128 },
  { name: 'Большая Никитская улица', lat: 55.7571, lng: 37.5994 },
  { name: 'улица Новый Арбат', lat: 55.7524, lng: 37.5926 },
  { name: 'улица Арбат', lat: 55.7493, lng: 37.5907 },
  { name: 'Пречистенка', lat: 55.742, lng: 37.5945 },
  { name: 'улица Остоженка', lat: 55.7396, lng: 37.5972 },
  { name: 'Большая Ордынка', lat: 55.7393, lng: 37.624 },
  { name: 'Пятницкая улица', lat: 55.7405, lng: 37.6283 },
  { name: 'улица Большая Полянка', lat: 55.7365, lng: 37.6188 },
  { name: 'Таганская улица', lat: 55.7394, lng: 37.6656 },
  { name: 'Николоямская улица', lat: 55.748, lng: 37.656 },
  { name: 'Бауманская улица', lat: 55.7725, lng: 37.679 },
  { name: 'проспект Мира', lat: 55.7816, lng: 37.6332 },
  { name: 'Лесная улица', lat: 55.7789, lng: 37.591 },
  { name: 'Красная Пресня', lat: 55.7606, lng: 37.571 },
  { name: 'Кутузовский проспект', lat: 55.7441, lng: 37.553 },
  { name: 'Комсомольский проспект', lat: 55.729, lng: 37.585 },
  { name: 'Ленинский проспект', lat: 55.7133, lng: 37.587 },
  { name: 'Ленинградский проспект', lat: 55.7906, lng: 37.5594 },
  { name: 'улица Мытная', lat: 55.7223, lng: 37.6163 },
]

/** Longer than the ids of anything else but meetings, and without their hyphens. */
const CONTACTS: Partial<Record<PlaceKey, Pick<PlaceDetails, 'phone' | 'website'>>> = {
  cherny: { phone: '+7 495 000-00-01', website: 'https://cherny.example' },
  doubleby: { website: 'https://doubleby.example' },
  chai: { phone: '+7 495 000-00-02' },
  glina: { phone: '+7 495 000-00-03', website: 'https://www.instagram.com/glina.example/' },
}

/**
 * World records, list items and reviews of the sample all take their ids from here, so they meet
 * under one key. The id is used whole, while an entry's is cut to 8 characters.
 */
export const placeId = (key: PlaceKey): string => idFor(`place ${key}`).replaceAll('-', '')

/**
 * Reads the table and not the world, so it works before addPlaces has run. The name goes out as
 * `place`, the field in which a meeting keeps it.
 */
export const placePoint = (key: PlaceKey) => {
  // The gaps skip the category and the address. This depends on the order of PlaceRow, so moving a
  // column there means changing it here.
  const [place, , , lat, lng] = PLACES[key]
  return { place, placeId: placeId(key), lat, lng }
}

/** Whenever the world begins, one place is about to close and one is closed for the day. */
function hoursToday(now: number): typeof HOURS {
  // The first half hour at least 20 minutes away. At 14:05 the sum is 14:25, which rounds up to
  // 14:30; at 14:15 it is 14:35, which gives 15:00. So closing time is from 20 to just under 50
  // minutes ahead. Moscow is a whole number of hours from UTC, so these are half hours on its
  // clocks too.
  const soon = Math.ceil((now + 20 * MINUTE_MS) / (HOUR_MS / 2)) * (HOUR_MS / 2)
  // The weekday in Moscow, not on the server; near midnight the two may differ. It must count from
  // Sunday as 0, like EVERY_DAY.
  const today = moscowWeekday(now)
  // Neither place has a row in HOURS; both get theirs here. If `soon` is '18:30', `chai` is open
  // from 12:00 to 18:30. If it is '00:30' or '08:30', which does not sort after '12:00', `open`
  // moves the close to the next day. `glina` gets six days, with none that opens today.
  return {
    ...HOURS,
    chai: open('12:00', moscowClock(soon)),
    glina: open(
      '11:00',
      '21:00',
      EVERY_DAY.filter(day => day !== today),
    ),
  }
}

/**
 * Has to run before the sample's notes and lists, which look places up in the world.
 */
export function addPlaces(world: World): void {
  // Worked out once, from the clock at this moment. The hours don't move as the world's time goes
  // on, so the place about to close does close.
  const hours = hoursToday(world.clock.now())
  // The rows go in as they stand in the table, and that order settles ties in search.
  // Object.entries gives plain string keys, hence the casts below.
  for (const [key, row] of Object.entries<PlaceRow>(PLACES)) {
    const [name, category, street, lat, lng, rating] = row
    const id = placeId(key as PlaceKey)
    // Splits at a space or a comma but not at a hyphen: 'кофейня, ресторан' gives 'кофейня', and
    // 'фуд-холл, кафе' gives 'фуд-холл'. A first word without a picture, such as 'заправка',
    // leaves `photo` null and `photos` empty.
    const picture = PICTURES[category.split(/[ ,]/)[0]!]
    const photo = picture ? `/uploads/scene-${picture}.png` : null
    // Looks at the address and not the name, and so far fits `pleshcheyevo` and `kazan`. A new
    // place outside Moscow must match here too, or its address would begin with «Москва» and lists
    // would show that as its city.
    const isElsewhere = /область|Казань/.test(street)
    // Places without hours, `pleshcheyevo` and `bitsa`, get undefined periods. The offset is 180
    // minutes for all of them, three hours ahead of UTC. Contacts are spread last, and a place
    // that has none adds nothing.
    world.places.set(id, {
      ...{ id, name, category, lat, lng, rating, photo },
      address: isElsewhere ? street : `Москва, ${street}`,
      shortAddress: street,
      photos: photo ? [photo] : [],
      periods: hours[key as PlaceKey],
      utcOffsetMinutes: 180,
      ...CONTACTS[key as PlaceKey],
    })
  }
}
