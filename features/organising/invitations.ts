/**
 * Every way of bringing people to an activity, and the activity into the phone's calendar.
 * The actions say by themselves what went wrong; none of them rejects.
 */
import { startActivityAsync } from 'expo-intent-launcher'

import { guestInviteText, personalInviteText, plusOneInviteText } from '@/features/activity/texts'
import { DEFAULT_DURATION_MS } from '@/lib/activities/phases'
import { succeeds } from '@/lib/async/succeeds'
import { type ListAnswer, listFrom } from '@/lib/client/answers'
import { api, badAnswer, path } from '@/lib/client/api'
import { notifyRefusal } from '@/lib/client/problems'
import { openFileLink } from '@/lib/device/links/openLink'
import { shareText } from '@/lib/device/sharing/shareText'
import type { Activity, InviteCandidate, PersonBasics } from '@/lib/records'
import { resolveDirectThreadId } from '@/lib/social/chatHistory'
import { postMessage } from '@/lib/social/postMessage'
import { toMs } from '@/lib/text/format'
import { activityLink } from '@/lib/text/links'

import { invitePeople } from './api'

type Invited = Pick<Activity, 'id' | 'title' | 'startsAt' | 'place'>

// ───────────── Calendar ─────────────

/** The length of an event whose activity has no later end. */
const DEFAULT_EVENT_MS = DEFAULT_DURATION_MS

export interface CalendarEvent {
  title: string
  start: Date
  end: Date
  location: string
  notes: string
}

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
  const { url } = await api.get<{ url: string }>(path`/activities/${activityId}/calendar-link`)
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

// ───────────── Links for friends ─────────────

/** A link made for this user's guest; the public one when it can't be had. */
export async function guestLink(activityId: string): Promise<string> {
  const answer = await api.get<{ url?: string }>(path`/activities/${activityId}/guest-link`).catch(() => null)
  return answer?.url || activityLink(activityId)
}

export async function inviteOneFriend(activity: Invited): Promise<void> {
  const link = await guestLink(activity.id)
  await shareText(guestInviteText(activity, link)).catch(() => {})
}

/** Keeps a seat and shares the link that takes it. Tells whether the seat is kept, shared or not. */
export async function goWithFriend(activity: Invited): Promise<boolean> {
  try {
    const { url } = await api.post<{ url: string }>(path`/activities/${activity.id}/plus-one`)
    await shareText(plusOneInviteText(activity, url)).catch(() => {})
    return true
  } catch (error) {
    notifyRefusal('Место не придержать', error)
    return false
  }
}

/** Tells whether the kept seat is free again. */
export const releasePlusOne = (activityId: string): Promise<boolean> =>
  succeeds(api.delete(path`/activities/${activityId}/plus-one`), error => notifyRefusal('Не получилось', error))

// ───────────── People of one's own ─────────────

export const inviteCandidates = (activityId: string): Promise<InviteCandidate[]> =>
  api.get<ListAnswer<InviteCandidate, 'candidates'>>(path`/activities/${activityId}/invite-candidates`).then(
    answer => listFrom(answer, 'candidates'),
    () => [],
  )

/** Invites a person and writes to them. Tells whether both worked; the invitation stays when only the message failed. */
export async function inviteInChat(
  activity: Invited,
  { id: userId, name }: Pick<PersonBasics, 'id' | 'name'>,
): Promise<boolean> {
  try {
    await invitePeople(activity.id, [userId])
    const threadId = await resolveDirectThreadId(userId)
    if (!threadId) throw badAnswer()
    const text = personalInviteText(name, activity, await guestLink(activity.id))
    await postMessage({ threadId, text })
    return true
  } catch (error) {
    notifyRefusal('Не удалось позвать', error)
    return false
  }
}
