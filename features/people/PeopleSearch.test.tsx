/*
 * Checks that a failed people search can be repeated without typing again: the service answers
 * with a 500 until it is calmed, and pressing retry must then find the person for the text still
 * in the field.
 */
import { fireEvent, screen } from '@testing-library/react-native'

import { openApp } from '@/test/openApp'
import { useTestService } from '@/test/service'
import { button, press } from '@/test/steps'

import { PeopleSearch } from './PeopleSearch'

const service = useTestService()

test('a search that failed can be made again for the same name', async () => {
  await service.signInAs('masha')
  service.refuse('GET /users/search', { status: 500 })
  openApp('/', { index: PeopleSearch })
  fireEvent.changeText(await screen.findByLabelText('Имя, ник или почта'), 'timur')
  await screen.findByText(/^Не удалось выполнить поиск/)
  // Has to come before the press, or the repeated search would be refused as well.
  service.calm()
  await press('Повторить')
  expect(await button(/@timur$/)).toBeOnTheScreen()
})
