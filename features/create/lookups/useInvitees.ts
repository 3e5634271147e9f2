import { useState } from 'react'

import { useSearch } from '@/lib/async/search'
import { useLoad } from '@/lib/async/useLoad'
import { withoutKnown } from '@/lib/async/usePages'
import { getProfile } from '@/lib/people/api'
import { searchPeople } from '@/lib/people/circle'
import { pickPhoneContact } from '@/lib/people/phoneContact'
import type { PersonBasics } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

import type { ActivityForm, ChangeForm } from '../form/activityForm'
import { withPerson } from '../form/choices'

export type InviteeSearch = ReturnType<typeof useInvitees>

/** Who can't be read is left out. */
async function getPeople(ids: string[]): Promise<PersonBasics[]> {
  const profiles = await Promise.all([...new Set(ids)].map(id => getProfile(id).catch(() => null)))
  return profiles.flatMap(profile => profile?.user ?? [])
}

/** The ways onto the list of those invited: named by a link or a repeat, found by name, or from the phone's contacts. */
export function useInvitees({ inviteIds, invitees }: ActivityForm, change: ChangeForm) {
  useLoad(() => getPeople(inviteIds), inviteIds, {
    once: true,
    enabled: inviteIds.length > 0,
    // The host may have added somebody meanwhile.
    onLoaded: named => change(form => ({ invitees: form.invitees.reduce(withPerson, named), inviteIds: [] })),
  })

  const [query, setQuery] = useState('')
  const { items, loading } = useSearch<PersonBasics>(query, searchPeople)

  const addInvitee = (person: PersonBasics) => {
    change(form => ({ invitees: withPerson(form.invitees, person) }))
    setQuery(current => (current === query ? '' : current))
  }

  const submitQuery = async () => {
    const name = query.trim()
    if (!name) return
    // The key may be pressed before the search has begun.
    const found = loading ? await searchPeople(name).catch(() => []) : items
    // Whoever is on the list already comes last, but is no stranger.
    const known = [...withoutKnown(found, invitees), ...found]
    const person = known.find(other => other.name.toLowerCase() === name.toLowerCase()) ?? known[0]
    if (person) addInvitee(person)
    else notify('Пользователь не найден', 'Проверьте имя или ник и попробуйте ещё раз.')
  }

  const addByPhone = async () => {
    const contact = await pickPhoneContact()
    if (!contact) return
    const { name, phone } = contact
    const invitee = { id: `tel:${phone}`, name: name.trim() || phone, phone } as const
    change(form => ({ phoneInvitees: withPerson(form.phoneInvitees, invitee) }))
  }

  return { query, setQuery, results: withoutKnown(items, invitees), addInvitee, submitQuery, addByPhone }
}
