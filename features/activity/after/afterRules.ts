/** How a past meeting is told: its faces, its bills and its marks in a few words each. */
import { wasThere } from '@/lib/activities/roster'
import { allSettled, awaitingConfirm, myDebts } from '@/lib/bills/settlement'
import type { ActivityMember, Bill, Recap } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf, formatMoney } from '@/lib/text/format'
import { faceLetters } from '@/ui/faces/faceLetters'
import type { Face } from '@/ui/faces/FaceRow'

interface Onlooker {
  meId?: string
  hostId: string
  circleIds: string[]
  /** Only those who mark attendance learn who was new and who stayed away. */
  canEdit: boolean
  /** Somebody has been marked or has checked in. */
  isMarked: boolean
}

export function pastFace(member: ActivityMember, { meId, hostId, circleIds, canEdit, isMarked }: Onlooker): Face {
  const { id, name, initials, avatarUrl, membershipStatus, firstTimer } = member
  const isHost = id === hostId
  const isMissing = canEdit && isMarked && !wasThere(member, hostId)
  const hostCaption = id === meId ? 'ведёте' : 'ведёт'
  return {
    id,
    name: id === meId ? 'Вы' : firstNameOf(name),
    // The face would take its letter from «Вы».
    initials: faceLetters({ name, initials }),
    avatarUrl,
    role: dotted(
      isHost ? hostCaption : circleIds.includes(id) && 'ваш круг',
      canEdit && !isHost && firstTimer && 'впервые',
      isMissing && 'не\u00a0было',
    ),
    confirmed: isMarked ? !isMissing : isHost || membershipStatus === 'confirmed',
    slot: isMissing ? faceLetters(member) : undefined,
  }
}

/** What the viewer most needs to know of the bills; null without any. */
export function billsLine(bills: Bill[], meId = ''): string | null {
  const [first] = bills
  if (!first) return null
  const debts = myDebts(bills, meId).map(({ amount, currency }) => formatMoney(amount, currency))
  if (debts.length > 0) return `Счёт: вы должны ${debts.join(' + ')}`
  const waiting = awaitingConfirm(bills, meId)
  if (waiting > 0) return `Счёт: ждут подтверждения · ${waiting}`
  if (allSettled(bills)) return 'Счёт: все рассчитались'
  return bills.length === 1 ? `Счёт: ${first.title || 'расход'}` : `Счёт: расходов ${bills.length}`
}

const withComma = (value: number): string => String(value).replace('.', ',')

/** оценка 4,67 · разобрали 3 из 5; null while nobody has looked back. */
export const debriefsLine = ({ avgRating, debriefs }: Recap): string | null =>
  debriefs.completed > 0
    ? dotted(avgRating != null && `оценка ${withComma(avgRating)}`, `разобрали ${debriefs.completed} из ${debriefs.of}`)
    : null

/** To one decimal, halves upwards: `toFixed` would make 4,3 of 4.35. */
export const averageLabel = (average: number | null): string =>
  average == null ? '—' : withComma(Math.round(average * 10) / 10)
