/** What the phrase says of a form. */
import { defaultsHint, defaultTitle } from '@/lib/activities/create/defaults'
import { hoursSlotHolds, whenHintWord, whenLabel } from '@/lib/activities/create/times'
import { seatsPhrase } from '@/lib/activities/seats'
import { counted, type TimeInput } from '@/lib/text/format'

import type { ActivityForm } from '../form/activityForm'
import { invitedIds, NO_SEAT_LIMIT } from '../form/choices'
import { EVENING } from '../form/when'

/** No word of the phrase names those who are invited with it. */
function invitesHint(form: ActivityForm): string | null {
  const count = invitedIds(form).length
  const people = counted(count, 'человека', 'человек', 'человек')
  if (count > 1) return `Сразу позовём ${people} — кого, видно во всех настройках`
  const [person] = form.invitees
  if (person) return `Сразу позовём: ${person.name}`
  return count > 0 ? `Сразу позовём ${people}` : null
}

/** `prefilled`: the values come from a draft that the host asked for, so nothing was "filled in for them". */
export function phraseWords(form: ActivityForm, prefilled: boolean, now: TimeInput) {
  const { type, title, day, time, suggestedSlot, capacity } = form
  // An earlier form may have left a time that is no evening.
  const filledIn = suggestedSlot ?? { day: day ?? '', time: EVENING }
  const filledInHint = defaultsHint({
    when: !form.whenTouched && hoursSlotHolds(form, filledIn),
    whenWord: whenHintWord(form, suggestedSlot),
    seats: !form.seatsTouched,
    seatsCount: capacity,
  })
  return {
    /** Not trimmed: it also stands in its field. */
    title: title.trim() ? title : defaultTitle(type),
    when: whenLabel(day, time, now),
    place: form.place.trim(),
    seats: capacity ? seatsPhrase(capacity) : NO_SEAT_LIMIT,
    hint: [invitesHint(form), !prefilled && filledInHint].filter(Boolean).join('\n'),
  }
}
