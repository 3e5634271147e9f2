import { friendsText, shownLink } from './invitation'

test.each([
  ['Парк', ', Парк'],
  ['', ''],
  [null, ''],
])('a meeting at %j is told without a hole', (place, told) => {
  const startsAt = new Date(2025, 2, 14, 19).toISOString()
  expect(friendsText({ title: 'Кофе', startsAt, place: place as string })).toBe(
    `Я собираю людей: «Кофе», пт 14 мар · 19:00${told}. Приходи — вот ссылка.`,
  )
})

test('the link is shown without its scheme and query', () => {
  expect(shownLink('https://example.com/i/abc?utm_medium=share')).toBe('example.com/i/abc')
})
