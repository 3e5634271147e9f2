/** What people of the sample world write to each other. */
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/lib/durations'

import { meetingId, type MeetingKey } from '../../activities/sample/meetings'
import { communityId, type CommunityKey } from '../../communities/sample'
import { idFor } from '../../core/ids'
import { personId, type PersonKey } from '../../people/sample'
import type { World } from '../../world'
import { chatOf } from '../add'
import type { Chat } from '../records'
import { setPrefs } from '../rules'
import { type Line, type Talk, talk } from './talk'

/**
 * Eight games against seven treats: the same pair would come round again after 56 weeks, so none
 * repeats within WEEKS.
 */
const GAMES = [
  '«Каркассон»',
  '«Диксит»',
  '«Билет на поезд»',
  '«Азул»',
  '«Кодовые имена»',
  '«Манчкин»',
  '«Каскадия»',
  '«Пандемию»',
]
const TREATS = ['шарлотку', 'сырные палочки', 'мандарины', 'печенье с солью', 'хумус', 'имбирный чай', 'пирог с вишней']
/**
 * There must be at least three, or one person would play two parts in the same week. Masha isn't
 * among them because she opens and leads each week's talk herself.
 */
const PLAYERS: PersonKey[] = ['ilya', 'katya', 'artem', 'oleg', 'fedya', 'nikita', 'zhenya', 'pasha']
const AFTERWORDS = [
  'Требую реванша!',
  'Кто забыл шарф? Он у меня',
  'Фотографии пришлю завтра',
  'Мы всё-таки победили время',
]
/**
 * Each week gives seven lines, so the talk has 18 * 7 = 126 of them.
 */
const WEEKS = 18

/** A ritual of many weeks, long enough for several pages. */
function weeklyTalk(): Line[] {
  // The index wraps round, so week 9 takes game 1 again. The assertion holds because the lists
  // aren't empty and the index is never negative.
  const pick = <T>(from: readonly T[], index: number): T => from[index % from.length]!
  return Array.from({ length: WEEKS }, (_, week): Line[] => {
    // Each week takes the next three players and goes on from the start when the list ends: week 0
    // has ilya, katya and artem, week 1 oleg, fedya and nikita, week 2 zhenya, pasha and again
    // ilya. The cast is needed because map returns an array of no fixed length.
    const [first, second, third] = [0, 1, 2].map(step => pick(PLAYERS, week * 3 + step)) as [
      PersonKey,
      PersonKey,
      PersonKey,
    ]
    // The third player's line and masha's reply to it test the same parity and must change
    // together: in even weeks someone is late and she agrees to wait, in odd weeks another game is
    // proposed and she answers that. The proposed game is three places further on, so with eight
    // games it can't be the one already chosen: week 1 has game 1 and proposes game 4.
    return [
      ['masha', `Друзья, четверг через два дня. Раскладываем ${pick(GAMES, week)}?`],
      [first, week % 3 === 0 ? 'Да! Я как раз дочитал правила' : 'Я за'],
      [second, `Беру с собой ${pick(TREATS, week)}`],
      [
        third,
        week % 2 === 0 ? 'Опоздаю на десять минут, не начинайте без меня' : `А можно ещё ${pick(GAMES, week + 3)}?`,
      ],
      ['masha', week % 2 === 0 ? 'Подождём' : 'Если успеем до десяти, то да'],
      [first, 'Спасибо за вечер, давно так не смеялись'],
      [second, pick(AFTERWORDS, week)],
    ]
  }).flat()
}

