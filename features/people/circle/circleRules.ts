/** The circle as rows of a list, and what an answer to a request does to it. */
import type { CircleLists, Person } from '@/lib/records'

type CircleRequest = CircleLists['incoming'][number]

export interface Answer {
  request: CircleRequest
  accepts: boolean
}

/** Where somebody stands with the user; a refused request looks like any other that was sent. */
export type Standing = 'linked' | 'asked' | 'met'

export type CircleRow = { key: string } & (
  | { kind: 'heading'; title: string }
  | { kind: 'request'; request: CircleRequest }
  | { kind: 'person'; person: Person; standing: Standing }
)

const section = (title: string, rows: CircleRow[]): CircleRow[] =>
  rows.length > 0 ? [{ key: title, kind: 'heading', title }, ...rows] : []

export function circleRows({ incoming, linked, met, outgoing }: CircleLists): CircleRow[] {
  const standings = new Map<string, Standing>()
  for (const { user } of outgoing) standings.set(user.id, 'asked')
  for (const { id } of linked) standings.set(id, 'linked')

  const requestRow = (request: CircleRequest): CircleRow => ({ key: request.id, kind: 'request', request })
  // One person can stand in both sections.
  const personRows = (list: string, people: Person[]) =>
    people.map((person): CircleRow => {
      const standing = standings.get(person.id) ?? 'met'
      return { key: `${list}:${person.id}`, kind: 'person', person, standing }
    })

  return [
    ...section('Заявки', incoming.map(requestRow)),
    ...section('В круге', personRows('linked', linked)),
    ...section('Вместе на встречах', personRows('met', met)),
  ]
}

const without = <Item extends { id: string }>(items: Item[], id: string): Item[] => items.filter(item => item.id !== id)

export const withAnswer = (circle: CircleLists, { request: { id, user }, accepts }: Answer): CircleLists => ({
  ...circle,
  incoming: without(circle.incoming, id),
  linked: accepts
    ? [...without(circle.linked, user.id), user].sort((a, b) => a.name.localeCompare(b.name, 'ru'))
    : circle.linked,
})

/** The service doesn't tell the new request's id, and nothing here needs it. */
export const withAsked = (circle: CircleLists, user: Person): CircleLists => ({
  ...circle,
  outgoing: [...circle.outgoing, { id: user.id, user }],
})
