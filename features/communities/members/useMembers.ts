import { useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { useLoad } from '@/lib/async/useLoad'
import { isRefusal } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import {
  addCommunityMembers,
  decideCommunityRequest,
  getCommunity,
  listCommunityMembers,
  removeCommunityMember,
} from '@/lib/communities/api'
import { canEdit } from '@/lib/people/rights'
import { useOnPush } from '@/lib/push/useOnPush'
import type { CommunityMember, PersonBasics } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

async function readMembers(id: string) {
  const [entries, { myRole }] = await Promise.all([listCommunityMembers(id, { pending: true }), getCommunity(id)])
  return { entries, myRole }
}

/**
 * A community's members and requests, and what its editors do about them. Each action tells whether it went through. The
 * list of a big community takes long to load: it is changed here, and loaded anew only when the service refuses.
 */
export function useMembers(id: string) {
  const userId = useAuth().user?.id
  const loaded = useLoad(() => readMembers(id), [id], { once: true })
  useOnPush(loaded.reload)
  const [busyId, setBusyId] = useState<string>()
  const isEditor = canEdit(loaded.data?.myRole)

  /** `joins` says whether the person is a member afterwards. */
  async function actOn(person: PersonBasics, joins: boolean, send: () => Promise<void>): Promise<boolean> {
    setBusyId(person.id)
    let isDone = false
    try {
      await send()
      isDone = true
      const member: CommunityMember = { ...person, communityRole: 'member', status: 'joined' }
      loaded.update(({ entries, myRole }) => {
        const others = entries.filter(({ id }) => id !== person.id)
        return { entries: joins ? [...others, member] : others, myRole }
      })
    } catch (error) {
      notifyFailure('Не получилось', error)
      // Another editor was faster, or the viewer is one no more.
      if (isRefusal(error)) await loaded.reload()
    }
    setBusyId(undefined)
    return isDone
  }

  const add = (person: PersonBasics) =>
    actOn(person, true, async () => {
      const { added } = await addCommunityMembers(id, [person.id])
      if (added) notify('Добавили', `${person.name} теперь в сообществе и видит его чат.`)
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
      actOn(person, approve, () => decideCommunityRequest(id, person.id, approve)),
    remove: (person: PersonBasics) => actOn(person, false, () => removeCommunityMember(id, person.id)),
  }
}