/** With the main user. */
const DIRECT: Partial<Record<PersonKey, Talk>> = {
  anya: {
    ago: 12 * MINUTE_MS,
    unread: 2,
    lines: [
      ['anya', 'Ты уже вышла?'],
      ['masha', 'Да, буду у моста через десять минут'],
      ['anya', 'Смотри, какой сегодня свет'],
      ['anya', null, { photo: 'park' }],
    ],
  },
  katya: {
    ago: 3 * HOUR_MS,
    prefs: { pinned: true },
    lines: [
      ['katya', 'Бабушкин рецепт нашёлся! Печём в субботу', { photo: 'table', reactions: { masha: '🔥' } }],
      ['masha', 'А потом гулять: https://park-gorkogo.com/events'],
      ['katya', 'Только Илье ни слова про сюрприз', { deleted: true }],
      ['masha', 'Я ничего не видела', { quotes: 1, reactions: { katya: '😂' } }],
      ['katya', 'Тесто на субботу с меня, начинки с тебя?'],
      ['masha', 'Договорились. Грибы или тыква?', { edited: true }],
      ['katya', 'И грибы, и тыква', { quotes: 1 }],
      ['masha', 'Вот за это я тебя и люблю'],
    ],
  },
  ilya: {
    ago: 20 * HOUR_MS,
    lines: [
      ['masha', 'Спасибо за вчерашний вечер! Слово «облако» я тебе ещё припомню'],
      ['ilya', 'Оно идеально связывало «дождь», «сервер» и «сахарную вату»'],
      ['masha', 'В твоей голове — да'],
    ],
  },
  vera: {
    ago: 2 * DAY_MS,
    unread: 1,
    lines: [
      ['masha', 'Вера Павловна, я нашла издание с иллюстрациями'],
      ['vera', 'Несите обязательно. И возьмите плед, в зале прохладно'],
    ],
  },
  timur: {
    ago: 3 * DAY_MS,
    lines: [
      ['timur', 'В среду бежим? Обещаю темп улитки'],
      ['masha', 'Улитки с кофе на финише? Бегу'],
    ],
  },
  nikita: {
    ago: 4 * DAY_MS,
    unread: 3,
    prefs: { muted: true },
    lines: [
      ['nikita', 'Нашёл копию без царапин'],
      ['nikita', 'И проектор починил'],
      ['nikita', 'И пледы постирал'],
    ],
  },
  olya: { ago: 0, lines: [] },
  sonya: { ago: 6 * DAY_MS, lines: [['sonya', '¿Qué tal? Жду тебя в четверг, тренируй прошедшее время']] },
}

/**
 * Times count back from ago, which belongs to the last line. In sad the last of seven lines is 4
 * minutes old and the pause is 3, so the first was written 4 + 6 * 3 = 22 minutes ago. Unread
 * lines are taken from the end, and lines of masha or of the service wouldn't count in unreadIn,
 * so the last three there come from others. A person may stand under several answers of a poll, as
 * lena does in kazan, and pollOf then gathers both ids into one vote.
 */
const MEETINGS: Partial<Record<MeetingKey, Talk>> = {
  sad: {
    ago: 4 * MINUTE_MS,
    unread: 3,
    pause: 3 * MINUTE_MS,
    lines: [
      ['anya', 'Мы у главного входа, ждём пять минут и идём'],
      ['masha', 'Бегу!'],
      ['lev', 'Я уже с вами, в зелёном'],
      ['—', 'Анастасия Крылова теперь с нами'],
      ['nastya', null, { photo: 'bridge' }],
      ['olya', 'Белка номер четыре! Считаем дальше'],
      ['anya', 'Сворачиваем к беседке, догоняйте'],
    ],
  },
  kofe: {
    ago: 50 * MINUTE_MS,
    unread: 1,
    lines: [
      ['masha', 'Друзья, кроссворд распечатан: метр на полтора!'],
      ['oleg', 'Беру очки и словарь Ожегова'],
      ['sonya', 'Словарь не считается подсказкой?'],
      ['masha', 'Если листать медленно, то нет'],
      ['dasha', 'Это моя первая встреча здесь. Как вас узнать?'],
    ],
  },
  uzhin: {
    ago: 5 * HOUR_MS,
    lines: [
      [
        'lena',
        null,
        {
          poll: {
            question: 'Где ужинаем?',
            answers: { 'В хинкальной': ['yulia', 'katya'], 'В траттории': ['lena'], 'В рамэнной': [] },
          },
        },
      ],
      ['yulia', 'Я за хинкали, но не настаиваю. Настаиваю'],
      ['masha', 'Поддерживаю хинкали'],
    ],
  },
  nastolki: {
    ago: 9 * HOUR_MS,
    lines: [
      ['masha', 'Стол большой, но шесть человек — предел. Остальных ждём в листе ожидания'],
      ['ilya', 'Привезу дополнение с рекой'],
      ['katya', 'Пирог уже в планах'],
    ],
  },
  kazan: {
    ago: DAY_MS,
    unread: 2,
    lines: [
      ['aigul', 'Бабушка спрашивает, сколько нас. Она уже месит тесто'],
      ['kostya', 'Пятеро. Но едим за восьмерых', { reactions: { masha: '😂', lena: '😂', ruslan: '😂' } }],
      [
        'aigul',
        null,
        {
          poll: {
            question: 'Куда идём в воскресенье?',
            multiple: true,
            answers: {
              'В Кремль': ['kostya', 'lena', 'aigul'],
              'В Старо-Татарскую слободу': ['lena', 'aigul'],
              'На теплоход до Свияжска': ['ruslan'],
            },
          },
        },
      ],
      ['masha', 'Билеты взяла, место у окна', { reactions: { aigul: '👍', kostya: '👍' } }],
      ['lena', 'А чак-чак можно везти обратно в поезде?'],
      ['aigul', 'Нужно!'],
    ],
  },
  obed: {
    ago: 40 * MINUTE_MS,
    unread: 1,
    lines: [
      [
        'masha',
        null,
        {
          poll: {
            question: 'Что берём на обед?',
            closed: true,
            answers: { 'Фо-бо': ['yulia', 'masha', 'dima'], 'Том-ям': ['lena', 'grisha'], 'Только десерт': [] },
          },
        },
      ],
      ['yulia', 'Фо-бо победил. Кто бы сомневался', { quotes: 1 }],
      ['lena', null, { photo: 'table', reactions: { masha: '❤️', yulia: '❤️', dima: '🔥' } }],
      ['masha', 'Счёт разделила, загляните'],
      ['dima', 'Спасибо! Вечером переведу'],
    ],
  },
  vchera: {
    ago: 14 * HOUR_MS,
    lines: [
      ['katya', 'Я всё ещё смеюсь'],
      ['oleg', 'Внукам рассказал, требуют такую же игру'],
    ],
  },
  knigi: { ago: 2 * DAY_MS, lines: [['vera', 'Выберите одну страницу, которую хочется прочесть вслух']] },
}

