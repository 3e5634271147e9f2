/*
 * Quotation marks inside a name turn into inner ones before the wrapping.
 */
import { quoted } from './quotes'

test.each([
  ['Кофе', '«Кофе»'],
  ['«Каркассон» и пирог', '«„Каркассон“ и пирог»'],
  ['Читаем «Войну» и «Мир»', '«Читаем „Войну“ и „Мир“»'],
])('%s → %s', (name, text) => {
  expect(quoted(name)).toBe(text)
})
