/*
 * Presses the tools of a rendered `TextField` while Android's recogniser is a mock, and checks the
 * joining of texts directly through `mergeDictated`. `hears` sets the recogniser's answer, `Title`
 * holds the text as a form would, and `dictate` presses the microphone, so the answer has to be
 * set before that press.
 */
import { render, screen, userEvent } from '@testing-library/react-native'
import { startActivityAsync } from 'expo-intent-launcher'
import { useState } from 'react'

import { mergeDictated, setMicLease } from './dictation'
import { TextField, type TextFieldProps } from './TextField'

jest.mock('expo-intent-launcher', () => ({ startActivityAsync: jest.fn() }))
const recogniser = jest.mocked(startActivityAsync)
/**
 * On Android −1 is the result code for success and 0 the one for a closed dialog.
 */
const hears = (...results: unknown[]) =>
  recogniser.mockResolvedValue({ resultCode: -1, extra: { 'android.speech.extra.RESULTS': results } })

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

// The limit counts UTF-16 units. «Кофе у реки» has 11, so 10 drops the last letter; «Кофе » has 5
// and the emoji 2, so a limit of 6 would keep half of it, and it goes entirely.
test.each([
  ['puts one blank between', ' Кофе  \n', 'у реки', undefined, ' Кофе у реки'],
  ['fills an empty text', '  ', 'Кофе', undefined, 'Кофе'],
  ['cuts to the limit', 'Кофе', 'у реки', 10, 'Кофе у рек'],
  ['leaves out an emoji that the limit would halve', 'Кофе', '😀', 6, 'Кофе '],
  ['takes 0 for no limit', 'Кофе', 'у реки', 0, 'Кофе у реки'],
])('a dictated phrase %s', (_name, text, phrase, limit, merged) => {
  expect(mergeDictated(text, phrase, limit)).toBe(merged)
})

/**
 * `props` come last, so a `value` given by a test overrides the state.
 */
function Title(props: Partial<TextFieldProps>) {
  const [title, setTitle] = useState('Кофе')
  return <TextField label="Название" dictatePrompt="Название" value={title} onChangeText={setTitle} {...props} />
}

const dictate = () => userEvent.press(screen.getByRole('button', { name: 'Надиктовать: Название' }))

test('adds what the recogniser has heard, in Russian unless told otherwise', async () => {
  hears(' у реки ')
  render(<Title />)
  await dictate()
  expect(await screen.findByDisplayValue('Кофе у реки')).toBeOnTheScreen()
  expect(recogniser).toHaveBeenCalledWith('android.speech.action.RECOGNIZE_SPEECH', {
    extra: {
      'android.speech.extra.LANGUAGE_MODEL': 'free_form',
      'android.speech.extra.LANGUAGE': 'ru-RU',
      'android.speech.extra.PROMPT': 'Название',
      'android.speech.extra.MAX_RESULTS': 1,
    },
  })
})

// The answers are wrapped in functions because the table is built before the tests run; each is
// set only inside its own test.
test.each([
  ['hears nothing', () => hears('  ')],
  ['is closed', () => recogniser.mockResolvedValue({ resultCode: 0 })],
  ['is missing', () => recogniser.mockRejectedValue(new Error('No Activity found to handle Intent'))],
])('leaves the text, and gives the microphone back, when the recogniser %s', async (_name, prepare) => {
  prepare()
  const lease = { pause: jest.fn(), resume: jest.fn() }
  setMicLease(lease)
  render(<Title />)
  await dictate()
  // Taken back before the checks, so that a failed one can't leave this lease to the next test.
  setMicLease(null)
  expect(screen.getByLabelText('Название')).toHaveDisplayValue('Кофе')
  expect(lease.pause).toHaveBeenCalledTimes(1)
  expect(lease.resume).toHaveBeenCalledTimes(1)
})

// After the cross is pressed the state is empty, which alone would hide the cross. The second
// render therefore passes a text again, so that only `editable` can account for the missing
// buttons.
test('empties the field, and has no tools where nothing can be changed', async () => {
  const { rerender } = render(<Title />)
  await userEvent.press(screen.getByRole('button', { name: 'Очистить поле' }))
  expect(screen.getByLabelText('Название')).toHaveDisplayValue('')
  expect(screen.queryByRole('button', { name: 'Очистить поле' })).toBeNull()

  rerender(<Title value="Кофе" editable={false} />)
  expect(screen.queryAllByRole('button')).toEqual([])
})
