/*
 * Tests the circle's rules as pure functions on one fixed set of lists. The first test reads the
 * standings from the rows before and after somebody is asked; the second applies two accepted
 * requests in turn and looks at the resulting lists.
 */
import type { CircleLists, Person } from '@/lib/records'

import { circleRows, withAnswer, withAsked } from './circleRules'

/**
 * The cast lets a person consist of the two fields given here; without a name the id serves as
 * one.
 */
const person = (id: string, name = id) => ({ id, name }) as Person
const request = (id: string, name: string) => ({ id: `request-${id}`, user: person(id, name) })

const anna = request('anna', 'Анна')
const elka = request('elka', 'Ёлка')
/**
 * Boris is linked, met and asked at once, which tests that being linked outweighs the rest. Vera
 * is met and asked, Gleb only met.
 */
const CIRCLE: CircleLists = {
  linked: [person('zoya', 'Зоя'), person('boris', 'Борис')],
  met: [person('boris'), person('vera'), person('gleb')],
  incoming: [anna, elka],
  outgoing: [request('vera', 'Вера'), request('boris', 'Борис')],
}

/**
 * The empty array makes `flatMap` drop headings and requests, so only people remain, in row order.
 */
const standingsIn = (circle: CircleLists) =>
  circleRows(circle).flatMap(row => (row.kind === 'person' ? `${row.person.id} ${row.standing}` : []))

test('only those who are neither in the circle nor asked can be asked', () => {
  // Boris appears twice, once from `linked` and once from `met`, and is `linked` both times.
  const before = ['zoya linked', 'boris linked', 'boris linked', 'vera asked']
  expect(standingsIn(CIRCLE)).toEqual([...before, 'gleb met'])
  expect(standingsIn(withAsked(CIRCLE, person('gleb')))).toEqual([...before, 'gleb asked'])
})

test('whoever is accepted stands among the others by name', () => {
  const answers = [anna, elka].map(request => ({ request, accepts: true }))
  const { incoming, linked } = answers.reduce(withAnswer, CIRCLE)
  expect(incoming).toEqual([])
  // Ё has a lower character code than А, so a plain string comparison would put Ёлка first. The
  // expected place after Борис needs a comparison by the alphabet. Зоя stood before Борис in the
  // fixture, so the whole list is put in order.
  expect(linked.map(({ name }) => name)).toEqual(['Анна', 'Борис', 'Ёлка', 'Зоя'])
})
