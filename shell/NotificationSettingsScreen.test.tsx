/*
 * Checks the notification switches against a test service, signed in anew before each test. A
 * switch turns at once when pressed, before the service answers; the tests then refuse, hold,
 * delay or cut off that request and look at where the switch ends up. One test is about the
 * phone's own permission instead, which is asked for again when the app comes back to the
 * foreground.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { getPermissionsAsync } from 'expo-notifications'

import { delay } from '@/lib/async/waiting'
import { api, path } from '@/lib/client/api'
import { setAppState } from '@/test/comings'
import { openApp } from '@/test/openApp'
import { useTestService } from '@/test/service'

import { NotificationSettingsScreen } from './NotificationSettingsScreen'

const service = useTestService()

const openSettings = () => openApp('/notification-settings', { 'notification-settings': NotificationSettingsScreen })
const toggle = (name: string) => screen.getByRole('switch', { name })

beforeEach(() => service.signInAs('masha'))

test('sends the changed setting alone, and shows what the service then has', async () => {
  openSettings()
  // The screen must have asked before the change below is made. A later read would already include
  // it, and the test could not tell that the answer to the press brought it.
  await waitFor(() => expect(service.requests()).toContainEqual(expect.objectContaining({ method: 'GET' })))
  await api.put(path`/notifications/settings`, { communities: false })
  await userEvent.press(toggle('Сообщения'))
  await waitFor(() => expect(toggle('Сообщества')).not.toBeChecked())
  expect(toggle('Сообщения')).not.toBeChecked()
  // Only the pressed setting is sent. A full set would carry the outdated `communities: true` and
  // undo the change made elsewhere.
  expect(service.requests().at(-1)).toMatchObject({ method: 'PUT', body: { messages: false } })
})

test('takes back what the service refused', async () => {
  // Reading fails too, so the switch has to find its way back without a fresh answer.
  service.refuse('GET /notifications/settings', { status: 503 })
  const release = service.hold('PUT /notifications/settings', { status: 503 })
  openSettings()
  await userEvent.press(toggle('После встречи'))
  expect(toggle('После встречи')).not.toBeChecked()
  release()
  await waitFor(() => expect(toggle('После встречи')).toBeChecked())
})

test('after a lost answer a switch shows what the service holds, as soon as that can be read', async () => {
  openSettings()
  await waitFor(() => expect(service.requests().some(({ path }) => path === '/notifications/settings')).toBe(true))
  service.refuse('PUT /notifications/settings', { cut: 'answer' })
  // The read that follows the lost answer fails once as well. The switch therefore goes back to
  // on, although the service already holds off.
  service.refuse('GET /notifications/settings', { status: 400, times: 1 })
  await userEvent.press(toggle('Сообщения'))
  await waitFor(() => expect(toggle('Сообщения')).toBeChecked())
  await act(async () => {
    setAppState('background')
    setAppState('active')
  })
  await waitFor(() => expect(toggle('Сообщения')).not.toBeChecked())

  // This time the read after the lost answer works, so the switch can stay off.
  await userEvent.press(toggle('Сообщества'))
  await waitFor(() => expect(service.requests().at(-1)?.method).toBe('GET'))
  await act(() => delay(50))
  expect(toggle('Сообщества')).not.toBeChecked()
})

test('a second press counts while the first is still on its way', async () => {
  openSettings()
  // `fireEvent` does not wait between the presses, so the second comes before the first has an
  // answer.
  fireEvent.press(toggle('Сообщения'))
  fireEvent.press(toggle('Сообщения'))
  const sent = () => service.requests().filter(({ method }) => method === 'PUT')
  await waitFor(() => expect(sent().map(({ body }) => body)).toEqual([{ messages: false }, { messages: true }]))
})

test('tells that the phone forbids notifications, until they are allowed there', async () => {
  const answers = (granted: boolean) => ({ granted }) as Awaited<ReturnType<typeof getPermissionsAsync>>
  openSettings()
  const comeBackWith = async (granted: boolean) => {
    jest.mocked(getPermissionsAsync).mockResolvedValue(answers(granted))
    await act(async () => {
      setAppState('background')
      setAppState('active')
    })
  }
  await comeBackWith(false)
  expect(screen.getByRole('button', { name: 'Открыть настройки телефона' })).toBeOnTheScreen()
  await comeBackWith(true)
  expect(screen.queryByText('Уведомления запрещены в системе')).toBeNull()
})

test('refused presses leave the switch as the service has it', async () => {
  // The delay lets all three presses happen before the first refusal arrives.
  service.refuse('PUT /notifications/settings', { status: 503, delayMs: 20 })
  openSettings()
  fireEvent.press(toggle('Сообщения'))
  fireEvent.press(toggle('Сообщения'))
  fireEvent.press(toggle('Сообщения'))
  // Three presses from on: off, on, off.
  expect(toggle('Сообщения')).not.toBeChecked()
  await waitFor(() => expect(toggle('Сообщения')).toBeChecked())
  expect(service.requests().filter(({ method }) => method === 'PUT')).toHaveLength(3)
})

test('a slow answer about one switch does not turn back another that was pressed after it', async () => {
  const put = api.put
  let answerFirst = () => {}
  const slowLine = jest.spyOn(api, 'put').mockImplementationOnce(async (...call) => {
    const answer = await put(...call)
    // The service has already handled the first change; only its answer is kept back, until
    // `answerFirst` is called.
    await new Promise<void>(resolve => (answerFirst = resolve))
    return answer
  })
  openSettings()
  await userEvent.press(toggle('Сообщения'))
  await userEvent.press(toggle('Сообщества'))
  await act(() => delay(50))
  // This answer dates from before the second press and still has `communities` on, so taking it
  // over whole would turn that switch back.
  await act(async () => answerFirst())
  slowLine.mockRestore()
  expect(toggle('Сообщения')).not.toBeChecked()
  expect(toggle('Сообщества')).not.toBeChecked()
})
