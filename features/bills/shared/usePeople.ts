/*
 * Joins the given members with profiles that are loaded for payers whom neither the member list
 * nor a bill's own entries can name.
 */
import type { Loading } from '@/lib/async/loader'
import { useLoad } from '@/lib/async/useLoad'
import { unlessGone } from '@/lib/client/api'
import { getProfile } from '@/lib/people/api'
import type { Bill, PersonBasics } from '@/lib/records'

import { entryOf } from './billRules'

/** The meeting's members, and those payers who have left it and share no bill: only their profiles name them. */
export function usePeople(bills: Bill[], { state, data: members = [] }: Loading<PersonBasics[]>): PersonBasics[] {
  const isNamed = (userId: string) =>
    members.some(({ id }) => id === userId) || bills.some(bill => entryOf(bill, userId)?.name)
  // The Set asks once for a payer of several bills, and a bill without a payer asks for nobody.
  const nameless = [...new Set(bills.map(({ createdBy }) => createdBy))].filter(userId => userId && !isNamed(userId))
  const { data: payers = [] } = useLoad(
    async () => {
      const profiles = await Promise.all(nameless.map(userId => unlessGone(getProfile(userId))))
      // An absent profile turns into an empty array, which flatMap drops, so that payer is left
      // out of the result.
      return profiles.flatMap(profile => profile?.user ?? [])
    },
    nameless,
    { enabled: state !== 'loading' && nameless.length > 0 },
  )
  return [...members, ...payers]
}
