/*
 * Holds back the organizer progress, then lets it fail, and checks on both pages that the first
 * step's "0 из 1" appears in neither state and that a retry brings the real content.
 */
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
])('%s makes no beginner of a host until it has loaded, and can be loaded again', async (_name, index) => {
  await service.signInAs('masha')
  // Nothing is answered until release, and then with a 500, so one test passes through loading and
  // failure in turn.
  const release = service.hold('GET /me/organizer-progress', { status: 500 })
  openApp('/', { index })
  await screen.findByLabelText('Загрузка')
  expect(screen.queryByText(/ · 0 из 1$/)).toBeNull()
  release()
  await button('Повторить')
  expect(screen.queryByText(/ · 0 из 1$/)).toBeNull()
  service.calm()
  await press('Повторить')
  expect(await screen.findByText(/^организатор$/i)).toBeOnTheScreen()
})
