/** Puts an activity into the phone's calendar. */
import { startActivityAsync } from 'expo-intent-launcher'

import { api, path } from '../client/api'
import { notifyRefusal } from '../client/problems'
import { unlessSilent } from '../client/whatBecameOf'
import { openFileLink } from '../device/links/openLink'
import type { Activity } from '../records'
import { toMs } from '../text/format'
import { activityLink } from '../text/links'
import { DEFAULT_DURATION_MS } from './phases'

/** The length of an event whose activity has no later end. */
const DEFAULT_EVENT_MS = DEFAULT_DURATION_MS

export interface CalendarEvent {
  title: string
  start: Date
  end: Date
  location: string
  notes: string
}

export const calendarOptionVisible = ({
  isHost,
  joined,
  finished,
  cancelled,
}: Record<'isHost' | 'joined' | 'finished' | 'cancelled', boolean>): boolean =>
  (isHost || joined) && !finished && !cancelled

/** null when the start is unreadable. */
export function calendarEvent(activity: Activity, link: string): CalendarEvent | null {
  const { title, startsAt, endsAt, place, userPlace, howToFind, description } = activity
  const startMs = toMs(startsAt)
  if (Number.isNaN(startMs)) return null
  const endMs = endsAt ? toMs(endsAt) : NaN
  const notes = [howToFind?.trim() && `Как нас узнать: ${howToFind}`, description, link]
  return {
    title,
    start: new Date(startMs),
    end: new Date(endMs > startMs ? endMs : startMs + DEFAULT_EVENT_MS),
    location: userPlace?.canSee && userPlace.address ? `${userPlace.name}, ${userPlace.address}` : place,
    notes: notes.filter(text => text?.trim()).join('\n\n'),
  }
}

/** What opens Android's own form for a new event. */
export const androidInsertIntent = ({ title, start, end, location, notes }: CalendarEvent) => ({
  action: 'android.intent.action.INSERT',
  data: 'content://com.android.calendar/events',
  extras: {
    title,
    beginTime: start.getTime(),
    endTime: end.getTime(),
    eventLocation: location,
    description: notes,
    allDay: false,
  },
})

/** The same for an iPhone's event store. */
export const iosEventData = ({ title, start, end, location, notes }: CalendarEvent) => ({
  title,
  startDate: start,
  endDate: end,
  location,
  notes,
})

/** Ends when the person has left the calendar. */
async function openNativeCalendar(event: CalendarEvent): Promise<void> {
  const { action, data, extras } = androidInsertIntent(event)
  await startActivityAsync(action, { data, extra: extras })
}

/** The calendar is still up from an earlier tap. */
const isAlreadyOpen = (error: unknown): boolean =>
  error instanceof Error && /activity_?already_?started/i.test(`${'code' in error ? error.code : ''} ${error.message}`)

async function addToCalendarIcs(activityId: string): Promise<void> {
  const { url } = await unlessSilent(api.get<{ url: string }>(path`/activities/${activityId}/calendar-link`))
  await openFileLink(url, 'Встреча.ics')
}

/** Opens the phone's calendar; where there is none to open, a calendar file. */
export async function addToCalendar(activity: Activity): Promise<void> {
  const event = calendarEvent(activity, activityLink(activity.id))
  try {
    if (event) return await openNativeCalendar(event)
  } catch (error) {
    if (isAlreadyOpen(error)) return
  }
  await addToCalendarIcs(activity.id).catch(error => notifyRefusal('Не получилось добавить в календарь', error))
}
