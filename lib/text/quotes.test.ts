import { nestQuotes, quoted } from './quotes'

test.each([
  ['Кофе', '«Кофе»'],
  ['«Каркассон» и пирог', '«„Каркассон“ и пирог»'],
  ['Читаем «Войну» и «Мир»', '«Читаем „Войну“ и „Мир“»'],
])('%s → %s', (name, text) => {
  expect(quoted(name)).toBe(text)
  expect(nestQuotes(text)).toBe(text)
})

test.each(['«Кофе» и «Чай»', 'Кофе» и чай', '«Кофе'])('quotes side by side and single ones stay: %s', text => {
  expect(nestQuotes(text)).toBe(text)
})
