/** The words by which a meeting's chat follows the meeting: before it, while it runs, and when it is over. */
import { type MeetingPhase, meetingPhase } from '@/lib/activities/phases'
import { unansweredLine } from '@/lib/activities/roster'
import { isHostOf, isJoined } from '@/lib/activities/rules'
import { goingWord, seatsLeft } from '@/lib/activities/seats'
import { GONE_TITLE, howToFindFor } from '@/lib/activities/texts'
import { MINUTE_MS, WEEK_MS } from '@/lib/durations'
import type { Activity, ActivityMember } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import {
  addDays,
  counted,
  datedWhen,
  dayAndShortMonth,
  formatClock,
  isSameDay,
  needsDate,
  shortWeekday,
  type TimeInput,
  toMs,
  weekdayAhead,
} from '@/lib/text/format'
import { quoted } from '@/lib/text/quotes'
import type { QuickReply } from '@/ui/pills/QuickReplies'

const DAY_MINUTES = 24 * 60

/** The tag over a meeting's name in the list of chats: завтра 19:00 · идут 5 */
export function chatPhaseLine(start: TimeInput, going = 0, now: TimeInput = Date.now(), end?: TimeInput | null) {
  const phase = meetingPhase(start, end, now)
  // Also stops a start that can't be read as a time, which has no day or clock to show.
  if (phase === 'after' || Number.isNaN(toMs(start))) return null
  if (phase === 'now') return { text: 'идёт сейчас', now: true }

  const isTomorrow = isSameDay(start, addDays(now, 1))
  // Today and tomorrow are tried first; weekdayAhead words the other days.
  const day = isSameDay(start, now) ? 'сегодня' : isTomorrow ? 'завтра' : weekdayAhead(new Date(start), now)
  // With nobody going this is false, and the line ends at the time: "пн 10 мар 9:00".
  const people = going > 0 && `${goingWord(going)} ${going}`
  return { text: dotted(`${day} ${formatClock(start)}`, people), now: false }
}

/** сегодня 19:00, пт 19:00, 14 мар 19:00 */
export function chatWhen(start: TimeInput, now: TimeInput = Date.now()): string {
  const date = new Date(start)
  if (Number.isNaN(date.getTime())) return ''
  // The second test matters only for past starts, since for a coming one the difference is
  // negative. A start a week or more ago gets its date, because a bare weekday would read as the
  // latest one.
  const isNear = !needsDate(date, now) && toMs(now) - toMs(start) < WEEK_MS
  const day = isSameDay(start, now) ? 'сегодня' : isNear ? shortWeekday(date) : dayAndShortMonth(date)
  return `${day} ${formatClock(start)}`
}

/**
 * The status outranks the clock: a meeting completed or cancelled ahead of its end is already in
 * the phase after.
 */
export const chatPhase = ({ status, startsAt, endsAt }: Activity, now: TimeInput = Date.now()): MeetingPhase =>
  status === 'completed' || status === 'cancelled' ? 'after' : meetingPhase(startsAt, endsAt, now)

/** 3 дня, 1 ч 30 мин, 5 мин */
export function untilWords(start: TimeInput, now = Date.now()): string {
  // Rounds to whole minutes first, so that the hour and day branches work on one number and 60
  // minutes can't appear as a remainder. From one day up the rest is dropped: 1500 minutes read "1
  // день".
  const minutes = Math.max(0, Math.round((toMs(start) - now) / MINUTE_MS))
  const days = Math.floor(minutes / DAY_MINUTES)
  if (days > 0) return counted(days, 'день', 'дня', 'дней')
  return minutes >= 60 ? `${Math.floor(minutes / 60)} ч ${minutes % 60} мин` : `${minutes} мин`
}

const BEFORE_REPLIES = [
  { key: 'ontime', label: 'Буду вовремя', primary: true },
  { key: 'late', label: 'Опоздаю на 5' },
  { key: 'metro', label: 'Кто из метро?' },
]

/**
 * The satisfies check makes the compiler refuse a phase without replies, so the lookup in
 * quickRepliesFor finds a list for each phase.
 */
