import { formatWhen } from '@/lib/text/format'

import { friendsText, shownLink } from './invitation'

test.each([
  ['Парк', ', Парк'],
  ['', ''],
  [null, ''],
])('a meeting at %j is told without a hole', (place, told) => {
  const startsAt = '2025-03-14T16:00:00Z'
  expect(friendsText({ title: 'Кофе', startsAt, place: place as string })).toBe(
    `Я собираю людей: «Кофе», ${formatWhen(startsAt)}${told}. Приходи — вот ссылка.`,
  )
})

test('the link is shown without its scheme and query', () => {
  expect(shownLink('https://example.com/i/abc?utm_medium=share')).toBe('example.com/i/abc')
})
