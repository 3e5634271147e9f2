/** Lists of the service come bare or under a key, depending on its age. */
export type ListAnswer<Item, Key extends string> = Item[] | Partial<Record<Key, Item[]>> | null | undefined

/** The list itself, else the one under the first of the keys that holds one, else an empty list. */
export function listFrom<Item, Key extends string>(answer: ListAnswer<Item, Key>, ...keys: Key[]): Item[] {
  if (Array.isArray(answer)) return answer
  return keys.map(key => answer?.[key]).find(Array.isArray) ?? []
}
