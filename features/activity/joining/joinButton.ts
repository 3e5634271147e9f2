/** What the button at the bottom of an activity's page says, and what a press of it does. */

import { joinLabel } from '@/lib/activities/joining'
import { nounsOf } from '@/lib/activities/rules'
import { standingOf } from '@/lib/activities/standing'
import type { Activity } from '@/lib/records'

interface JoinButton {
  label: string
  spoken?: string
  /** Without it there is nothing to press. */
  press?: 'join' | 'leave' | 'leaveQueue' | 'withdraw'
}

/** The seats kept for friends are free to whoever came by an invitation: `guestRef`. */
export function joinButton(activity: Activity, guestRef?: string): JoinButton {
  const { type, status, waitlistPosition } = activity
  switch (standingOf(guestRef ? { ...activity, heldSeats: 0 } : activity)) {
    case 'rejected':
      return { label: 'Заявка отклонена' }
    case 'pending':
      return { label: 'Заявка отправлена', spoken: 'Отозвать заявку', press: 'withdraw' }
    case 'going':
      return { label: 'Вы идёте ✓', spoken: `Выйти из ${nounsOf(type).genitive}`, press: 'leave' }
    case 'waitlisted': {
      const label = waitlistPosition ? `В очереди ${waitlistPosition}-й` : 'Вы в очереди'
      return { label, spoken: 'Выйти из очереди', press: 'leaveQueue' }
    }
    case 'full':
      // From the start on nobody is called from a queue: a press gets what is free at that moment.
      return { label: status === 'ongoing' ? 'Пойду, если есть место' : joinLabel({ full: true }), press: 'join' }
    case 'invited':
      return { label: 'Принять приглашение', press: 'join' }
    case 'approval':
      return { label: 'Подать заявку', press: 'join' }
    default:
      return { label: joinLabel(), press: 'join' }
  }
}
