/** Creating a meeting at a place: the link to the creation form, and a time that suits the place. */
import { isOpenAt, type PlaceHours, suggestStartsAt } from '../../places/hours'
import { type TimeInput, toMs } from '../../text/format'
import { defaultWhen, type FormWhen, momentOf, pickOf, type WhenPick } from './times'

interface CreateHereParams {
  placeId?: string | null
  startsAt?: string | null
}

export function createHereHref(
  title: string,
  lat?: number | null,
  lng?: number | null,
  placeId?: string | null,
  startsAt?: Date | null,
): `/create?place=${string}` {
  const point = lat != null && lng != null ? `&lat=${lat}&lng=${lng}` : ''
  const id = placeId ? `&placeId=${encodeURIComponent(placeId)}` : ''
  const start = startsAt ? `&startsAt=${encodeURIComponent(startsAt.toISOString())}` : ''
  return `/create?place=${encodeURIComponent(title)}${point}${id}${start}`
}

/** Reads the link; a start that has passed or is none counts as missing. */
export function acceptCreateHere(
  { placeId, startsAt }: CreateHereParams,
  now: TimeInput = Date.now(),
): { placeId: string | null; startsAt: Date | null } {
  const start = new Date(startsAt ?? NaN)
  return { placeId: placeId?.trim() || null, startsAt: start.getTime() > toMs(now) ? start : null }
}

const formMoment = ({ day, time }: FormWhen): Date | null => (day && time ? momentOf({ day, time }) : null)

/** The start for a form that just opened: the link's, else the default; null keeps the form's own, still ahead. */
export function whenFromParams(
  params: Pick<CreateHereParams, 'startsAt'>,
  form: FormWhen,
  now: TimeInput = Date.now(),
): WhenPick | null {
  const { startsAt } = acceptCreateHere(params, now)
  if (startsAt) return pickOf(startsAt)
  const held = formMoment(form)
  return held && held.getTime() >= toMs(now) ? null : defaultWhen(now)
}

/** A start within the hours of the place just picked; null when the form's own suits or the hours can't be read. */
export function whenForPickedPlace(
  hours: PlaceHours,
  form: FormWhen,
  now: TimeInput = Date.now(),
  givenOffset?: number,
): WhenPick | null {
  const held = formMoment(form)
  if (held && isOpenAt(hours, held, givenOffset)) return null
  const suggested = suggestStartsAt(hours, now, givenOffset)
  return suggested && pickOf(suggested)
}
