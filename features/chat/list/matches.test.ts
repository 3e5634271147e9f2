/*
 * Checks how matches are marked and how a long message is cut around the first one. Matches are
 * shown in brackets with their original letters, as case and "ё" are ignored only for finding
 * them.
 */
import { snippetAround, splitMatches } from './matches'

test.each([
  ['Привет привет', ' ПРИВ ', '[Прив]ет [прив]ет'],
  ['ааа', 'аа', '[аа]а'],
  ['Чёрный и черный', 'черн', '[Чёрн]ый и [черн]ый'],
  ['Привет', '  ', 'Привет'],
])('%s marked for "%s"', (text, term, marked) => {
  const pieces = splitMatches(text, term).map(piece => (piece.match ? `[${piece.text}]` : piece.text))
  expect(pieces.join('')).toBe(marked)
})

const dots = (count: number) => '.'.repeat(count)

// In the late match the word begins at 150, so the cut runs from 126 to 246: 24 dots, 3 letters
// and 93 dots make 120. With emoji it runs from 17 to 137, inside a pair at both ends, and the
// halves are dropped.
test.each([
  ['a short text comes whole, in one line', 'раз\n  кот', 'раз кот'],
  ['a late match has 24 characters before it', `${dots(150)}Кот${dots(147)}`, `…${dots(24)}Кот${dots(93)}…`],
  ['an early match keeps the beginning', `${dots(10)}кот${dots(200)}`, `${dots(10)}кот${dots(107)}…`],
  ['no emoji is cut in two', `${'😀'.repeat(20)}.кот${'😀'.repeat(60)}`, `…${'😀'.repeat(11)}.кот${'😀'.repeat(46)}…`],
  ['without a match the beginning shows', dots(200), `${dots(120)}…`],
])('%s', (_name, text, snippet) => {
  expect(snippetAround(text, 'кот')).toBe(snippet)
})
