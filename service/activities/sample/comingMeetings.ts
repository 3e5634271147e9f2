/** What is ahead and under way in the sample world, for the main user in every role. */
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/lib/durations'
import type { TripLeg } from '@/lib/records'

import { communityId } from '../../communities/sample'
import { isoOf, moscowDay, moscowTime, moscowWeekday } from '../../core/clock'
import { idFor } from '../../core/ids'
import { personId } from '../../people/sample'
import { myPlaceId } from '../../places/sample/myPlaces'
import { placePoint } from '../../places/sample/places'
import type { World } from '../../world'
import type { NewActivity } from '../add'
import type { StoredActivity } from '../records'
import { addMeeting, lasting } from './meetings'

/** Timur's run: one a week for ever. */
const RUN_SERIES = idFor('series beg')

/**
 * Everything a meeting of this run shares, without the host and the start, which each use has to
 * supply: below, timur is passed as host and lasting() adds the times. Since RUN_SERIES sits in
 * here, meetings built from this template share one series id, and seriesIdOf groups them by it.
 */
export const RUN: Omit<NewActivity, 'hostId' | 'startsAt'> = {
  type: 'sport',
  title: 'Пробежка вдоль реки',
  description: 'Шесть километров в темпе, в котором можно болтать. На финише кофе и бананы.',
  interestTags: ['бег', 'спорт'],
  communityId: communityId('beg'),
  seriesId: RUN_SERIES,
  ...placePoint('gorky'),
}

/**
 * Fills the world with meetings timed relative to its clock, so they stay ahead or under way
 * whatever moment the sample is built at. Each addMeeting call takes a short key, the host, the
 * fields and the lists of people by their standing. The main user is masha: she hosts the first
 * block, then moves through the lists of the others and is absent from the last block.
 */
