/** The interests that the app offers, and how they are written. People add their own. */

/** With so many interests nobody adds one of their own. */
export const INTEREST_CAP = 20

export const INTEREST_OPTIONS = [
  'кофе',
  'спорт',
  'еда',
  'прогулки',
  'настолки',
  'нетворкинг',
  'кино',
  'книги',
  'бег',
  'музыка',
  'путешествия',
  'языки',
  'фото',
  'волонтёрство',
  'дела',
] as const

/** Shown before the rest. */
export const INTERESTS_FIRST = [
  'кофе',
  'спорт',
  'настолки',
  'еда',
  'прогулки',
  'кино',
  'музыка',
  'нетворкинг',
] as const satisfies (typeof INTEREST_OPTIONS)[number][]

/** The longest own interest. */
export const INTEREST_TAG_MAX = 40

/** A typed interest as it is kept. */
export const normalTag = (text: string): string => text.trim().toLocaleLowerCase('ru').slice(0, INTEREST_TAG_MAX)

export const interestLabel = (tag: string): string => tag.charAt(0).toLocaleUpperCase('ru') + tag.slice(1)
