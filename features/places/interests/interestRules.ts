/** Which interests are offered, and what is said of one. */
import { meetingsCount } from '@/lib/activities/feed/weekPlan'
import { INTEREST_OPTIONS } from '@/lib/people/interests'
import type { InterestCounts, InterestPlace, InterestSection } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { counted } from '@/lib/text/format'

/** The favourites, then the app's own; each once, and none that is taken. */
export const offeredTags = (taken: readonly string[], favourites: readonly string[] = []): string[] =>
  [...new Set([...favourites, ...INTEREST_OPTIONS])].filter(tag => !taken.includes(tag))

/**
 * Gives false for zero, not «0 встреч», so that `dotted` has nothing to show for it.
 */
const meetingsText = (count: number) => count > 0 && meetingsCount(count)

/**
 * The three word forms are those Russian needs after 1, 2 and 5: 1 место, 2 места, 5 мест. Zero
 * counts are passed as false, and when all four are zero the line falls back to «Пока пусто».
 */
export const countsLine = ({ activities, communities, people, places }: InterestCounts): string =>
  dotted(
    meetingsText(activities),
    communities > 0 && counted(communities, 'сообщество', 'сообщества', 'сообществ'),
    people > 0 && counted(people, 'человек', 'человека', 'человек'),
    places > 0 && counted(places, 'место', 'места', 'мест'),
  ) || 'Пока пусто'

/**
 * Same scheme: with no city, marks or meetings, the fallback stands in, so the row's second line
 * is never empty.
 */
export const markedPlaceLine = ({ city, taggedBy, activities }: InterestPlace): string =>
  dotted(city, taggedBy > 0 && `отметили ${taggedBy}`, meetingsText(activities)) || 'Пока без подробностей'

/**
 * All four texts are built and one is picked by key, so a new section needs its text here.
 */
export const emptySectionText = (section: InterestSection, tag: string): string =>
  ({
    activities: `Встреч про «${tag}» пока никто не созвал. Созовите свою.`,
    people: `Пока никто больше не отметил «${tag}» у себя в анкете.`,
    places: `Про «${tag}» пока не отмечено ни одно место. Отметить можно в карточке любого места.`,
    communities: `Сообществ про «${tag}» пока нет.`,
  })[section]
