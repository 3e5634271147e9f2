/** What a profile still lacks, and when the user is reminded of it. */
import { DAY_MS } from '@/lib/durations'
import type { User } from '@/lib/records'

/** In the accusative: they follow «Добавьте». */
export const GAP_LABELS = {
  photo: 'фото',
  interests: 'интересы',
  city: 'город',
  gender: 'пол',
  birthdate: 'дату рождения',
} as const

type Gap = keyof typeof GAP_LABELS

export const SNOOZE_MS = 14 * DAY_MS

const NAMED_GAPS = 3

export function profileGaps(user?: Partial<User> | null): Gap[] {
  if (!user) return []
  const filled: Record<Gap, unknown> = {
    photo: user.avatarUrl,
    interests: user.interestTags?.length,
    city: user.city?.trim(),
    gender: user.gender,
    birthdate: user.birthDate,
  }
  return (Object.keys(GAP_LABELS) as Gap[]).filter(gap => !filled[gap])
}

export function gapsSentence(gaps: readonly Gap[]): string {
  const words = gaps.slice(0, NAMED_GAPS).map(gap => GAP_LABELS[gap])
  const last = words.pop()
  if (!last) return ''
  const named = words.length > 0 ? `${words.join(', ')} и ${last}` : last
  return gaps.length > NAMED_GAPS ? `Добавьте ${named} — и ещё ${gaps.length - NAMED_GAPS}.` : `Добавьте ${named}.`
}

export const nudgeVisible = (gaps: readonly Gap[], snoozedAt: number | null, checkedAt: number): boolean =>
  gaps.length > 0 && (snoozedAt === null || checkedAt - snoozedAt >= SNOOZE_MS)

/** The editor unfolds «Ещё» when it was asked to, or when something in there is missing. */
export const editMoreOpenAtStart = (user: Partial<User> | null | undefined, more?: string): boolean =>
  more === '1' || profileGaps(user).some(gap => gap !== 'photo' && gap !== 'interests')
