/** The main user's inbox, with a notification of each kind. */
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/lib/durations'
import type { NotificationData } from '@/lib/records'
import { formatMoney } from '@/lib/text/format'

import { meetingId, type MeetingKey } from '../activities/sample/meetings'
import { communityId, type CommunityKey } from '../communities/sample'
import { postId } from '../communities/samplePosts'
import { isoOf, moscowWhen, moscowWhenShort } from '../core/clock'
import { idFor } from '../core/ids'
import { basicsOf } from '../people/rules'
import { personId, type PersonKey } from '../people/sample'
import type { World } from '../world'
import type { NotificationType } from './live'

/**
 * The first member is an age in milliseconds, counted back from the moment addInbox runs. Without
 * an actor the entry shows nobody as its cause.
 */
type Entry = [
  ago: number,
  type: NotificationType,
  title: string,
  body: string,
  actor?: PersonKey,
  data?: NotificationData,
]

/**
 * The meeting must be in the world already, otherwise reading startsAt throws.
 */
const startsAtOf = (world: World, meeting: MeetingKey) => world.activities.get(meetingId(meeting))!.startsAt

/**
 * The activityId is what the action route uses to find the meeting when somebody answers from the
 * notification.
 */
const about = (meeting: MeetingKey): NotificationData => ({ activityId: meetingId(meeting) })
/**
 * The order of the two people matters for linkId: circle('polina') makes it from 'circle polina
 * masha', with the sender first and the inbox's owner last.
 */
const circle = (from: PersonKey): NotificationData => ({
  userId: personId(from),
  linkId: idFor(`circle ${from} masha`),
})
/**
 * Carries the meeting's id twice, as activityId and inside the link, so both lead to the same
 * meeting.
 */
const bills = (meeting: MeetingKey): NotificationData => ({
  ...about(meeting),
  deepLink: `vl-app://bills/${meetingId(meeting)}`,
})
/**
 * Has no activityId, because such an entry concerns a community and not a meeting.
 */
const club = (key: CommunityKey): NotificationData => ({ deepLink: `vl-app://community/${communityId(key)}` })

/**
 * A function and not a constant, because several texts quote the start of a meeting, which is
 * known only once the meetings stand in the world. Keep the entries sorted from the newest to the
 * oldest: addInbox doesn't sort them, yet the inbox is expected newest first and the unread ones
 * are picked by position. An entry 3 hours old, say, belongs between the 2-hour 'circle_request'
 * and the 4-hour 'invitation'.
 */
