/*
 * Drives the nickname step through its live check: what the hint says while typing, what the alert
 * says after a try, and which requests are made. Each test starts with masha signed in and her own
 * nickname in the field, already shown as free. Answers of the service are held, refused or
 * overtaken to test the order in which they arrive.
 */
import { act, fireEvent, screen, userEvent, waitFor, waitForElementToBeRemoved } from '@testing-library/react-native'

import { wipeLocalData } from '@/lib/storage/cache'
import { delay } from '@/lib/async/waiting'
import { openOnboarding } from '@/test/openOnboarding'
import { useTestService } from '@/test/service'

const service = useTestService()

beforeEach(async () => {
  await wipeLocalData()
  await service.signInAs('masha')
  openOnboarding('nickname')
  await screen.findByText('Свободно')
})

const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Никнейм'), text)
const next = () => userEvent.press(screen.getByRole('button', { name: 'Дальше' }))
const checks = () => service.requests().filter(({ path }) => path.startsWith('/users/nickname-available'))

test.each([
  ['@katya', 'Занят — выберите другой', 'Этот никнейм занят — выберите другой'],
  [' @free_one ', 'Свободно', null],
  ['@@masha', 'Только латиница, цифры, _ и .', 'Никнейм: латиница, цифры, _ и .'],
  ['m', 'Только латиница, цифры, _ и .', 'Укажите никнейм (мин. 2 символа)'],
])('%s: %s', async (typed, hint, problem) => {
  type(typed)
  expect(await screen.findByText(hint)).toBeOnTheScreen()
  await next()
  if (problem) expect(screen.getByRole('alert')).toHaveTextContent(problem)
  else await waitFor(() => expect(screen).toHavePathname('/onboarding/photo'))
})

test("an answer about an earlier text is dropped, and one's own nickname needs none", async () => {
  // Only the first check is held, so the one for "kat" is answered while the one for "katya" still
  // waits.
  const release = service.hold('GET /users/nickname-available', { times: 1 })
  type('katya')
  await waitFor(() => expect(checks()).toHaveLength(1))
  type('k')
  type('kat')
  expect(screen.getByText('Проверяем…')).toBeOnTheScreen()
  expect(await screen.findByText('Свободно')).toBeOnTheScreen()
  release()
  // Gives the late answer time to arrive. It says "katya" is taken and must not replace the hint
  // for "kat".
  await act(() => delay(1000))
  expect(screen.getByText('Свободно')).toBeOnTheScreen()

  type('masha')
  // Time enough for a check to be sent if one were due. The two counted are for "katya" and "kat".
  await act(() => delay(450))
  expect(checks()).toHaveLength(2)
})

// The alert goes away by itself when the answer comes, without another press, and the next letter
// does not bring it back although a new check is running.
test('asks to wait for the check only until it is through', async () => {
  const release = service.hold('GET /users/nickname-available')
  type('free_one')
  await next()
  expect(screen.getByRole('alert')).toHaveTextContent('Подождите — проверяем никнейм…')
  release()
  expect(await screen.findByText('Свободно')).toBeOnTheScreen()
  expect(screen.queryByRole('alert')).toBeNull()
  type('free_one_')
  expect(screen.getByText('Проверяем…')).toBeOnTheScreen()
  expect(screen.queryByRole('alert')).toBeNull()
})

test('a nickname that somebody takes after the check is free no longer', async () => {
  type('free_one')
  await screen.findByText('Свободно')
  // Takes the nickname between the check and the save, so only the save can discover it. The hint
  // must then turn as well as the alert.
  await service.act('katya', 'PATCH /me', { nickname: 'free_one' })
  await next()
  expect(await screen.findByRole('alert')).toHaveTextContent('Этот никнейм уже занят.')
  expect(screen.getByText('Занят — выберите другой')).toBeOnTheScreen()
})

test('a check that fails blocks nothing', async () => {
  service.refuse('GET /users/nickname-available', { status: 500 })
  type('other')
  await waitForElementToBeRemoved(() => screen.queryByText('Проверяем…'))
  await next()
  await waitFor(() => expect(screen).toHavePathname('/onboarding/photo'))
})
