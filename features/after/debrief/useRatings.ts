import { useState } from 'react'

import { rateParticipant } from '@/lib/activities/after/debriefs'
import { createQueue } from '@/lib/async/inOrder'
import type { DebriefView } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

/** What the user thinks of the others. A rating is sent as it is given; the service can't take one back, nor does this. */
export function useRatings({ activity, myReviews }: DebriefView) {
  const [ratings, setRatings] = useState<Record<string, number | null>>(() =>
    Object.fromEntries(myReviews.map(({ targetUserId, rating }) => [targetUserId, rating])),
  )
  const [inOrder] = useState(createQueue)

  const rate = (userId: string, rating: number | null) => {
    if (rating === null) return
    setRatings(held => ({ ...held, [userId]: rating }))
    inOrder(() => rateParticipant(activity.id, userId, rating)).catch(() => {
      notify('Оценка не сохранилась', 'Проверьте связь — можно поставить ещё раз.')
      // Another rating may have been given meanwhile.
      setRatings(held => (held[userId] === rating ? { ...held, [userId]: null } : held))
    })
  }

  return { ratings, rate }
}
