import { activityOf } from '@/test/activity'

import { storedText, textChange, TEXTS } from './hostTexts'

test.each([
  ['purpose', '  ', { purpose: null }],
  ['howToFind', ' у окна ', { howToFind: 'у окна' }],
  ['rules', 'а\n\n б \nв\nг', { rules: ['а', 'б', 'в'] }],
  ['rules', ` ${'я'.repeat(100)}`, { rules: ['я'.repeat(80)] }],
  ['rules', `${'я'.repeat(79)}😀`, { rules: ['я'.repeat(79)] }],
  ['rules', ' \n ', { rules: [] }],
] as const)('%s typed as %j', (field, text, change) => {
  expect(textChange(field, text)).toEqual(change)
})

test('three full rules fit into their field', () => {
  const rules = ['а', 'б', 'в'].map(letter => letter.repeat(80))
  expect(storedText(activityOf({ rules }), 'rules')).toHaveLength(TEXTS.rules.maxLength)
})
