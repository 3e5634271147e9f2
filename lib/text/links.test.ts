/*
 * Checks the links that the app writes, finds in texts, shortens for display and opens, and that
 * sharing goes on when the service fails to prepare its data.
 */
import { fakeRequests } from '@/test/fakeRequests'

import { activityLink, displayLink, fetchActivityShare, isLinkable, isUuid, poiHref, URL_RE } from './links'

const ID = '3f2504e0-4f89-41d3-9a0c-0305e82c3301'

// Exactly one slash may stand between origin and path. `URLSearchParams` writes blanks as "+", and
// without a `ref` the query ends at `share`.
test('writes public links with their origin', () => {
  const link = activityLink(ID, 'Маша и К')
  expect(link).toMatch(/[^/]\/a\/3f2504e0-4f89-41d3-9a0c-0305e82c3301\?utm_source=other&utm_medium=share&ref=/)
  expect(link).toMatch(/ref=%D0%9C%D0%B0%D1%88%D0%B0\+%D0%B8\+%D0%9A$/)
  expect(activityLink(ID)).toMatch(/utm_medium=share$/)
})

test.each([
  [ID, true],
  [ID.toUpperCase(), true],
  [ID.replaceAll('-', ''), false],
  [`{${ID}}`, false],
  [`${ID}\n`, false],
  [undefined, false],
])('isUuid(%j) is %s', (value, expected) => {
  expect(isUuid(value)).toBe(expected)
})

// `URL_RE` has one capturing group, so `split` keeps the links among the pieces and joining them
// restores the text. A bracket pair inside a link stays; a closing bracket opened before it
// doesn't.
test.each([
  ['Смотри HTTPS://a.ru/б?в=1, или «www.b.ru», и a.ru', ['HTTPS://a.ru/б?в=1', 'www.b.ru']],
  ['Афиша (https://a.ru/events), билеты (там же: www.b.ru).', ['https://a.ru/events', 'www.b.ru']],
  ['https://a.ru/Ёж_(фильм), (https://a.ru/Ёж_(фильм)_2)', ['https://a.ru/Ёж_(фильм)', 'https://a.ru/Ёж_(фильм)_2']],
  ['www... какой там был сайт?', []],
])('finds the links of «%s»', (text, links) => {
  const pieces = text.split(URL_RE)
  expect(pieces.filter(isLinkable)).toEqual(links)
  expect(pieces.join('')).toBe(text)
})

// Only segments of nine or more hex digits and dashes are cut: `deadbeef` has eight, and
// `deadbeefs` has a letter that is no hex digit.
test.each([
  [`https://velmora.app/a/${ID}?utm_source=other`, 'velmora.app/a/3f2504e0…'],
  ['vl-app://velmora.app/list/deadbeef//#top', 'velmora.app/list/deadbeef'],
  ['www.b.ru/deadbeefs', 'www.b.ru/deadbeefs'],
])('shows %s as %s', (link, shown) => {
  expect(displayLink(link)).toBe(shown)
})

test('opens a place by its id, else by the activity, its name and position', () => {
  const activity = { id: ID, place: 'Чай & кофе', lat: 55.75, lng: -0.1 }
  const query = '?name=%D0%A7%D0%B0%D0%B9%20%26%20%D0%BA%D0%BE%D1%84%D0%B5&lat=55.75&lng=-0.1'
  expect(poiHref({ ...activity, placeId: 'g/7' })).toBe(`/poi/g%2F7${query}`)
  expect(poiHref({ ...activity, placeId: null })).toBe(`/poi/${ID}${query}`)
})

test.each([{ status: 503 }, 'silence'] as const)('soon does without the share data: %j', async outcome => {
  jest.useFakeTimers()
  fakeRequests().next(outcome)
  const onAnswer = jest.fn()
  // Not awaited here, since the faked clock has to be moved on first.
  void fetchActivityShare(ID).then(onAnswer)
  await jest.advanceTimersByTimeAsync(4000)
  expect(onAnswer).toHaveBeenCalledWith(null)
})