const entriesOf = (world: World): Entry[] => [
  [6 * MINUTE_MS, 'member_on_way', 'Дарья Тихонова уже в пути', 'Кофе и кроссворды', 'dasha', about('kofe')],
  [25 * MINUTE_MS, 'debrief_open', 'Как всё прошло?', 'Долгий обед без повода', undefined, about('obed')],
  [
    40 * MINUTE_MS,
    'bill_marked',
    `Юлия Костина перевела вам ${formatMoney(640_00)}`,
    'Фо-бо и весенние роллы',
    'yulia',
    bills('obed'),
  ],
  [
    1.5 * HOUR_MS,
    'join_request',
    'Полина Ершова хочет присоединиться',
    '«Каркассон» и яблочный пирог',
    'polina',
    about('nastolki'),
  ],
  [
    2 * HOUR_MS,
    'circle_request',
    'Полина Ершова зовёт вас в свой круг',
    'Вы увидите встречи друг друга первыми',
    'polina',
    circle('polina'),
  ],
  [
    4 * HOUR_MS,
    'invitation',
    'Екатерина Морозова зовёт вас',
    `День рождения Кати: ${moscowWhen(startsAtOf(world, 'imeniny'))}`,
    'katya',
    about('imeniny'),
  ],
  [
    5 * HOUR_MS,
    'confirm_request',
    `${moscowWhenShort(startsAtOf(world, 'knigi'))}. Вы придёте?`,
    'Книжный клуб: «Мастер и Маргарита»',
    undefined,
    about('knigi'),
  ],
  [
    7 * HOUR_MS,
    'activity_cancelled',
    'Отменена встреча: Прогулка с собаками',
    `${moscowWhen(startsAtOf(world, 'sobaki'))} · Обе собаки охрипли от лая. Соберёмся, как только выздоровеют`,
    'olya',
    about('sobaki'),
  ],
  [
    9 * HOUR_MS,
    'bill_created',
    `Новый счёт: с вас ${formatMoney(3200_00)}`,
    'Квартира на две ночи',
    'aigul',
    bills('kazan'),
  ],
  [20 * HOUR_MS, 'waitlist_seat', 'Место освободилось — вы идёте', 'Вечер «Кодовых имён»', undefined, about('vchera')],
  [22 * HOUR_MS, 'member_joined', 'Олег Назаров идёт', 'Кофе и кроссворды', 'oleg', about('kofe')],
  [
    DAY_MS,
    'team_changed',
    'Вы помогаете со встречей: Книжный клуб',
    'Вы можете менять встречу и отвечать на заявки',
    'vera',
    about('knigi'),
  ],
  [
    1.5 * DAY_MS,
    'community_post',
    'Новая запись: «Дворы и переулки»',
    'Маршрут на субботу готов',
    'anya',
    club('dvory'),
  ],
  [
    2 * DAY_MS,
    'activity_changed',
    'Новое время встречи',
    'Выходные в Казани: выезжаем на час раньше',
    'aigul',
    about('kazan'),
  ],
  [2 * DAY_MS, 'join_rejected', 'Заявку отклонили', 'Разбор презентаций без жалости', undefined, about('pitchi')],
  [2.5 * DAY_MS, 'community_request', 'Заявка: «Книги вслух»', 'Дарья Тихонова хочет вступить', 'dasha', club('knigi')],
  [
    3 * DAY_MS,
    'circle_accepted',
    'Никита Белоусов теперь в вашем круге',
    'Можно звать на встречи',
    'nikita',
    { userId: personId('nikita') },
  ],
  [8 * DAY_MS, 'host_recap', 'Итоги вашей встречи', 'Одна картина на весь вечер', undefined, about('galereya')],
  [9 * DAY_MS, 'bill_confirmed', 'Вера Ильина получила перевод', 'Чай после галереи', 'vera', bills('galereya')],
  [
    15 * DAY_MS,
    'bill_rejected',
    'Екатерина Морозова не видит вашего перевода',
    'Мука, закваска и корзины',
    'katya',
    bills('hleb'),
  ],
  [16 * DAY_MS, 'promise_made', 'Екатерина Морозова обещает вам', 'Поделюсь закваской', 'katya', about('hleb')],
  [
    17 * DAY_MS,
    'meeting_start',
    'Встреча в 12:00',
    'Печём хлеб на закваске · Мастерская «Глина»',
    undefined,
    about('hleb'),
  ],
  [
    25 * DAY_MS,
    'member_left',
    'Григорий Маслов не придёт',
    'Большая партия в «Билет на поезд»',
    'grisha',
    about('partiya'),
  ],
  [33 * DAY_MS, 'join_approved', 'Вашу заявку приняли', 'Двенадцать дворов Покровки', undefined, about('dvory')],
  [
    39 * DAY_MS,
    'community_comment',
    'Олег Назаров комментирует вашу запись',
    'И не подсказываем, пока не попросят',
    'oleg',
    { deepLink: `vl-app://community-post/${postId('pravila')}` },
  ],
]
/**
 * Counts from the top of the list, so indexes 0 to 4 are unread: everything from 'member_on_way'
 * down to 'circle_request'. A new entry among them pushes the last of these over to the read ones.
 */
const UNREAD = 5

/**
 * Call it after the people and the meetings have been added, since the entries look up both. It
 * writes the entries directly and doesn't go through notify, so no events or pushes go out for
 * them. It also replaces the whole inbox, so whatever notify had put there earlier is lost.
 */
export function addInbox(world: World): void {
  const now = world.clock.now()
  // The id comes from the position, so an entry inserted in the middle changes the ids of all that
  // follow. The time is counted back from one shared now: the first entry is created 6 minutes
  // before it, the last 39 days.
  world.inbox = entriesOf(world).map(([ago, type, title, body, actor, data], index) => ({
    id: idFor(`notification ${index}`),
    userId: personId('masha'),
    ...{ type, title, body, data },
    read: index >= UNREAD,
    createdAt: isoOf(now - ago),
    actor: actor && basicsOf(world, personId(actor)),
  }))
}
