import { Alert } from 'react-native'

import { askChoice } from './askUser'

test.each([
  ['Отмена', null],
  ['Админ', 'admin'],
  ['Помощник', 'organizer'],
])('«%s» answers %s', async (pressed, answer) => {
  jest
    .spyOn(Alert, 'alert')
    .mockImplementation((_title, _message, buttons) => buttons?.find(({ text }) => text === pressed)?.onPress?.())
  const role = await askChoice({
    title: 'Кем назначить?',
    choices: [
      { label: 'Админ', value: 'admin' },
      { label: 'Помощник', value: 'organizer' },
    ],
  })
  expect(role).toBe(answer)
})
