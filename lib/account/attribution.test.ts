import * as SecureStore from 'expo-secure-store'

import { DAY_MS } from '../durations'
import { clearAttribution, parseAttribution, pendingAttribution, rememberAttribution } from './attribution'

test.each([
  ['vl-app://activity/1?ref=abc&utm_source=tg', { ref: 'abc', utmSource: 'tg' }],
  ['https://a.ru/i/1?utm_source=+tg+&ref=+&utm_campaign=may', { utmSource: 'tg', utmCampaign: 'may' }],
  [`https://a.ru/?ref=${'x'.repeat(100)}`, { ref: 'x'.repeat(64) }],
  ['https://a.ru/?ref=a&ref=b&utm_source=tg', { utmSource: 'tg' }],
  ['https://a.ru/?utm_medium=share', null],
  ['https://a.ru/', null],
  ['not a link?ref=a', null],
])('reads %s', (link, attribution) => {
  expect(parseAttribution(link)).toEqual(attribution)
})

test('keeps the first source for 30 days', async () => {
  jest.useFakeTimers()
  await rememberAttribution({ ref: 'first' })
  jest.advanceTimersByTime(30 * DAY_MS)
  await rememberAttribution({ ref: 'second' })
  expect(await pendingAttribution()).toEqual({ ref: 'first' })
  jest.advanceTimersByTime(1)
  expect(await pendingAttribution()).toEqual({})
  await rememberAttribution({ ref: 'second' })
  expect(await pendingAttribution()).toEqual({ ref: 'second' })
  await clearAttribution()
  expect(await pendingAttribution()).toEqual({})
  jest.useRealTimers()
})

test('does not hold up a sign-in when the store is slow or fails', async () => {
  jest.useFakeTimers()
  const read = jest.mocked(SecureStore.getItemAsync)
  read.mockReturnValueOnce(new Promise(() => {}))
  const pending = pendingAttribution()
  await jest.advanceTimersByTimeAsync(3000)
  expect(await pending).toEqual({})
  read.mockRejectedValueOnce(new Error('locked'))
  expect(await pendingAttribution()).toEqual({})
  jest.useRealTimers()
})