export function addComingMeetings(world: World): void {
  // Read once, so that all offsets below count from the same moment. With a second reading just
  // after midnight, some meetings would land a day later than the rest.
  const now = world.clock.now()
  // Gives a moment in milliseconds: a Moscow clock time, so many days from today. The fallback for
  // tonight, on(1, '11:00'), is at least eleven hours away from any moment of today, so find()
  // cannot come back empty and the ! holds. At 18:45, for example, 19:30 is within the hour and
  // tomorrow at 11:00 is taken.
  const on = (days: number, clock: string) => moscowTime(now, days, clock)
  /** The next such weekday, Sunday being 0; not today. */
  const next = (weekday: number, clock: string) => on((weekday - moscowWeekday(now) + 7) % 7 || 7, clock)
  /** Within a day, but not within the hour. */
  const tonight = [on(0, '19:30'), on(1, '11:00')].find(start => start > now + HOUR_MS)!

  // ── As host ──

  addMeeting(
    world,
    'kofe',
    'masha',
    {
      type: 'coffee',
      title: 'Кофе и кроссворды',
      description: 'Большой кроссворд на всех, хороший фильтр и никаких телефонов. Приходите и одни, и с другом.',
      purpose: 'Познакомиться и отдохнуть от экранов',
      rules: ['Телефоны в сумку', 'Подсказывать можно'],
      howToFind: 'Стол у окна, на нём жёлтый блокнот',
      interestTags: ['кофе', 'настолки'],
      capacity: 8,
      ...placePoint('cherny'),
      ...lasting(tonight, 2),
    },
    {
      going: ['anya', 'sonya', 'polina', 'dasha', 'oleg'],
      sure: ['anya', 'oleg'],
      topics: [
        ['masha', 'Слово, которого вам не хватает в русском'],
        ['oleg', 'Какой кроссворд был первым'],
      ],
    },
  )
  // A full house: oneself as host and five going make 6 of 6, so freeSeats leaves nothing and
  // there is a reason for the queue. Those who asked are a separate list and take no seat. The day
  // comes from next(4): on a Wednesday (4 - 3 + 7) % 7 is 1 day ahead, while on a Thursday the 0
  // turns into 7, so the meeting is never today.
  addMeeting(
    world,
    'nastolki',
    'masha',
    {
      type: 'coffee',
      title: '«Каркассон» и яблочный пирог',
      description: 'Три стола, два пирога. Новичков посажу рядом с терпеливыми.',
      rules: ['Правила объясним', 'Ходим по очереди, говорим все сразу'],
      interestTags: ['настолки', 'еда'],
      capacity: 6,
      requiresApproval: true,
      communityId: communityId('nastolki'),
      ...placePoint('chai'),
      ...lasting(next(4, '19:00'), 3),
    },
    {
      going: ['ilya', 'katya', 'artem', 'fedya', 'oleg'],
      sure: ['ilya'],
      queue: ['zhenya', 'nikita', 'dasha', 'pasha'],
      asked: ['polina', 'sergey'],
      organizers: ['katya'],
    },
  )
  // Invitations take no seat: the host and two guests leave 7 - 3 = 4, just enough for the four
  // invited. The point is written by hand because this is a home and not a listed place. As
  // userPlaceId is set, pointFor rounds it for a viewer without a role, to 55.76 and 37.65;
  // somebody invited has a role and gets it exactly.
  addMeeting(
    world,
    'pasta',
    'masha',
    {
      type: 'dinner',
      title: 'Паста у меня дома',
      description: 'Раскатываем тесто вместе, едим тоже вместе. Фартуки есть.',
      secret: 'Домофон 27, код подъезда 0412. Разуваемся у двери',
      visibility: 'inviteOnly',
      interestTags: ['еда'],
      capacity: 7,
      place: 'У Маши дома',
      userPlaceId: myPlaceId('home'),
      lat: 55.7581,
      lng: 37.6534,
      ...lasting(next(6, '18:00'), 4),
    },
    { going: ['katya', 'anya'], sure: ['katya'], invited: ['lena', 'ilya', 'vera', 'lev'] },
  )

  // ── Helping ──

  addMeeting(
    world,
    'knigi',
    'vera',
    {
      type: 'coffee',
      title: 'Книжный клуб: «Мастер и Маргарита»',
      description: 'Читаем вслух любимые страницы и спорим о Понтии Пилате. Можно прийти, не дочитав.',
      purpose: 'Перечитать вместе то, что все читали в школе',
      interestTags: ['книги'],
      capacity: 12,
      requiresApproval: true,
      communityId: communityId('knigi'),
      ...placePoint('nekrasovka'),
      ...lasting(on(2, '19:00'), 2),
    },
    { going: ['masha', 'sonya', 'grisha', 'oleg'], sure: ['sonya'], asked: ['dasha', 'kostya'], admins: ['masha'] },
  )
  // Here masha is among the organizers, at the book club among the admins, so she has both kinds
  // of helper's standing. She is in going as well: roleOf looks at the membership's role before it
  // settles for guest, so being inside does not hide the helper's role.
  addMeeting(
    world,
    'kino',
    'nikita',
    {
      type: 'coffee',
      title: 'Старое кино: «Я шагаю по Москве»',
      description: 'Смотрим на большом экране, потом идём по местам съёмок.',
      interestTags: ['кино', 'прогулки'],
      capacity: 30,
      communityId: communityId('kino'),
      ...placePoint('ges2'),
      ...lasting(next(0, '16:00'), 3),
    },
    { going: ['masha', 'zhenya', 'artem', 'sonya', 'lev', 'katya'], organizers: ['masha'] },
  )

  // ── As guest ──

  const started = Math.floor((now - 20 * MINUTE_MS) / (HOUR_MS / 2)) * (HOUR_MS / 2)
  // The start is 20 minutes ago, rounded down to a half hour, so it lies between 20 and 50 minutes
  // back: at 14:10 it is 13:50, rounded to 13:30. With a length of 2.5 hours at least 100 minutes
  // remain, which makes statusOf give ongoing whenever the sample is built. Shorten the walk below
  // 50 minutes and it could already be completed.
  const walk = addMeeting(
    world,
    'sad',
    'anya',
    {
      type: 'sport',
      title: 'Прогулка по Нескучному саду',
      description: 'От Андреевского моста до беседки и обратно. Останавливаемся ради каждой белки.',
      howToFind: 'Мы у главного входа, на Ане красная шапка',
      interestTags: ['прогулки', 'фото'],
      trackingEnabled: true,
      trackingHours: 6,
      travelMode: 'foot',
      communityId: communityId('dvory'),
      ...placePoint('neskuchny'),
      ...lasting(started, 2.5),
    },
    { going: ['masha', 'nastya', 'olya', 'kostya', 'lev'], sure: ['masha', 'nastya'] },
  )
  // Leaves one guest who is going but not checked in. Unless the organisers mark him, hasCome
  // falls back to checkedInAt and gives false for him. The ! relies on kostya being in the going
  // list above; take him out there and this line throws.
  walk.members.get(personId('kostya'))!.checkedInAt = null

  // The Saturday after the coming one: next() gives 1 to 7 days, so this is 8 to 14 days ahead. It
  // is kept in a constant because the meeting and its legs and stay must count from the same
  // start.
  const saturday = next(6, '08:00') + 7 * DAY_MS
  // Thirty-eight hours from Saturday 08:00 end on Sunday at 22:00, and tracking is set to 48
  // hours, longer than the trip itself. The stored record is kept to receive its travel plan.
  const trip = addMeeting(
    world,
    'kazan',
    'aigul',
    {
      type: 'trip',
      title: 'Выходные в Казани',
      description: 'Кремль, чак-чак у моей бабушки и закат на набережной. Билеты берём сами, ночуем рядом.',
      interestTags: ['путешествия', 'еда'],
      capacity: 8,
      trackingEnabled: true,
      trackingHours: 48,
      travelMode: 'foot',
      ...placePoint('kazan'),
      ...lasting(saturday, 38),
    },
    { going: ['masha', 'kostya', 'lena', 'ruslan'], sure: ['kostya'] },
  )
  // Legs and stays are not among the fields passed to addMeeting here; they are written onto the
  // stored record afterwards, so the trip has to exist first.
  planTrip(trip, saturday)
  // The place is still open, yet it has a name and a point, so that it can be shown somewhere on a
  // map. Both are written by hand, as no listed place is chosen.
  addMeeting(
    world,
    'uzhin',
    'lena',
    {
      type: 'dinner',
      title: 'Ужин, а место выберем вместе',
      description: 'Кто за грузинскую кухню, кто за рамен? Решим в чате.',
      interestTags: ['еда'],
      capacity: 6,
      placeTbd: true,
      place: 'Где-нибудь на Чистых прудах',
      lat: 55.7617,
      lng: 37.6449,
      ...lasting(on(2, '20:30'), 2),
    },
    { going: ['masha', 'yulia', 'katya'] },
  )
  // Cancelled though its time is still ahead: statusOf checks the cancellation before the clock,
  // so this never becomes upcoming or, later, completed. It therefore stays out of openActivities
  // and of everybody's history, while the three guests keep their memberships.
  addMeeting(
    world,
    'sobaki',
    'olya',
    {
      type: 'sport',
      title: 'Прогулка с собаками',
      description: 'Своя собака не обязательна, моих хватит на всех.',
      interestTags: ['прогулки'],
      cancelled: true,
      cancelReason: 'Обе собаки охрипли от лая. Соберёмся, как только выздоровеют',
      ...placePoint('sokolniki'),
      ...lasting(on(1, '12:00'), 2),
    },
    { going: ['masha', 'ira', 'nastya'] },
  )

  // ── Invited, asked, waiting, refused ──

  addMeeting(
    world,
    'imeniny',
    'katya',
    {
      type: 'dinner',
      title: 'День рождения Кати',
      description: 'Подарки не нужны, нужны вы и хорошее настроение.',
      visibility: 'inviteOnly',
      capacity: 15,
      interestTags: ['еда', 'музыка'],
      ...placePoint('depo'),
      ...lasting(next(5, '19:00') + 7 * DAY_MS, 4),
    },
    { going: ['ilya', 'olya', 'zhenya'], invited: ['masha', 'anya', 'nikita'] },
  )
  // Four of ten seats are taken, so masha waits here for the host's approval and not for a free
  // seat. A request gives no role: roleOf returns undefined for her, and isWaiting is what tells
  // her from a stranger.
  addMeeting(
    world,
    'zavtrak',
    'alina',
    {
      type: 'meeting',
      title: 'Завтрак для тех, кто начинает своё',
      description: 'Пять минут на рассказ, пятнадцать на вопросы. Визитки оставьте дома.',
      purpose: 'Найти того, кто уже решил вашу задачу',
      interestTags: ['дела', 'нетворкинг', 'кофе'],
      capacity: 10,
      requiresApproval: true,
      communityId: communityId('delo'),
      ...placePoint('danilovsky'),
      ...lasting(on(2, '09:00'), 1.5),
    },
    { going: ['dima', 'grisha', 'yulia'], asked: ['masha'] },
  )
  // The host and four guests fill all 5 seats. The queue is ordered by since, so if that follows
  // the order of this list, masha is at index 1 and activityFor shows her position 2.
  addMeeting(
    world,
    'ispanski',
    'sonya',
    {
      type: 'coffee',
      title: 'Испанский за чашкой какао',
      description: 'Говорим о выходных в прошедшем времени. Ошибаться можно и нужно.',
      interestTags: ['языки', 'кофе'],
      capacity: 5,
      communityId: communityId('yazyki'),
      ...placePoint('kofemania'),
      ...lasting(on(3, '18:30'), 1.5),
    },
    { going: ['dasha', 'lena', 'lev', 'zhenya'], queue: ['polina', 'masha', 'artem'] },
  )
  // Only three of six seats are taken, so the refusal has nothing to do with a lack of room.
  addMeeting(
    world,
    'pitchi',
    'grisha',
    {
      type: 'meeting',
      title: 'Разбор презентаций без жалости',
      description: 'Приносите слайды, уносите правки.',
      interestTags: ['дела'],
      capacity: 6,
      requiresApproval: true,
      ...placePoint('nekrasovka'),
      ...lasting(on(4, '19:00'), 2),
    },
    { going: ['alina', 'dima'], refused: ['masha'] },
  )

  // ── Of strangers ──

  addMeeting(
    world,
    'beg',
    'timur',
    { ...RUN, ...lasting(next(3, '07:30'), 1.5) },
    { going: ['misha', 'sergey'], sure: ['misha'] },
  )
  // This has to be the same id that RUN carries as seriesId, or the active series and the meeting
  // just added would not belong together.
  world.activeSeries.add(RUN_SERIES)
  addMeeting(
    world,
    'voleybol',
    'pasha',
    {
      type: 'sport',
      title: 'Волейбол для давно не игравших',
      description: 'Зал, мяч и добрая воля. Счёт ведём, но сразу забываем.',
      interestTags: ['спорт'],
      capacity: 12,
      ...placePoint('luzhniki'),
      ...lasting(on(1, '20:00'), 2),
    },
    { going: ['misha', 'fedya', 'ruslan', 'anya', 'sergey'] },
  )
  // The same Saturday as the pasta dinner, since both use next(6), but over at 16:00, two hours
  // before that one begins.
  addMeeting(
    world,
    'foto',
    'nastya',
    {
      type: 'coffee',
      title: 'Фотопрогулка по Замоскворечью',
      description: 'Ищем вывески, котов и свет между домами. В конце греемся и показываем кадры.',
      interestTags: ['фото', 'прогулки'],
      capacity: 8,
      communityId: communityId('dvory'),
      ...placePoint('tretyakovka'),
      ...lasting(next(6, '13:00'), 3),
    },
    { going: ['anya', 'polina', 'kostya'] },
  )
  addMeeting(
    world,
    'syrniki',
    'yulia',
    {
      type: 'dinner',
      title: 'Сырники против блинов',
      description: 'Слепая дегустация. Голосуем вилками.',
      interestTags: ['еда', 'кофе'],
      capacity: 6,
      ...placePoint('varenichnaya'),
      ...lasting(on(1, '12:30'), 1.5),
    },
    { going: ['katya', 'sergey'] },
  )
  // No capacity is given, so the limit is left to what addMeeting stores; freeSeats reads 0 as
  // room without end.
  addMeeting(
    world,
    'shahmaty',
    'oleg',
    {
      type: 'coffee',
      title: 'Шахматы и чай из термоса',
      description: 'Доски мои, сушки тоже. Научу рокировке за одну партию.',
      interestTags: ['настолки', 'прогулки'],
      ...placePoint('chistye'),
      ...lasting(on(1, '15:00'), 2),
    },
    { going: ['artem'] },
  )
  addMeeting(
    world,
    'ekrany',
    'dima',
    {
      type: 'meeting',
      title: 'Покажите, что делаете',
      description: 'Первые экраны, черновики и сомнения. Хвалим конкретно, ругаем мягко.',
      interestTags: ['дела', 'нетворкинг'],
      capacity: 9,
      ...placePoint('nekrasovka'),
      ...lasting(on(3, '19:30'), 2),
    },
    { going: ['grisha', 'alina', 'kostya', 'dasha'] },
  )
  addMeeting(
    world,
    'sketch',
    'polina',
    {
      type: 'coffee',
      title: 'Кофе и скетчбуки',
      description: 'Рисуем друг друга за две минуты. Сходство не требуется.',
      interestTags: ['кофе', 'фото'],
      capacity: 5,
      ...placePoint('doubleby'),
      ...lasting(on(4, '18:00'), 2),
    },
    { going: ['nastya'] },
  )
  addMeeting(
    world,
    'les',
    'ira',
    {
      type: 'sport',
      title: 'Уборка в Битцевском лесу',
      description: 'Перчатки и мешки выдам, чай и пироги потом. Людей много не бывает.',
      interestTags: ['волонтёрство', 'прогулки'],
      ...placePoint('bitsa'),
      ...lasting(next(6, '11:00'), 3),
    },
    { going: ['olya', 'vera', 'nastya', 'misha', 'fedya', 'timur', 'aigul'] },
  )
  // Thirty hours from Saturday 09:00 end on Sunday at 15:00, a meeting that spans two days.
  // Tracking is on without a number of hours, unlike the trip to Kazan.
  addMeeting(
    world,
    'ozero',
    'ruslan',
    {
      type: 'trip',
      title: 'Вокруг Плещеева озера пешком',
      description: 'Двадцать километров, костёр и плов. Ночуем в тёплом доме.',
      interestTags: ['путешествия', 'спорт'],
      capacity: 10,
      trackingEnabled: true,
      ...placePoint('pleshcheyevo'),
      ...lasting(next(6, '09:00') + 7 * DAY_MS, 30),
    },
    { going: ['timur', 'fedya', 'aigul'] },
  )
  // The barest meeting of the sample, with neither description nor capacity, which shows how a
  // record looks with little filled in.
  addMeeting(
    world,
    'svoi',
    'vadim',
    {
      type: 'meeting',
      title: 'Нетворкинг для своих',
      interestTags: ['нетворкинг'],
      ...placePoint('kofemania'),
      ...lasting(on(1, '19:00'), 2),
    },
    { going: ['grisha'] },
  )
  // Three hours from 21:00 end exactly at midnight, so the end falls on Saturday's date. statusOf
  // compares moments and not days, so the change of date makes no difference.
  addMeeting(
    world,
    'korotkiy',
    'lev',
    {
      type: 'coffee',
      title: 'Ночь короткого метра',
      description: 'Девять фильмов, два перерыва и один спор до закрытия метро.',
      interestTags: ['кино'],
      capacity: 14,
      communityId: communityId('kino'),
      ...placePoint('oktyabr'),
      ...lasting(next(5, '21:00'), 3),
    },
    { going: ['nikita', 'zhenya', 'sonya', 'dasha'] },
  )
}

