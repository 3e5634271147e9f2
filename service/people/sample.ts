/** The people of the sample world and what lies between them. */
import { DAY_MS } from '@/lib/durations'
import type { Gender } from '@/lib/records'

import { isoOf } from '../core/clock'
import { idFor } from '../core/ids'
import type { World } from '../world'
import { addAccount } from './add'
import type { CircleLink } from './records'

/**
 * The tags are one string split at single spaces, so a tag can't hold a space itself.
 */
type PersonRow = [firstName: string, lastName: string, gender: Gender, birthDate: string, tags: string]

/**
 * The key of a row becomes the person's nickname, email, picture path and id, so renaming it makes
 * another person. The order matters too: the sign-up date follows from the position, and a row put
 * in the middle shifts everybody after it. `satisfies` checks the rows yet keeps the exact keys
 * for `PersonKey`.
 */
const PEOPLE = {
  masha: ['Мария', 'Соколова', 'female', '1994-05-12', 'настолки кофе книги прогулки'],
  lev: ['Лев', 'Гордеев', 'male', '1991-11-03', 'кино кофе бег'],
  anya: ['Анна', 'Белова', 'female', '1996-02-21', 'прогулки фото кофе'],
  ilya: ['Илья', 'Кузнецов', 'male', '1989-08-30', 'настолки еда'],
  katya: ['Екатерина', 'Морозова', 'female', '1992-12-05', 'еда музыка настолки'],
  timur: ['Тимур', 'Ахметов', 'male', '1987-04-17', 'бег спорт путешествия'],
  sonya: ['Софья', 'Лебедева', 'female', '1999-07-09', 'книги кино языки'],
  dima: ['Дмитрий', 'Орлов', 'male', '1985-01-26', 'дела нетворкинг кофе'],
  olya: ['Ольга', 'Новикова', 'female', '1990-10-14', 'прогулки волонтёрство'],
  pasha: ['Павел', 'Зайцев', 'male', '1993-03-08', 'спорт музыка'],
  lena: ['Елена', 'Фёдорова', 'female', '1988-06-19', 'еда языки путешествия'],
  artem: ['Артём', 'Волков', 'male', '1997-09-27', 'настолки кино'],
  nastya: ['Анастасия', 'Крылова', 'female', '1995-01-31', 'фото прогулки'],
  grisha: ['Григорий', 'Маслов', 'male', '1990-05-22', 'нетворкинг дела книги'],
  vera: ['Вера', 'Ильина', 'female', '1966-03-15', 'книги музыка прогулки'],
  kostya: ['Константин', 'Рябов', 'male', '1984-12-11', 'путешествия фото'],
  alina: ['Алина', 'Сафина', 'female', '1993-08-04', 'нетворкинг дела кофе'],
  misha: ['Михаил', 'Громов', 'male', '1998-02-02', 'спорт бег'],
  zhenya: ['Евгения', 'Полякова', 'female', '1991-04-28', 'музыка кино'],
  ruslan: ['Руслан', 'Гаджиев', 'male', '1986-07-13', 'путешествия спорт еда'],
  dasha: ['Дарья', 'Тихонова', 'female', '2000-11-18', 'языки кофе кино'],
  nikita: ['Никита', 'Белоусов', 'male', '1994-10-01', 'кино музыка'],
  ira: ['Ирина', 'Комарова', 'female', '1982-09-06', 'волонтёрство прогулки'],
  vadim: ['Вадим', 'Столяров', 'male', '1979-02-24', 'дела нетворкинг'],
  polina: ['Полина', 'Ершова', 'female', '1997-06-25', 'кофе фото книги'],
  oleg: ['Олег', 'Назаров', 'male', '1961-08-12', 'настолки прогулки книги'],
  aigul: ['Айгуль', 'Каримова', 'female', '1992-05-07', 'путешествия еда'],
  fedya: ['Фёдор', 'Шубин', 'male', '1995-12-29', 'спорт настолки'],
  yulia: ['Юлия', 'Костина', 'female', '1989-03-03', 'еда кофе'],
  sergey: ['Сергей', 'Данилов', 'male', '1983-11-20', 'бег еда'],
} satisfies Record<string, PersonRow>

/**
 * Taken from the table itself, so a misspelt name in `LINKS` or in a call of `personId` fails to
 * compile.
 */
export type PersonKey = keyof typeof PEOPLE
/**
 * Object.keys returns such names in the order they are written, which the dates in `addPeople`
 * rely on. Its type is a plain string[], hence the cast.
 */
export const PERSON_KEYS = Object.keys(PEOPLE) as PersonKey[]

/**
 * The Record type asks for a text for each key, so a person added to `PEOPLE` without one doesn't
 * compile.
 */
