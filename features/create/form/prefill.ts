/** Fills a new form from a draft of the service: an earlier activity once more, or a coffee for three. */
import { getOwnCoffeeDraft, getRepeatDraft, getSeries } from '@/lib/activities/after/recaps'
import { PLACE_TBD_TEXT } from '@/lib/activities/create/defaults'
import { nextSameSlot, pickOf } from '@/lib/activities/create/times'
import { withinTime } from '@/lib/async/waiting'
import { WEEK_MS } from '@/lib/durations'
import { toMs } from '@/lib/text/format'
import { notify } from '@/ui/toast/toast'

import { accessOptions } from './access'
import { BLANK_FORM, type FormPatch, pickedPlace, storedPlace } from './activityForm'
import type { Opening } from './opening'

/** There is no form while its draft is on the way. After so long it opens without, and what comes late is dropped. */
const DRAFT_LIMIT_MS = 5000

const inTime = <Draft>(draft: Promise<Draft>): Promise<Draft | undefined> =>
  withinTime(draft, DRAFT_LIMIT_MS, undefined)

/** The first of the times that can be read. */
function firstReadable(...times: (string | undefined)[]) {
  const readable = times.find(time => time && !Number.isNaN(toMs(time)))
  return readable ? pickOf(readable) : null
}

/** What the address says of the start, the guests and the community holds over the draft. */
async function prefillRepeat(activityId: string, opening: Opening): Promise<FormPatch> {
  const draft = await inTime(getRepeatDraft(activityId))
  const start = firstReadable(opening.startsAt, draft?.startsAt)
  // A series has made its next meeting already: the repeat comes after that one, which is within a week if unread.
  const series = draft?.seriesId ? await inTime(getSeries(activityId).catch(() => undefined)) : null
  const after = series === undefined ? Date.now() + WEEK_MS : Math.max(Date.now(), toMs(series?.next?.startsAt ?? 0))
  const when = start && nextSameSlot(start.day, start.time, after)
  if (!draft?.title) {
    notify('Не удалось подставить прошлую встречу', 'Заполните вручную — или попробуйте ещё раз со связью.')
    return { ...when }
  }
  const { title, description, visibility, inviteIds } = draft
  return {
    type: draft.type ?? BLANK_FORM.type,
    title,
    ...(description && { description }),
    interestTags: draft.interestTags ?? [],
    communityId: opening.communityId ?? draft.communityId ?? null,
    communityName: null,
    ...when,
    // A stopped one makes no next meeting: the host may begin another.
    seriesId: series?.active === false ? null : (draft.seriesId ?? null),
    // Those words name no place, and their point is the city's centre: the repeat leaves its place open too.
    ...(draft.place !== PLACE_TBD_TEXT && storedPlace({ ...draft, name: draft.place, id: draft.placeId })),
    capacity: draft.capacity ?? 0,
    ...(!opening.inviteIds && inviteIds && { inviteIds }),
    ...(accessOptions(false).some(({ value }) => value === visibility) && { visibility }),
    requiresApproval: !!draft.requiresApproval,
  }
}

async function prefillOwnCoffee(): Promise<FormPatch> {
  const { startsAt, place } = (await inTime(getOwnCoffeeDraft())) ?? {}
  return {
    type: 'coffee',
    capacity: 3,
    ...firstReadable(startsAt),
    ...(place && pickedPlace({ ...place, id: place.placeId })),
  }
}

export const prefill = (opening: Opening): Promise<FormPatch> =>
  opening.repeatOf ? prefillRepeat(opening.repeatOf, opening) : prefillOwnCoffee()
