import { useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { succeeds } from '@/lib/async/succeeds'
import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import {
  addCommunityMembers,
  decideCommunityRequest,
  getCommunity,
  listCommunityMembers,
  removeCommunityMember,
} from '@/lib/communities/api'
import { canEdit } from '@/lib/people/rights'
import type { CommunityMember, PersonBasics } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

async function readMembers(id: string) {
  const [entries, { myRole }] = await Promise.all([listCommunityMembers(id, { pending: true }), getCommunity(id)])
  return { entries, myRole }
}

/** A community's members and requests, and what its editors do about them. Each action tells whether it went through. */
export function useMembers(id: string) {
  const userId = useAuth().user?.id
  const loaded = useLoad(() => readMembers(id), [id], { onFocus: true })
  const [busyId, setBusyId] = useState<string>()
  const isEditor = canEdit(loaded.data?.myRole)

  async function actOn(person: PersonBasics, send: () => Promise<void>): Promise<boolean> {
    setBusyId(person.id)
    const isDone = await succeeds(send(), error => notifyFailure('Не получилось', error))
    // Busy until the list is read again: it would offer the same once more.
    if (isDone) await loaded.reload()
    setBusyId(undefined)
    return isDone
  }

  const add = (person: PersonBasics) =>
    actOn(person, async () => {
      const { added } = await addCommunityMembers(id, [person.id])
      if (added) notify('Добавлен', `${person.name} теперь в сообществе и видит его чат.`)
      else notify('Уже в составе', `${person.name} и так состоит.`)
    })

  return {
    loaded,
    isEditor,
    /** Nobody removes the owner, and one leaves from the community's page. */
    mayRemove: (member: CommunityMember) => isEditor && member.communityRole !== 'owner' && member.id !== userId,
    busyId,
    add,
    decide: (person: PersonBasics, approve: boolean) =>
      actOn(person, () => decideCommunityRequest(id, person.id, approve)),
    remove: (person: PersonBasics) => actOn(person, () => removeCommunityMember(id, person.id)),
  }
}