const ABOUT: Record<PersonKey, string> = {
  masha: 'Собираю людей за одним столом. Умею объяснять правила «Каркассона» за две минуты',
  lev: 'Монтирую документальное кино. Ищу компанию на утренние сеансы',
  anya: 'Снимаю дворы и людей в них. Хожу быстро, но останавливаюсь часто',
  ilya: 'Дома сорок две настолки и один терпеливый кот',
  katya: 'Пеку хлеб по выходным и раздаю друзьям',
  timur: 'Бегаю по средам в любую погоду. Подстроюсь под ваш темп',
  sonya: 'Перевожу с испанского. Читаю три книги сразу',
  dima: 'Делаю приложения для врачей. Люблю завтраки с делом и без',
  olya: 'У меня две собаки из приюта, и обе за знакомство',
  pasha: 'Волейбол летом, бас-гитара зимой',
  lena: 'Учу итальянский ради рецептов',
  artem: 'Проигрываю красиво',
  nastya: 'Плёнка, термос, длинный маршрут',
  grisha: 'Помогаю маленьким командам договориться',
  vera: 'Сорок лет преподаю литературу. Веду книжный клуб, где можно не дочитать',
  kostya: 'Был в семидесяти трёх городах России, собираю остальные',
  alina: 'Собираю завтраки для тех, кто что-то затевает',
  misha: 'Готовлюсь к первому марафону и рассказываю об этом всем',
  zhenya: 'Пою в хоре по вторникам. Знаю, где в центре играют джаз',
  ruslan: 'Байдарки, палатки, плов на костре',
  dasha: 'Учусь на лингвиста, говорю на четырёх языках и смеюсь на всех',
  nikita: 'Показываю старое кино во дворе. Экран мой, пледы ваши',
  ira: 'По субботам убираем лес, потом пьём чай',
  vadim: 'Двадцать лет в логистике. Продаю всё и всем',
  polina: 'Рисую в скетчбуке всё, что не убегает',
  oleg: 'На пенсии наконец-то всё успеваю. Играю в шахматы у пруда',
  aigul: 'Родом из Казани и вожу туда друзей',
  fedya: 'Скалолаз, который боится лифтов',
  yulia: 'Знаю, где сегодня лучший сырник',
  sergey: 'Бегаю, чтобы есть. Ем, чтобы бегать',
}

/**
 * Works from the key alone, without the world. `addPeople` counts on getting the same id each
 * time: once to create the account, then again to find it and to tie the links.
 */
export const personId = (key: PersonKey): string => idFor(`person ${key}`)

/** Whoever does the most in the sample world, and whose next join waits for a debrief. */
export const MAIN_USERS = { masha: 'masha@example.com', lev: 'lev@example.com' } as const

/** Requests into circles: who asked whom. */
const LINKS: [PersonKey, PersonKey, CircleLink['status']][] = [
  ['masha', 'anya', 'accepted'],
  ['masha', 'ilya', 'accepted'],
  ['katya', 'masha', 'accepted'],
  ['masha', 'timur', 'accepted'],
  ['sonya', 'masha', 'accepted'],
  ['olya', 'masha', 'accepted'],
  ['masha', 'vera', 'accepted'],
  ['nikita', 'masha', 'accepted'],
  ['polina', 'masha', 'pending'],
  ['artem', 'masha', 'pending'],
  ['masha', 'zhenya', 'pending'],
  ['masha', 'grisha', 'declined'],
  ['lev', 'nikita', 'accepted'],
  ['lev', 'zhenya', 'accepted'],
  ['masha', 'lev', 'pending'],
  ['timur', 'misha', 'accepted'],
  ['timur', 'sergey', 'accepted'],
  ['anya', 'nastya', 'accepted'],
]

/**
 * The order inside matters: accounts come first, then the changes to single people, which look
 * them up by id, and then the links between them.
 */
export function addPeople(world: World): void {
  // The clock is read once, so the sign-up dates lie exact numbers of days apart.
  const now = world.clock.now()
  // The index sets how long ago each person signed up, 9 days less per row: the first 400 days
  // ago, the second 391, the thirtieth 400 - 29 * 9 = 139. Index 44 still gives 4 days; a row at
  // index 45 would sign up in the future.
  for (const [index, key] of PERSON_KEYS.entries()) {
    const [firstName, lastName, gender, birthDate, tags] = PEOPLE[key]
    addAccount(world, {
      id: personId(key),
      email: `${key}@example.com`,
      nickname: key,
      avatarUrl: `/uploads/face-${key}.png`,
      ...{ firstName, lastName, gender, birthDate, bio: ABOUT[key] },
      interestTags: tags.split(' '),
      country: 'Россия',
      city: 'Москва',
      radiusKm: 10,
      profileComplete: true,
      createdAt: isoOf(now - (400 - index * 9) * DAY_MS),
    })
  }
  // A newcomer with little more than an email and a first name, signed up a day ago. He stands
  // outside `PEOPLE`, so he has no `PersonKey`, and neither `personId` nor `LINKS` can refer to
  // him.
  addAccount(world, { email: 'roma@example.com', firstName: 'Роман', createdAt: isoOf(now - DAY_MS) })

  // The non-null assertions here and below hold because the loop above has just added these
  // people; taking a key out of `PEOPLE` would stop them at compile time.
  const masha = world.accounts.get(personId('masha'))!
  masha.timePrefs = { dayparts: ['evening'], days: [] }
  // One side is enough: `isBlocked` looks both ways, so neither finds the other. `LINKS` has no
  // row for this pair, in keeping with the block route, which removes any link.
  masha.blocked.add(personId('vadim'))
  // Gives a profile that opens only for the circle and for people met. With no accepted link in
  // `LINKS`, that leaves those who were at a finished meeting with him.
  world.accounts.get(personId('kostya'))!.privacy.publicProfile = false
  world.accounts.get(personId('dasha'))!.privacy.invitesFromAll = true

  // The whole array is replaced, so links made earlier would be lost. Each pair may have one row
  // at most, whichever way round, because `linkBetween` stops at the first. For 'masha' the rows
  // make a circle of eight, two requests coming in, two going out and one declined.
  world.circleLinks = LINKS.map(([from, to, status]) => ({
    id: idFor(`circle ${from} ${to}`),
    fromId: personId(from),
    toId: personId(to),
    status,
  }))
}
