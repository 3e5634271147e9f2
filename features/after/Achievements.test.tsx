import { screen } from '@testing-library/react-native'

import { Profile } from '@/features/profile/Profile'
import { openApp } from '@/test/openApp'
import { useTestService } from '@/test/service'
import { button, press } from '@/test/steps'

import { Achievements } from './Achievements'

const service = useTestService()

test.each([
  ['the ladder', Achievements],
  ['the profile', Profile],
])('%s that did not load makes no beginner of a host, and can be loaded again', async (_name, index) => {
  await service.signInAs('masha')
  service.refuse('GET /me/organizer-progress', { status: 500 })
  openApp('/', { index })
  await button('Повторить')
  expect(screen.queryByText(/ · 0 из 1$/)).toBeNull()
  service.calm()
  await press('Повторить')
  expect(await screen.findByText(/^организатор$/i)).toBeOnTheScreen()
})
