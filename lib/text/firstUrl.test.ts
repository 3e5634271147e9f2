/*
 * Pins which link `firstUrl` picks: the first one with a scheme, ended by a blank, quote or angle
 * bracket, then stripped of trailing punctuation, even a bracket it opened itself.
 */
import { firstUrl } from './firstUrl'

test.each([
  ['Смотрите www.ges-2.org', null],
  ['https://a.ru и https://b.ru', 'https://a.ru'],
  ['(билеты [тут: https://a.ru/x?y=1)].', 'https://a.ru/x?y=1'],
  ['https://a.ru/wiki/Go_(game)', 'https://a.ru/wiki/Go_(game'],
  ['<https://a.ru>', 'https://a.ru'],
  ['"https://a.ru/b"c', 'https://a.ru/b'],
  ["'https://a.ru'", 'https://a.ru'],
  ['https://a.ru\u00A0дальше', 'https://a.ru'],
  ['http:// нет, вотHTTP://A.ru/B!', 'HTTP://A.ru/B'],
  ['http://.', 'http://'],
])('%s → %s', (text, link) => {
  expect(firstUrl(text)).toBe(link)
})
