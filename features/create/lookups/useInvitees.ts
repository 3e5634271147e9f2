import { useState } from 'react'

import { typedNickname } from '@/lib/account/nicknameCheck'
import { useSearch } from '@/lib/async/search'
import { useLoad } from '@/lib/async/useLoad'
import { withoutKnown } from '@/lib/async/usePages'
import { isGoneOrClosed } from '@/lib/client/api'
import { notifyRefusal } from '@/lib/client/problems'
import { getProfile } from '@/lib/people/api'
import { searchPeople } from '@/lib/people/circle'
import { pickPhoneContact } from '@/lib/people/phoneContact'
import type { Person, PersonBasics } from '@/lib/records'
import { folded } from '@/lib/text/folded'
import { notify } from '@/ui/toast/toast'

import type { ActivityForm, ChangeForm } from '../form/activityForm'
import { withPerson } from '../form/choices'

export type InviteeSearch = ReturnType<typeof useInvitees>

/** Leaves out who is gone or closed to the host. Who only could not be read is still to be invited. */
async function getPeople(ids: string[]): Promise<{ people: PersonBasics[]; unreadIds: string[] }> {
  const unreadIds: string[] = []
  const read = (id: string) =>
    getProfile(id).catch(error => {
      if (!isGoneOrClosed(error)) unreadIds.push(id)
      return null
    })
  const profiles = await Promise.all([...new Set(ids)].map(read))
  return { people: profiles.flatMap(profile => profile?.user ?? []), unreadIds }
}

const isFriend = ({ circle }: Person): boolean => circle === 'linked'

/** The ways onto the list of those invited: named by a link or a repeat, found by name, or from the phone's contacts. */
export function useInvitees({ inviteIds, invitees }: ActivityForm, change: ChangeForm) {
  useLoad(() => getPeople(inviteIds), inviteIds, {
    once: true,
    onResume: true,
    enabled: inviteIds.length > 0,
    // The host may have added somebody meanwhile.
    onLoaded: ({ people, unreadIds }) =>
      change(form => ({ invitees: form.invitees.reduce(withPerson, people), inviteIds: unreadIds })),
  })

  const [query, setQuery] = useState('')
  const { items, found: listed = [], loading, failed, retry } = useSearch(query, searchPeople)

  const addInvitee = (person: PersonBasics) => {
    change(form => ({ invitees: withPerson(form.invitees, person) }))
    setQuery(current => (current === query ? '' : current))
  }

  /** A press may come before the search has begun, or after it has failed. */
  const findTyped = async () => (loading || failed ? searchPeople(query.trim()) : items)

  /** People type a friend's whole name and go on. Many go by a first name alone, which strangers bear, too. */
  const takeTyped = async () => {
    const isMeant = (person: Person) => isFriend(person) && folded(person.name) === folded(query.trim())
    const [friend, namesake] = (await findTyped().catch(() => [])).filter(isMeant)
    if (friend && !namesake) addInvitee(friend)
  }

  /** Whoever is invited reads the address: a stranger has to be named by their nickname, or pressed. */
  const submitQuery = async () => {
    const nickname = typedNickname(query)
    if (!nickname) return
    let found
    try {
      found = await findTyped()
    } catch (error) {
      return notifyRefusal('Не удалось выполнить поиск', error)
    }
    if (found.length === 0) return notify('Пользователь не найден', 'Проверьте имя или ник и попробуйте ещё раз.')
    const [friend, otherFriend] = withoutKnown(found, invitees).filter(isFriend)
    const person =
      friend && !otherFriend ? friend : found.find(other => folded(other.nickname ?? '') === folded(nickname))
    if (person) addInvitee(person)
    else if (failed) retry()
  }

  const addByPhone = async () => {
    const contact = await pickPhoneContact()
    if (!contact) return
    const { name, phone } = contact
    const invitee = { id: `tel:${phone}`, name: name.trim() || phone, phone } as const
    change(form => ({ phoneInvitees: withPerson(form.phoneInvitees, invitee) }))
  }

  return { query, setQuery, results: withoutKnown(listed, invitees), addInvitee, takeTyped, submitQuery, addByPhone }
}
