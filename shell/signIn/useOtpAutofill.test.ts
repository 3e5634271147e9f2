import { act, renderHook } from '@testing-library/react-native'

import { delay } from '@/lib/async/waiting'
import { setAppState } from '@/test/comings'

import { findCode } from './rules'
import { useOtpAutofill } from './useOtpAutofill'

const mockClipboard = { text: '', onChange: () => {} }

jest.mock('expo-clipboard', () => ({
  hasStringAsync: async () => mockClipboard.text !== '',
  getStringAsync: async () => mockClipboard.text,
  addClipboardListener: (listener: () => void) => {
    mockClipboard.onChange = listener
    return { remove: () => (mockClipboard.onChange = () => {}) }
  },
}))

const settle = () => act(() => delay(0))
const copy = (text: string) => {
  mockClipboard.text = text
  mockClipboard.onChange()
  return settle()
}

test.each([
  ['Ваш код: 123456.', '123456'],
  ['Код123456', '123456'],
  ['111111 или 222222', '111111'],
  ['code123456', undefined],
  ['1234567', undefined],
  ['123 456', undefined],
])('finds in «%s» the code %s', (text, code) => {
  expect(findCode(text)).toBe(code)
})

test('hands over each new code once, but none that was copied before', async () => {
  mockClipboard.text = '111111'
  const onCode = jest.fn()
  const { rerender, unmount } = renderHook(({ enabled }: { enabled: boolean }) => useOtpAutofill(enabled, onCode), {
    initialProps: { enabled: true },
  })
  await copy('111111')
  expect(onCode).not.toHaveBeenCalled()

  await copy('Код: 222222')
  await copy('222222')
  expect(onCode.mock.calls).toEqual([['222222']])

  setAppState('background')
  mockClipboard.text = '333333'
  setAppState('active')
  await settle()
  expect(onCode.mock.calls).toEqual([['222222'], ['333333']])

  rerender({ enabled: false })
  await copy('444444')
  rerender({ enabled: true })
  await copy('444444')
  expect(onCode).toHaveBeenCalledTimes(2)

  // Still being read when the screen closes.
  mockClipboard.text = '555555'
  mockClipboard.onChange()
  unmount()
  await settle()
  expect(onCode).toHaveBeenCalledTimes(2)
})
