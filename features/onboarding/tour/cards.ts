/** What the tour explains: as steps of the full way through the first steps, and later as one-time hints. */
import type { OnboardingStep } from '@/lib/records'

/**
 * The demo component of a card is looked up by this kind, in a record that must cover them all: a
 * new kind does not compile until it has a component there.
 */
export type DemoKind = 'join' | 'checkin' | 'reputation' | 'chat' | 'bill' | 'circle'

/**
 * The tuple demands exactly three bullets, so a card with two or four does not compile. Their
 * texts must differ within a card, as the list uses them for keys.
 */
export interface TourCard {
  step: OnboardingStep
  demo: DemoKind
  title: string
  subtitle: string
  bullets: readonly [string, string, string]
}

/**
 * Here each step is the demo's name with "tour-" before it, as in "tour-bill" and "bill", though
 * the types do not enforce the pairing. The constant keeps the literal steps and kinds for the
 * type checker, while satisfies still checks each entry against the card's shape.
 */
export const CARDS = [
  {
    step: 'tour-join',
    demo: 'join',
    title: 'Присоединиться — один тап',
    subtitle: 'В карточке встречи сразу видно главное.',
    bullets: ['Время и место', 'Кто уже идёт и сколько осталось мест', 'Кнопка «Пойду» — и вы в списке'],
  },
  {
    step: 'tour-checkin',
    demo: 'checkin',
    title: 'Чек-ин',
    subtitle: 'Нужен не везде: его включает организатор, когда ему важно знать, кто дошёл.',
    bullets: [
      'На таких встречах в карточке стоит пометка',
      'Пришли — отметьтесь по QR у организатора',
      'Отметка подтверждает, что встреча состоялась',
    ],
  },
  {
    step: 'tour-reputation',
    demo: 'reputation',
    title: 'Репутация',
    subtitle: 'Растёт сама — из встреч, на которых вы были.',
    bullets: [
      'Надёжность видна другим участникам',
      'Чем выше репутация, тем охотнее зовут',
      'Отказ за день до встречи её не роняет',
    ],
  },
  {
    step: 'tour-chat',
    demo: 'chat',
    title: 'Чат встречи',
    subtitle: 'У каждой встречи свой — заводить ничего не нужно.',
    bullets: ['Договориться о деталях до встречи', 'Видно, кто уже в пути', 'Переписка остаётся и после'],
  },
  {
    step: 'tour-bill',
    demo: 'bill',
    title: 'Счёт',
    subtitle: 'Посчитать после встречи — в пару тапов.',
    bullets: ['Поровну или по долям', 'Видно, кто уже перевёл свою часть', 'Получатель подтверждает перевод'],
  },
  {
    step: 'tour-circle',
    demo: 'circle',
    title: 'Ваш круг',
    subtitle: 'Люди, с которыми вы уже встречались.',
    bullets: ['Собраться с ними снова — быстрее', 'Приглашения без поиска', 'Круг растёт сам после каждой встречи'],
  },
] as const satisfies readonly TourCard[]
