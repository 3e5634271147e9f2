/*
 * Pins how typed amounts become whole hundredths, how these go back into a field, and which
 * problem of the receipt's lines is named first.
 */
import { type DraftItem, itemsProblem, newDraftItem, parseMinor, toMajorString } from './money'

// '1,005' becomes 1.005e2, which is 100.5, and rounds up to 101. Only the first comma turns into a
// point, so '1,2,3' matches no number and gives 0, as do twenty nines, beyond the safe integers.
test.each([
  ['12,5', 12_50],
  ['1\u00a0234,56', 1234_56],
  [',5', 50],
  ['10.499', 10_50],
  ['1,005', 1_01],
  ['0,004', 0],
  ['', 0],
  ['-5', 0],
  ['1,2,3', 0],
  ['0x10', 0],
  ['9'.repeat(20), 0],
])('"%s" is %i hundredths', (text, hundredths) => {
  expect(parseMinor(text)).toBe(hundredths)
})

test.each([
  [150_00, '150'],
  [150_50, '150,50'],
  [5, '0,05'],
])('%i stands in a field as %s and reads back', (hundredths, text) => {
  expect(toMajorString(hundredths)).toBe(text)
  expect(parseMinor(text)).toBe(hundredths)
})

const soup = (fields?: Partial<DraftItem>) => ({ ...newDraftItem(['a']), title: ' Суп ', price: '350', ...fields })

test.each([
  [[], 'Добавьте хотя бы одну позицию'],
  [[soup(), soup({ title: ' ' })], 'Назовите позицию 2'],
  [[soup({ price: '' }), soup({ title: '' })], 'Укажите цену у «Суп»'],
  [[soup({ userIds: [] })], 'Отметьте, кто заказывал «Суп»'],
  [[soup()], null],
])('the first problem of the lines: %#', (items, problem) => {
  expect(itemsProblem(items)).toBe(problem)
})
