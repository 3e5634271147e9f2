/** The wording of a meeting that its page, its cards and its invitations share. */
import { hasDebts } from '../bills/settlement'
import { isGoneOrClosed } from '../client/api'
import { DAY_MS, MINUTE_MS } from '../durations'
import { distanceMeters } from '../geo/geometry'
import type { Activity, ActivityType, Bill, Coordinates, Series, Visibility } from '../records'
import {
  countDays,
  counted,
  datedWhen,
  firstNameOf,
  formatDistance,
  type TimeInput,
  toMs,
  upperFirst,
} from '../text/format'
import { activityLink, displayLink } from '../text/links'
import { quoted } from '../text/quotes'

import { PLACE_TBD_TEXT } from './create/defaults'
import { lastDayTaken } from './phases'
import { nounsOf, opensByLink } from './rules'
import { isFull } from './seats'

const peopleCount = (count: number): string => counted(count, 'человек', 'человека', 'человек')

/** 1,2 км from `me`, or else from where the list was searched. A place that is still to be agreed has none. */
export const distanceLabel = (activity: Activity, me?: Coordinates | null): string | null =>
  activity.placeTbd ? null : formatDistance(me ? distanceMeters(me, activity) : activity.distanceMeters)

// ───────────── For newcomers ─────────────

/** 45 мин, 2 часа, 1,5 часа */
export function durationWords(startsAt: TimeInput, endsAt?: TimeInput | null): string {
  const minutes = endsAt == null ? NaN : Math.round((toMs(endsAt) - toMs(startsAt)) / MINUTE_MS)
  if (!(minutes > 0)) return 'около часа'
  if (minutes < 60) return `${minutes} мин`
  const hours = minutes / 60
  if (Number.isInteger(hours)) return counted(hours, 'час', 'часа', 'часов')
  // Rounded in whole tenths: 2.05 has no exact binary form and would come out as 2,0.
  const tenths = Math.round(minutes / 6)
  return `${Math.floor(tenths / 10)},${tenths % 10} часа`
}

/** Whole days, whatever its hours: 1 день, 3 дня */
const tripWords = (trip: Pick<Activity, 'type' | 'startsAt' | 'endsAt'>): string =>
  counted(countDays(trip.startsAt, lastDayTaken(trip)), 'день', 'дня', 'дней')

type Findable = Pick<Activity, 'howToFind' | 'userPlaceId' | 'userPlace'>

/** At a home it says at which door to knock, which is for its guests alone. */
export function howToFindFor({ howToFind, userPlaceId, userPlace }: Findable): string {
  const isClosedHome = userPlace ? !userPlace.canSee : !!userPlaceId
  return isClosedHome ? '' : (howToFind?.trim() ?? '')
}

function recognitionLine(activity: Findable & Pick<Activity, 'host'>): string {
  const { host } = activity
  const howToFind = howToFindFor(activity)
  if (howToFind) return `Как узнать своих: ${howToFind}`
  const name = firstNameOf(host.name)
  if (!name) return 'В чате встречи можно спросить, где сесть.'
  return `Организатор — ${name}${host.avatarUrl ? ', фото в профиле' : ''}. В чате встречи можно спросить, где сесть.`
}

export function howItWillBe(
  activity: Findable & Pick<Activity, 'host' | 'type' | 'place' | 'startsAt' | 'endsAt'>,
  { omitPlace = false }: { omitPlace?: boolean } = {},
): string[] {
  const { type, place, startsAt, endsAt } = activity
  return [
    recognitionLine(activity),
    ...(omitPlace ? [] : [place.trim() ? `Встречаемся: ${place}` : PLACE_TBD_TEXT]),
    `Длительность — ${type === 'trip' ? tripWords(activity) : durationWords(startsAt, endsAt)}`,
    'Уйти можно в любой момент — это нормально.',
  ]
}

export const showHowItWillBe = (
  { viewerNewcomer, status }: Pick<Activity, 'viewerNewcomer' | 'status'>,
  isHost: boolean,
): boolean =>
  !isHost &&
  status !== 'completed' &&
  status !== 'cancelled' &&
  (viewerNewcomer?.firstMeeting === true || viewerNewcomer?.firstWithHost === true)

const FEW_PEOPLE: Record<number, string | undefined> = {
  2: 'двое',
  3: 'трое',
  4: 'четверо',
  5: 'пятеро',
  6: 'шестеро',
}

function firstTimersLine(count: number): string {
  if (count === 1) return 'Один участник идёт впервые'
  return `${upperFirst(FEW_PEOPLE[count] ?? peopleCount(count))} идут впервые`
}

/** Why one can trust that people will come. */
export function proofLines({
  hostLastMeeting,
  circleFriend,
  firstTimersCount = 0,
}: Pick<Activity, 'hostLastMeeting' | 'circleFriend' | 'firstTimersCount'>): string[] {
  const lines: string[] = []
  if (hostLastMeeting && hostLastMeeting.total > 0) {
    lines.push(`Прошлая встреча организатора: пришли ${hostLastMeeting.came} из ${hostLastMeeting.total}`)
  }
  if (circleFriend?.name) {
    const others = circleFriend.more > 0 ? ` и ещё ${circleFriend.more}` : ''
    lines.push(`Идёт ${circleFriend.name}${others} из вашего круга`)
  }
  if (firstTimersCount > 0) lines.push(firstTimersLine(firstTimersCount))
  return lines
}

