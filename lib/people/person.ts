/** What every screen does alike with a person. */
import { router } from 'expo-router'

import { notify } from '@/ui/toast/toast'
import type { Person } from '../records'
import { dotted } from '../text/dotted'
import { circleLabel } from './circle'

export const handleOf = ({ nickname }: Pick<Person, 'nickname'>): string | undefined =>
  nickname ? `@${nickname}` : undefined

/** Under the name of somebody who was searched for: many go by a first name alone. */
export const whichPerson = (person: Person): string =>
  dotted(person.circle === 'linked' && circleLabel(person.circle), handleOf(person))

export const openProfile = (id: string): void => router.push(`/user/${encodeURIComponent(id)}`)

/** Opens a new meeting with these people invited. */
export const gatherPeople = (ids: readonly string[]): void =>
  router.push(`/create?inviteIds=${ids.map(encodeURIComponent).join(',')}`)

export const notifyUnblocked = (name: string): void => notify('Разблокировано', `${name} снова может вам написать.`)
