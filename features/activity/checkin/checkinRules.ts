/** When the door opens, who counts as present there, and what the host is told of a scan. */
import { hadCheckedIn } from '@/lib/activities/checkIn'
import { meetingPhase } from '@/lib/activities/phases'
import { wasThere } from '@/lib/activities/roster'
import { ApiError } from '@/lib/client/api'
import { NO_CONNECTION, problemMessage } from '@/lib/client/problems'
import { MINUTE_MS } from '@/lib/durations'
import type { ActivityMember } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatWhen, type TimeInput, toMs } from '@/lib/text/format'

/** How long before the start check-in opens. */
const CHECKIN_EARLY_MIN = 30

/** null once check-in is open. */
export function checkinOpensAt(startsAt: TimeInput, nowMs: number = Date.now()): Date | null {
  const opensMs = toMs(startsAt) - CHECKIN_EARLY_MIN * MINUTE_MS
  return nowMs < opensMs ? new Date(opensMs) : null
}

export function checkinHead(
  startsAt: TimeInput,
  endsAt: TimeInput | null | undefined,
  now: Date,
): { strip: string; kicker: string } {
  const isStarting = meetingPhase(startsAt, endsAt, now) === 'now' && now.getTime() - toMs(startsAt) <= 30 * MINUTE_MS
  return { strip: formatWhen(startsAt, now).toUpperCase(), kicker: isStarting ? 'Начинаем' : 'Кто пришёл' }
}

/** Whether leaving the check-in can go back to the activity's page, or has to open it. */
export const checkinBackTarget = (
  below: { name: string; params?: { id?: unknown } } | undefined,
  activityId: string,
): 'back' | 'activity' =>
  below?.name.startsWith('activity/[id]') && below.params?.id === activityId ? 'back' : 'activity'

/** The host's word on somebody. */
export interface Mark {
  attended: boolean
  /** The person had checked in by then. */
  hadCheckedIn: boolean
}

/** Taken for absent, perhaps by a stray tap, and checked in after that. */
export const hasComeSince = ({ checkedIn }: ActivityMember, mark?: Mark): boolean =>
  mark?.attended === false && !mark.hadCheckedIn && checkedIn === true

/**
 * Whoever checks in after they were marked as absent here has come after all. Of other marks nobody knows which came
 * first: what is stored shows, and one tap mends it.
 */
export const isPresent = (member: ActivityMember, hostId?: string, mark?: Mark): boolean =>
  mark ? mark.attended || hasComeSince(member, mark) : wasThere(member, hostId)

/** Present, and no organiser has said so, or has said otherwise since. */
export const awaitsMark = (member: ActivityMember, hostId?: string, mark?: Mark): boolean =>
  hasComeSince(member, mark) || (member.attended == null && isPresent(member, hostId, mark))

/** The first-timer to look out for; once all are in, the first of them. */
export function newcomerOf(
  people: ActivityMember[],
  presentIds: ReadonlySet<string>,
  hostId?: string,
): ActivityMember | undefined {
  const newcomers = people.filter(({ id, firstTimer }) => firstTimer && id !== hostId)
  return newcomers.find(({ id }) => !presentIds.has(id)) ?? newcomers[0]
}

type Traits = Partial<Record<'isHost' | 'inCircle' | 'firstTimer' | 'present', boolean>>

/** Two remarks at most fit under a face. */
export function faceCaption({ isHost, inCircle, firstTimer, present }: Traits): string {
  if (isHost) return 'ведёт'
  const remarks = [inCircle && 'ваш круг', firstTimer && 'впервые', !present && 'ещё нет']
  return dotted(...remarks.filter(Boolean).slice(0, 2))
}

const SCAN_FAILURES: Partial<Record<string, string>> = {
  ALREADY_CHECKED_IN: 'Приход уже отмечен',
  QR_INVALID: 'Код неверный или истёк. Попросите гостя открыть «Мой QR» заново.',
  NOT_MEMBER: 'Гость не участник этой встречи.',
  FORBIDDEN: 'Отмечать приход может только организатор встречи.',
  NETWORK: NO_CONNECTION,
  CANCELED: NO_CONNECTION,
}

/** `ok`: the guest is checked in all the same. */
export function describeScanFailure(error: unknown): { ok: boolean; text: string } {
  const code = error instanceof ApiError ? error.code : ''
  return {
    ok: hadCheckedIn(error),
    text: SCAN_FAILURES[code] ?? (problemMessage(error) || 'Не удалось отметить приход.'),
  }
}