/** There by plane, back by the night train, and one guest on wheels. */
function planTrip(trip: StoredActivity, start: number): void {
  // Builds a leg for the whole company, with userId null, departing so many hours from the trip's
  // start; a negative number means before it. The id is made of the kind and the hours, as in "leg
  // flight 0.5", so two legs of one kind at the same hour would share an id.
  const leg = (fields: Pick<TripLeg, 'kind' | 'fromTitle' | 'toTitle' | 'reference'>, hours: number): TripLeg => ({
    ...fields,
    id: idFor(`leg ${fields.kind} ${hours}`),
    userId: null,
    departAt: isoOf(start + hours * HOUR_MS),
    departTz: 'Europe/Moscow',
    bookingUrl: null,
    bookingName: null,
    bookingMime: null,
  })
  // From Saturday 08:00 the flight leaves at 08:30, the train on Sunday at 21:00, an hour before
  // the trip ends, and the car on Friday at 22:00. The car is kostya's alone: his userId must
  // follow the spread, or the null from leg() would overwrite it.
  trip.legs = [
    leg({ kind: 'flight', fromTitle: 'Москва, SVO', toTitle: 'Казань, KZN', reference: 'SU 1190' }, 0.5),
    leg({ kind: 'train', fromTitle: 'Казань', toTitle: 'Москва', reference: '001Г' }, 37),
    {
      ...leg({ kind: 'car', fromTitle: 'Москва', toTitle: 'Казань', reference: null }, -10),
      userId: personId('kostya'),
    },
  ]
  // One night: the days of the start and of 24 hours later, Saturday and Sunday. Like the legs,
  // the list replaces whatever the trip held before.
  trip.stays = [
    {
      id: idFor('stay kazan'),
      title: 'Квартира у Кремля',
      address: 'Казань, улица Баумана, 36',
      checkIn: moscowDay(start),
      checkOut: moscowDay(start + DAY_MS),
    },
  ]
}
