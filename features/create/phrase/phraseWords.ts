/** What the phrase says of a form. */
import { defaultsHint, defaultTitle } from '@/lib/activities/create/defaults'
import { hoursSlotHolds, whenHintWord, whenLabel } from '@/lib/activities/create/times'
import { seatsPhrase } from '@/lib/activities/seats'
import { counted, type TimeInput } from '@/lib/text/format'

import type { ActivityForm } from '../form/activityForm'
import { invitedIds, NO_SEAT_LIMIT } from '../form/choices'
import { isPrefilled, type Opening } from '../form/opening'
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

/** A repeat takes over who sees the meeting, and the host thinks of those who were there. */
function audienceHint({ visibility, communityId }: ActivityForm): string | null {
  if (visibility === 'public') return 'Встречу увидят все рядом'
  return visibility === 'linkOnly' && communityId ? 'Встречу могут увидеть участники сообщества' : null
}

export function phraseWords(form: ActivityForm, opening: Opening, now: TimeInput) {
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
    hint: [
      invitesHint(form),
      // The values of a draft are those that the host asked for.
      !isPrefilled(opening) && filledInHint,
      !!opening.repeatOf && audienceHint(form),
    ]
      .filter(Boolean)
      .join('\n'),
  }
}
