/** What follows a meeting or repeats it: its numbers, its weekly series, drafts of the next one, the trophy's words. */
import { recordFrom } from '../../client/answers'
import { api, type ApiPath, path, unlessGone } from '../../client/api'
import { createOnce } from '../../client/createOnce'
import { holds } from '../../client/whatBecameOf'
import { inTimeToShare } from '../../device/sharing/inTimeToShare'
import type {
  Activity,
  OrganizerProgress,
  OwnCoffeeDraft,
  Recap,
  RepeatDraft,
  Series,
  ShareSummary,
} from '../../records'
import { addDays, dayAndMonth, isSameDay, type TimeInput } from '../../text/format'
import { activityLink } from '../../text/links'
import { getActivity } from '../api'
import { listMyActivities } from '../mine'
import { isOrganising, signedUpLine } from '../roster'
import { opensByLink } from '../rules'

/** From so many people in the queue on, a second table is worth offering. */
export const WAITLIST_OVERFLOW_MIN = 3

const read = async <Item>(target: ApiPath, key: string): Promise<Item> =>
  recordFrom(await api.get<Record<string, Item>>(target), key)

/** For what there may be no record of yet. */
const find = async <Item>(target: ApiPath, key: string): Promise<Item | null> =>
  (await api.get<Partial<Record<string, Item>> | undefined>(target))?.[key] ?? null

export async function getRecap(activityId: string): Promise<Recap> {
  const recap = await read<Recap>(path`/activities/${activityId}/recap`, 'recap')
  // The service may leave out that nobody has signed up.
  return { ...recap, signedUp: recap.signedUp ?? 0 }
}

/** null outside any series. */
export const getSeries = (activityId: string): Promise<Series | null> =>
  unlessGone(find(path`/activities/${activityId}/series`, 'series'))

/** A past meeting as the start of a new one; null after a failure. */
export const getRepeatDraft = (activityId: string): Promise<RepeatDraft | null> =>
  read<RepeatDraft>(path`/activities/${activityId}/repeat-draft`, 'draft').catch(() => null)

export const mayGatherAgain = (activity: Activity): boolean => isOrganising(activity) && activity.type !== 'trip'

/** The creation wizard, filled in from a past meeting. */
export function repeatHref(activityId: string, startsAt?: Date): `/create?${string}` {
  const when = startsAt ? `&startsAt=${encodeURIComponent(startsAt.toISOString())}` : ''
  return `/create?repeatOf=${encodeURIComponent(activityId)}${when}`
}

export const getOwnCoffeeDraft = (): Promise<OwnCoffeeDraft | null> =>
  read<OwnCoffeeDraft>(path`/me/own-coffee-draft`, 'draft').catch(() => null)

/** null for a newcomer. */
export const getOrganizerProgress = (): Promise<OrganizerProgress | null> =>
  find(path`/me/organizer-progress`, 'progress')

/** What came of a meeting, for its people. */
export const getSummary = (activityId: string): Promise<ShareSummary> =>
  read(path`/activities/${activityId}/share-summary`, 'summary')

/** The same for strangers: it names the next meeting of the series only where a link leads in. */
export async function getShareSummary(activityId: string): Promise<ShareSummary> {
  const summary = await getSummary(activityId)
  const next = summary.next && (await inTimeToShare(getActivity(summary.next.id)))
  return next && opensByLink(next) ? summary : { ...summary, next: null }
}

/** What goes into a chat: the service's words, and the way to the next meeting. */
export const summaryMessage = ({ text, next }: ShareSummary): string =>
  next ? `${text}\n${activityLink(next.id)}` : text

export const startSeries = (activityId: string): Promise<void> =>
  api.post(path`/activities/${activityId}/series`, {}, { repeatable: true })

export const stopSeries = (activityId: string): Promise<void> =>
  api.delete(path`/activities/${activityId}/series`, { repeatable: true })

interface SecondTable {
  activityId: string
  invited: number
}

/** A second meeting for the people in the queue, hosted by whoever asks for it. */
export const cloneForWaitlist = createOnce(
  async ({ id }: Activity): Promise<SecondTable> =>
    recordFrom(await api.post<SecondTable>(path`/activities/${id}/waitlist-clone`, {})),
  async ({ id, title, startsAt, waitlistCount = 0, waitlistPosition }) => {
    const arrived = (await listMyActivities('host')).find(
      other => other.id !== id && other.status !== 'cancelled' && holds(other, { title, startsAt }),
    )
    const others = waitlistPosition ? waitlistCount - 1 : waitlistCount
    return arrived && { activityId: arrived.id, invited: others }
  },
)

/** Прошла сегодня, Прошла 3 марта */
export function trophyDay(start: TimeInput, now: TimeInput = Date.now()): string {
  const date = new Date(start)
  if (Number.isNaN(date.getTime())) return ''
  if (isSameDay(date, now)) return 'Прошла сегодня'
  if (isSameDay(date, addDays(now, -1))) return 'Прошла вчера'
  return `Прошла ${dayAndMonth(date)}`
}

/** The recap leaves the host out, the trophy counts them in. */
export function trophyHeadline(recap?: Recap | null): string | null {
  if (!recap) return null
  if (recap.attended != null) return `Нас было ${recap.attended + 1}`
  return recap.signedUp === 0 ? 'Гостей не было' : signedUpLine(recap.signedUp + 1)
}

export const trophyShareable = (recap?: Recap | null): boolean =>
  !recap || recap.attended != null || recap.signedUp !== 0

/** Said only when enough people answered, and most of them kindly. */
export function repeatLine(repeat: ShareSummary['repeat']): string | null {
  if (!repeat) return null
  const { answered, yes } = repeat
  return answered >= 2 && yes >= 2 && yes / answered >= 0.6 ? `${yes} из ${answered} ответивших пошли бы снова` : null
}
