/** What is said of how somebody behaves at meetings. */
import type { OtherProfile } from '@/lib/people/api'
import type { Trust } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { counted, formatMonthSince, formatRating } from '@/lib/text/format'

/**
 * Indexed by organizerLevel, so the order is the ranking, and the first entry doubles as the
 * fallback.
 */
const STEPS = ['гость', 'организатор', 'опытный организатор', 'мастер-организатор']

/** ступень: организатор · проведено 3 */
export function stepLine({ user, trust }: OtherProfile): string {
  // Levels beyond the list stay at the last step: 5 becomes index 3, «мастер-организатор». A
  // missing level counts as 0.
  const step = STEPS[Math.min(user.organizerLevel ?? 0, STEPS.length - 1)] ?? STEPS[0]
  return dotted(`ступень: ${step}`, !!trust?.hosted && `проведено ${trust.hosted}`)
}

export function trustLines(trust: Trust, { tellsShared }: { tellsShared: boolean }): string[] {
  const { attendanceRate, rating, reviews, emailVerified, memberSince, sharedActivities: shared } = trust
  // Each entry is a string or a value the filter drops, and the order here is the order on the
  // page. Rate and rating are compared with null because 0 is worth telling; a rate of 0.857 reads
  // as 86%.
  return [
    attendanceRate != null && `Приходит на ${Math.round(attendanceRate * 100)}% встреч, на которые записывается`,
    rating != null && `Оценка ${formatRating(rating)} по ${counted(reviews, 'отзыву', 'отзывам', 'отзывам')}`,
    emailVerified && 'Почта подтверждена',
    !!memberSince && `В Velmora с ${formatMonthSince(memberSince)}`,
    tellsShared && shared > 0 && `У вас ${counted(shared, 'общая встреча', 'общие встречи', 'общих встреч')}`,
  ].filter(line => typeof line === 'string')
}
