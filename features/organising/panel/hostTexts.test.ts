/*
 * Pins down textChange at its edges: three rules or 80 characters pass, four rules or 81
 * characters are refused whole.
 */
import { textChange } from './hostTexts'

test.each([
  ['purpose', '  ', { purpose: null }],
  ['howToFind', ' у окна ', { howToFind: 'у окна' }],
  ['rules', `а\n\n б \n ${'я'.repeat(80)} `, { rules: ['а', 'б', 'я'.repeat(80)] }],
  ['rules', 'а\nб\nв\nг', null],
  ['rules', 'я'.repeat(81), null],
  ['rules', ' \n ', { rules: [] }],
] as const)('%s typed as %j', (field, text, change) => {
  expect(textChange(field, text)).toEqual(change)
})
