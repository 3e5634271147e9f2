/*
 * Runs a `SelectField` with its sheet, from the press that opens it to the text it ends up
 * holding. `City` keeps the chosen value, `field` finds the button that opens the sheet, `search`
 * types, and `rows` reads what the list shows. The sheet has to be open before `search` or `rows`
 * is of use.
 */
import { fireEvent, render, screen, userEvent } from '@testing-library/react-native'
import { useState } from 'react'

import { Phone } from '@/test/Phone'

import { SelectField } from './SelectField'

type Props = Partial<Parameters<typeof SelectField>[0]>

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

function City(props: Props) {
  const [city, setCity] = useState('')
  return (
    <SelectField
      label="Город"
      placeholder="Выберите город"
      value={city}
      options={['Москва', 'Орёл', 'Тверь']}
      onChange={setCity}
      {...props}
    />
  )
}

/**
 * Matches only the beginning, since the label is followed by the placeholder or the chosen value:
 * «Город, Тула».
 */
const field = () => screen.getByRole('button', { name: /^Город/ })
const search = (query: string) => fireEvent.changeText(screen.getByLabelText('Поиск'), query)
/**
 * Reads options, the offer of the typed text and both notes in the order drawn. `children` holds
 * the raw text, so non-breaking blanks are made plain before comparing.
 */
const rows = () =>
  screen
    .queryAllByText(/^(Москва|Орёл|Тверь|Использовать .+|Ничего .+|Напишите .+)$/)
    .map(row => row.props.children.replaceAll('\u00a0', ' '))

/**
 * Narrower than the built-in search: it looks only at the beginning and doesn't take «е» for «ё».
 */
const startsLike = (option: string, query: string) => option.toLowerCase().startsWith(query.trim().toLowerCase())
const isRussian = (text: string) => /^[а-яё]+$/i.test(text)

// «Твер» is offered beside «Тверь» by the built-in search, but under `startsLike` «тв» already
// counts as «Тверь» and isn't offered. One letter gives no rows at all, because «Ничего не
// найдено» is left out where custom texts are allowed.
test.each<[string, Props, string, string[]]>([
  ['all options for blanks', {}, '  ', ['Москва', 'Орёл', 'Тверь']],
  ['«е» for «ё», in any case', {}, ' ОРЕЛ ', ['Орёл']],
  ['nothing', {}, 'Тула', ['Ничего не найдено']],
  ['by a rule of the caller', { match: startsLike }, 'м', ['Москва']],
  ['the typed text beside the options that hold it', { allowCustom: true }, 'Твер', ['Использовать «Твер»', 'Тверь']],
  ['no typed text that is an option', { allowCustom: true }, 'орел ', ['Орёл']],
  ['no typed text that the caller takes for an option', { allowCustom: true, match: startsLike }, 'тв', ['Тверь']],
  ['no typed text of one letter', { allowCustom: true }, 'Ы', []],
  [
    'a hint for a typed text that is refused',
    { allowCustom: true, acceptCustom: isRussian },
    'Tula',
    ['Напишите по-русски — например, «Тверь»'],
  ],
])('the search finds %s', async (_name, props, query, found) => {
  render(<City {...props} />, { wrapper: Phone })
  await userEvent.press(field())
  search(query)
  expect(rows()).toEqual(found)
})

// The blank after «Тула » must be gone from both the offer and the value.
test('takes an option or the typed text, closes, and opens again with an empty search', async () => {
  render(<City allowCustom />, { wrapper: Phone })
  await userEvent.press(field())
  search('Тула ')
  await userEvent.press(screen.getByRole('button', { name: 'Использовать «Тула»' }))
  expect(field()).toHaveTextContent('Тула')
  expect(screen.queryByLabelText('Поиск')).toBeNull()

  await userEvent.press(field())
  expect(screen.getByLabelText('Поиск')).toHaveDisplayValue('')
  await userEvent.press(screen.getByRole('button', { name: 'Орёл' }))
  expect(field()).toHaveTextContent('Орёл')
})
