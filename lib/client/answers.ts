/** Takes records and lists out of the service's answers, which may lack what their types promise. */
import { badAnswer } from './api'

/** The record under the key, or the answer itself when no key is given. Without it the call has failed. */
export function recordFrom<Answer>(answer: Answer): NonNullable<Answer>
export function recordFrom<Answer, Key extends keyof NonNullable<Answer>>(
  answer: Answer,
  key: Key,
): NonNullable<NonNullable<Answer>[Key]>
export function recordFrom(answer: Record<string, unknown> | undefined, key?: string): unknown {
  const record = key === undefined ? answer : answer?.[key]
  if (typeof record !== 'object' || !record || Object.keys(record).length === 0) throw badAnswer()
  return record
}

/** Lists of the service come bare or under a key, depending on its age. */
export type ListAnswer<Item, Key extends string> = Item[] | Partial<Record<Key, Item[]>> | null | undefined

/** The list itself, else the one under the first of the keys that holds one. */
export function findList<Item, Key extends string>(answer: ListAnswer<Item, Key>, ...keys: Key[]): Item[] | undefined {
  if (Array.isArray(answer)) return answer
  return keys.map(key => answer?.[key]).find(Array.isArray)
}

/** The same, and an empty list for an answer without one. */
export const listFrom = <Item, Key extends string>(answer: ListAnswer<Item, Key>, ...keys: Key[]): Item[] =>
  findList(answer, ...keys) ?? []

/** An answer with lists beside its other fields: those of the named ones that it lacks are empty. */
export const withLists = <Answer extends object>(answer: Answer, ...keys: (keyof Answer)[]): Answer => ({
  ...Object.fromEntries(keys.map(key => [key, []])),
  ...answer,
})
