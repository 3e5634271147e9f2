/*
 * Checks the counts on the profile's doors against a test service: a list that failed leaves its
 * door without a number, and promises are counted in groups.
 */
import { screen } from '@testing-library/react-native'

import { getMe } from '@/lib/account/api'
import { openApp } from '@/test/openApp'
import { useTestService } from '@/test/service'

import { Doors } from './Doors'

const service = useTestService()

test('promises that did not load are not counted as none', async () => {
  await service.signInAs('masha')
  service.refuse('GET /me/promises', { status: 503 })
  const user = await getMe()
  openApp('/profile', { profile: () => <Doors user={user} /> })
  // Waits for a count that does load. Before any answer the promises door is bare as well, so
  // checking it at once would prove nothing.
  await screen.findByRole('button', { name: /^Места · / })
  expect(screen.getByRole('button', { name: 'Обещания' })).toBeOnTheScreen()
})

test('a promise to several people counts once, as in the list behind the door', async () => {
  await service.signInAs('masha')
  const user = await getMe()
  openApp('/profile', { profile: () => <Doors user={user} /> })
  expect(await screen.findByRole('button', { name: /^Обещания · / })).toHaveTextContent('Обещания · 4')
})
