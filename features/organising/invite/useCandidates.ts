import { useState } from 'react'

import { type Invited, inviteInChat } from '@/lib/activities/invitations'
import { inviteCandidates } from '@/lib/activities/organising'
import { useLoad } from '@/lib/async/useLoad'
import type { InviteCandidate } from '@/lib/records'

/** People the viewer may bring to an activity, each with one tap, and who of them has been invited. */
export function useCandidates(activity: Invited, onInvited?: (person: InviteCandidate) => void) {
  const { state, data = [], retry } = useLoad(() => inviteCandidates(activity.id), [activity.id])
  /** By id, whether the invitation made here has gone out with its message. The service tells only of the former. */
  const [isThrough, setIsThrough] = useState<Partial<Record<string, boolean>>>({})

  const note = (person: InviteCandidate, isInvited: boolean) => {
    setIsThrough(before => ({ ...before, [person.id]: isInvited }))
    if (isInvited) onInvited?.(person)
  }

  const invite = async (person: InviteCandidate) => {
    note(person, false)
    note(person, await inviteInChat(activity, person))
  }

  const candidates = data.map(person => ({ ...person, invited: isThrough[person.id] ?? person.invited }))
  return { isLoading: state === 'loading', hasFailed: state === 'failed', retry, candidates, invite }
}
