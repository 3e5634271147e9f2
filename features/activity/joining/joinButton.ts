/** What the button at the bottom of an activity's page says, and what a press of it does. */

import { joinLabel } from '@/lib/activities/joining'
import { type ActivityView, nounsOf } from '@/lib/activities/rules'
import type { Activity } from '@/lib/records'

interface JoinButton {
  label: string
  spoken: string
  /** Without it there is nothing to press. */
  press?: 'join' | 'joinAndPropose' | 'leave' | 'leaveQueue' | 'withdraw'
  /** The viewer has no way in any more, or needs none. */
  settled: boolean
}

type Facts = Pick<Activity, 'type' | 'requiresApproval' | 'waitlistPosition'>

export function joinButton(activity: Facts, view: ActivityView): JoinButton {
  const { joined, pending, rejected, waitlisted } = view
  const [label, spoken = label] = wordsOf(activity, view)
  return { label, spoken, press: pressOf(activity, view), settled: joined || pending || rejected || waitlisted }
}

function wordsOf({ type, requiresApproval, waitlistPosition }: Facts, view: ActivityView): [string, string?] {
  if (view.rejected) return ['Заявка отклонена']
  if (view.pending) return ['Заявка отправлена', 'Отозвать заявку']
  if (view.joined) return ['Вы идёте ✓', `Выйти из ${nounsOf(type).genitive}`]
  if (view.waitlisted) {
    return [waitlistPosition ? `В очереди ${waitlistPosition}-й` : 'Вы в очереди', 'Выйти из очереди']
  }
  if (view.full) return [joinLabel({ full: true })]
  if (view.invited) return ['Принять приглашение']
  if (requiresApproval) return ['Подать заявку']
  return [joinLabel()]
}

function pressOf({ type, requiresApproval }: Facts, view: ActivityView): JoinButton['press'] {
  if (view.rejected) return undefined
  if (view.waitlisted) return 'leaveQueue'
  if (view.joined) return 'leave'
  if (view.pending) return 'withdraw'
  // Whoever is sure of a seat is asked at once what they would like to talk about.
  const isIn = !view.full && type !== 'trip' && (!requiresApproval || view.invited)
  return isIn ? 'joinAndPropose' : 'join'
}
