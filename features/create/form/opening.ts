/** What the address of the creation screen asks for, and the form that it begins with. */
import { acceptCreateHere } from '@/lib/activities/create/here'
import { type FormWhen, pickOf } from '@/lib/activities/create/times'
import type { TimeInput } from '@/lib/text/format'
import { pointParam, textParam } from '@/lib/text/params'
import { CATEGORIES } from '@/ui/theme'

import { type ActivityForm, BLANK_FORM, pickedPlace } from './activityForm'
import { isSeatCount } from './choices'

const PARAMETERS = [
  'editId',
  'type',
  'title',
  'place',
  'lat',
  'lng',
  'placeId',
  'startsAt',
  'capacity',
  'inviteIds',
  'communityId',
  'repeatOf',
  'preset',
] as const

export type Opening = Partial<Record<(typeof PARAMETERS)[number], string>>

/** A parameter that is empty, or given twice, counts as missing. */
export const readOpening = (params: Record<string, unknown>): Opening =>
  Object.fromEntries(PARAMETERS.flatMap(name => (textParam(params[name]) ? [[name, params[name]]] : [])))

/** The form will be filled from a draft of the service. */
export const isPrefilled = ({ repeatOf, preset }: Opening): boolean => !!repeatOf || preset === 'coffee3'

/** `held` is the day and the time that were chosen in an earlier form. */
export function newForm(opening: Opening, held: FormWhen, now: TimeInput = Date.now()): ActivityForm {
  const { title = '', place = '', inviteIds = '', communityId = null } = opening
  const { placeId, startsAt } = acceptCreateHere(opening, now)
  const when = startsAt && !isPrefilled(opening) ? pickOf(startsAt) : null
  const capacity = Number(opening.capacity)
  return {
    ...BLANK_FORM,
    type: CATEGORIES.find(({ type }) => type === opening.type)?.type ?? BLANK_FORM.type,
    title,
    communityId,
    day: held.day ?? null,
    time: held.time ?? null,
    ...when,
    suggestedSlot: place ? when : null,
    ...(place && pickedPlace({ name: place, ...pointParam(opening.lat, opening.lng), id: placeId })),
    capacity: isSeatCount(capacity) ? capacity : BLANK_FORM.capacity,
    inviteIds: inviteIds
      .split(',')
      .map(id => id.trim())
      .filter(Boolean),
  }
}