/**
 * The long talk is built once, when the module loads. With five hours between lines its 126 lines
 * reach back 6 + 125 * 5 = 631 hours, about 26 days, so the pages are many while the dates stay
 * recent.
 */
const COMMUNITIES: Partial<Record<CommunityKey, Talk>> = {
  nastolki: { ago: 6 * HOUR_MS, pause: 5 * HOUR_MS, unread: 4, lines: weeklyTalk() },
  dvory: {
    ago: 8 * HOUR_MS,
    lines: [
      ['nastya', 'Нашла двор с тремя арками подряд'],
      ['anya', 'Адрес в студию! Идём в субботу'],
    ],
  },
  beg: { ago: 2 * DAY_MS, unread: 1, lines: [['misha', 'Двадцать один километр! Ноги не мои, но я счастлив']] },
}

/** The id of a direct chat of the sample world, by its opener and the other person. */
export const threadId = (opener: PersonKey, other: PersonKey): string => idFor(`thread ${opener} ${other}`)

/**
 * The order of the two people matters: threadId builds the id from opener and other, so swapping
 * them names a different chat. The opener also stands first in userIds.
 */
function directChat(world: World, opener: PersonKey, other: PersonKey): Chat {
  const chat = chatOf(world, 'direct', threadId(opener, other))
  chat.userIds = [personId(opener), personId(other)]
  // Hides a chat without messages from the person who was only written to. While lastSeq is 0,
  // isHidden finds 0 <= 0 for them, and the first message lifts it. The opener gets no such
  // setting and sees the chat at once, as masha does with olya, where no line has been written
  // yet.
  setPrefs(chat, personId(other), { hiddenUpTo: 0 })
  return chat
}

/**
 * Writes through talk, which stores messages directly and announces nothing. Lines are dated from
 * the world's clock at this moment, so the clock has to be set before the call. The casts restore
 * the key types that Object.entries widens to string.
 */
export function addChats(world: World): void {
  for (const [person, words] of Object.entries(DIRECT) as [PersonKey, Talk][]) {
    // directChat comes first because it sets the two people and hides the chat from the other one.
    // The prefs that talk may add afterwards are masha's, so they don't overwrite that setting.
    talk(world, directChat(world, 'masha', person), words)
  }
  // A direct chat between two others, which masha isn't part of. Here lev is the opener, and the
  // only line comes from zhenya.
  talk(world, directChat(world, 'lev', 'zhenya'), {
    ago: 2 * DAY_MS,
    lines: [['zhenya', 'Как тебе утренний сеанс? Расскажи, я собираю впечатления']],
  })
  for (const [key, words] of Object.entries(MEETINGS) as [MeetingKey, Talk][]) {
    // The chat takes the meeting's own id, the same one that unreadCount and the activity path
    // look it up by. A meeting missing from MEETINGS gets no talk here.
    talk(world, chatOf(world, 'activity', meetingId(key)), words)
  }
  for (const [key, words] of Object.entries(COMMUNITIES) as [CommunityKey, Talk][]) {
    // Some keys, such as nastolki, name both a meeting and a community. They stay apart because
    // the id comes from communityId here and from meetingId above.
    talk(world, chatOf(world, 'community', communityId(key)), words)
  }
}