// ───────────── Asking first ─────────────

interface Warning {
  title: string
  message: string
  confirm: string
}

export const LEAVE_LABEL = 'Не смогу — отдать место'

/** Аня и ещё 2 рассчитывают на вас; место сразу получит первый из очереди */
export function leaveHint({ host, waitlistCount = 0 }: Activity, going: number): string {
  const name = firstNameOf(host.name)
  // Besides the host and the one who leaves.
  const others = Math.max(0, going - 2)
  const who = name ? `${name}${others > 0 ? ` и ещё ${others}` : ''}` : 'Другие участники'
  const counts = others > 0 || !name ? 'рассчитывают' : 'рассчитывает'
  const next = waitlistCount > 0 ? '; место сразу получит первый из очереди' : ''
  return `${who} ${counts} на вас${next}`
}

/** What it takes to come back to a meeting that one can't simply join again. */
function wayBack(activity: Activity): string | null {
  if (!opensByLink(activity)) return 'Вернуться можно только по новому приглашению.'
  return activity.requiresApproval ? 'Чтобы вернуться, понадобится новая заявка.' : null
}

/**
 * Asked before a seat is given up that others count on, or that can't be taken back; null when one may just leave. For
 * the last seat somebody may have begun to wait since the record was read.
 */
export function leaveQuestion(activity: Activity, nowMs: number = Date.now()): Warning | null {
  const { title, startsAt, status = 'upcoming', host, goingCount = 0, waitlistCount = 0 } = activity
  const isOn = status === 'upcoming' || status === 'ongoing'
  const losses = [waitlistCount > 0 && 'Место сразу получит первый из очереди.', wayBack(activity)].filter(Boolean)
  if (!isOn || !(losses.length > 0 || isFull(activity) || toMs(startsAt) - nowMs <= DAY_MS)) return null

  const name = firstNameOf(host.name) || 'Организатор'
  // Besides the host and the one who leaves.
  const others = goingCount - 2
  const waiting =
    others > 0 ? `${name} и ещё ${peopleCount(others)} рассчитывают на вас.` : `${name} рассчитывает на вас.`
  return {
    title: `Отдать место в ${quoted(title)}?`,
    message: [waiting, ...losses].join('\n'),
    confirm: 'Отдать место',
  }
}

/** What hangs on a meeting, as far as it was read. */
export interface Ties {
  bills?: Bill[]
  series?: Series | null
}

/** A series is stopped on the meeting's page, not in a list. */
export function deletionQuestion(type: ActivityType, { bills = [], series }: Ties, inList = false): Warning {
  const { accusative, dative } = nounsOf(type)
  const loss = hasDebts(bills)
    ? `Участники потеряют доступ к ${dative}, чату и счетам, а рассчитались ещё не все.`
    : `Участники потеряют доступ к ${dative} и чату.`
  const stopFirst = inList
    ? 'Чтобы следующая встреча не появилась сама, сначала остановите серию на странице встречи.'
    : 'Чтобы следующая встреча не появилась сама, сначала остановите серию.'
  return {
    title: `Удалить ${accusative}?`,
    message: ['Это действие нельзя отменить.', loss, series?.active && stopFirst].filter(Boolean).join(' '),
    confirm: 'Удалить',
  }
}

// ───────────── Invitations ─────────────

type Invited = Pick<Activity, 'title' | 'startsAt' | 'place'>

/** «Кофе» — пт 14 мар · 9:30, Кофейня */
export function whatWhenWhere({ title, startsAt, place }: Invited): string {
  const whenWhere = [datedWhen(startsAt), place.trim()].filter(Boolean).join(', ')
  return whenWhere ? `${quoted(title)} — ${whenWhere}` : quoted(title)
}

const guestInviteSentence = (activity: Invited): string => `Я иду на ${whatWhenWhere(activity)}. Пойдёшь со мной?`

export const guestInviteText = (activity: Invited, link: string): string => `${guestInviteSentence(activity)}\n${link}`

export const guestInvitePreview = (activity: Invited & Pick<Activity, 'id'>): { text: string; link: string } => ({
  text: guestInviteSentence(activity),
  link: displayLink(activityLink(activity.id)),
})

export const plusOneInviteText = (activity: Invited, url: string): string =>
  `Я иду на ${whatWhenWhere(activity)}. Держу для тебя место до суток до начала — запишись по ссылке:\n${url}`

export function personalInviteText(name: string | null | undefined, activity: Invited, link: string): string {
  const firstName = firstNameOf(name)
  const greeting = firstName ? `${firstName}, привет!` : 'Привет!'
  return `${greeting} Собираю ${whatWhenWhere(activity)}. Приходи!\n${link}`
}

// ───────────── Getting in ─────────────

export const GONE_TITLE = 'Встреча закрыта или её больше нет'

export type LoadFailure = 'gone' | 'network'

export const activityLoadFailure = (error: unknown): LoadFailure => (isGoneOrClosed(error) ? 'gone' : 'network')

/** null for a public meeting: that needs no word. */
export function visibilityLabel(visibility?: Visibility | null): string | null {
  if (visibility === 'linkOnly') return 'По ссылке'
  return visibility === 'inviteOnly' ? 'Приглашённые' : null
}
