import { useSearch } from '@/lib/async/search'
import { searchPeople } from '@/lib/people/circle'
import type { CircleState, Person } from '@/lib/records'

/** The people found for what somebody types, each with their relation to the viewer. */
export function usePeopleSearch(text: string, minLength?: number) {
  const { items: people, idle, loading, failed, update, retry } = useSearch<Person>(text, searchPeople, minLength)
  const onStateChange = (personId: string, circle: CircleState) =>
    update(found => found.map(person => (person.id === personId ? { ...person, circle } : person)))
  return { people, idle, loading, failed, retry, onStateChange }
}
