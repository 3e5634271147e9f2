import { openURL } from 'expo-linking'

import { openLink } from './openLink'

jest.mock('expo-linking', () => ({ openURL: jest.fn() }))

test.each([
  ['HTTPS://a.ru', undefined, true],
  ['tel:+7900', 'tel', true],
  ['tel:+7900', undefined, false],
  ['javascript:alert(1)', undefined, false],
  ['intent://scan#https://a.ru', 'tel', false],
])('%s with the scheme %s opens: %s', async (url, scheme, opens) => {
  jest.mocked(openURL).mockClear()
  const [{ status }] = await Promise.allSettled([openLink(url, { scheme })])
  expect(status).toBe(opens ? 'fulfilled' : 'rejected')
  expect(openURL).toHaveBeenCalledTimes(Number(opens))
})