const QUICK_REPLIES = {
  week: BEFORE_REPLIES,
  eve: BEFORE_REPLIES,
  now: [
    { key: 'way', label: 'Я в пути' },
    { key: 'where', label: 'Где вы?' },
    { key: 'here', label: 'Я на месте' },
  ],
  after: [
    { key: 'again', label: 'Повторим?' },
    { key: 'thanks', label: 'Спасибо!' },
  ],
} satisfies Record<MeetingPhase, QuickReply[]>

export const quickRepliesFor = (phase: MeetingPhase): QuickReply[] => QUICK_REPLIES[phase]

/** The two lines of the status over the messages. */
export function statusLines(phase: MeetingPhase, activity: Activity, members: ActivityMember[], now: number) {
  const { startsAt } = activity
  // Whoever the chat is closed to sees this line, too.
  const howToFind = howToFindFor(activity)
  if (phase === 'now') {
    // Tells unknown from zero: if no record has the field, arrivals go unmentioned, but one record
    // with arrived false is enough for "на месте 0".
    const tellsArrivals = members.some(({ arrived }) => arrived !== undefined)
    const arrivedCount = members.filter(({ arrived }) => arrived).length
    // Here untilWords is given now as the start and the meeting's start as the present, so it
    // counts the time that has passed.
    return {
      head: `Идёт сейчас · ${untilWords(now, toMs(startsAt))}`,
      detail: dotted(tellsArrivals && `на месте ${arrivedCount}`, howToFind),
    }
  }
  // As with arrivals, the count is shown only if some record carries a status. It is out of all
  // the members given, the host included.
  const tellsStatus = members.some(({ membershipStatus }) => membershipStatus)
  const confirmedCount = members.filter(({ membershipStatus }) => membershipStatus === 'confirmed').length
  return {
    head: `До встречи ${untilWords(startsAt, now)}`,
    detail: dotted(howToFind, tellsStatus && `подтвердили ${confirmedCount} из ${members.length}`),
  }
}

/** Names the guests who have not confirmed; null when all have. */
export function waitingLine(members: ActivityMember[], hostId: string): string | null {
  // Only the status joined counts as waiting; members with another status, or with none, are not
  // named. The host is left out, being the one who reads the line.
  const waiting = members.filter(({ id, membershipStatus }) => membershipStatus === 'joined' && id !== hostId)
  return waiting.length > 0 ? unansweredLine(waiting) : null
}

export const reminderText = ({ title, startsAt }: Activity): string =>
  `Напоминаю: встреча ${quoted(title)} ${datedWhen(startsAt)}. Подтвердите, пожалуйста, что придёте.`

export interface ClosedReason {
  title: string
  body: string
  canRejoin: boolean
}

const MEMBERS_ONLY = 'Писать в чат могут только участники.'
const CLOSED_TO_ALL = 'Писать в чат больше нельзя.'

/** The meeting was deleted, or has closed behind the user. */
export const GONE: ClosedReason = {
  title: GONE_TITLE,
  body: CLOSED_TO_ALL,
  canRejoin: false,
}

/** Why the user may not write; null while they may. */
export function closedReason(activity: Activity, userId?: string): ClosedReason | null {
  const { status, myMembershipStatus: membership, capacity } = activity
  // Tested first, so a user who left a meeting that was then cancelled reads of the cancellation
  // and gets no way back.
  if (status === 'cancelled') return { title: 'Встречу отменили', body: CLOSED_TO_ALL, canRejoin: false }
  if (membership === 'left') {
    // Seats are counted only while a return is possible: a missing or zero capacity, or a
    // completed meeting, gives 0. With a capacity of 10 and 9 going it is 1, which takes the
    // singular sentence and sets canRejoin.
    const free = capacity && status !== 'completed' ? seatsLeft(activity) : 0
    const seats = free === 1 ? 'Одно место ещё свободно.' : `Мест ещё свободно: ${free}.`
    return { title: 'Вы вышли из встречи', body: free ? `${MEMBERS_ONLY} ${seats}` : MEMBERS_ONLY, canRejoin: free > 0 }
  }
  // Reached only by users who haven't left. A completed meeting stays open to those who joined and
  // to its host; a meeting in any other status falls through to null, even for a user who is not a
  // member.
  if (status === 'completed' && !isJoined(activity) && !isHostOf(activity, userId)) {
    return { title: 'Встреча прошла — чат закрыт', body: MEMBERS_ONLY, canRejoin: false }
  }
  return null
}
