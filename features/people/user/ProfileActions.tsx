/*
 * Picks the buttons for a profile: unblocking alone when the person is blocked, editing alone on
 * one's own profile, otherwise writing and inviting.
 */
import { router } from 'expo-router'

import { gatherPeople } from '@/lib/people/person'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'

import type { Contact } from './useContact'

interface Props {
  id: string
  isSelf: boolean
  /** The two will meet anyway: then talking comes before inviting. */
  meetsSoon: boolean
  contact: Contact
}

export function ProfileActions({ id, isSelf, meetsSoon, contact }: Props) {
  const { isBlocked, busy } = contact
  if (isBlocked)
    return <SecondaryAction size="lg" label="Разблокировать" loading={busy} onPress={contact.toggleBlock} />
  if (isSelf) {
    return <SecondaryAction size="lg" label="Редактировать профиль" onPress={() => router.push('/profile/edit')} />
  }

  // Both are plain sets of props, so the two actions can swap places: with meetsSoon writing is
  // the primary button, without it inviting is. Only writing shows the busy state, as inviting
  // doesn't go through `contact`.
  const write = { label: 'Написать', loading: busy, onPress: contact.write }
  const invite = { label: 'Позвать на встречу', onPress: () => gatherPeople([id]) }
  return (
    <>
      <PrimaryAction size="lg" {...(meetsSoon ? write : invite)} />
      <SecondaryAction size="lg" {...(meetsSoon ? invite : write)} />
    </>
  )
}
