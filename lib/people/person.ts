/** What every screen does alike with a person. */
import { router } from 'expo-router'

import { notify } from '@/ui/toast/toast'
import type { Person } from '../records'

export const handleOf = ({ nickname }: Pick<Person, 'nickname'>): string | undefined =>
  nickname ? `@${nickname}` : undefined

export const openProfile = (id: string): void => router.push(`/user/${encodeURIComponent(id)}`)

/** Opens a new meeting with these people invited. */
export const gatherPeople = (ids: readonly string[]): void =>
  router.push(`/create?inviteIds=${ids.map(encodeURIComponent).join(',')}`)

export const notifyUnblocked = (name: string): void => notify('Разблокировано', `${name} снова может вам написать.`)
