import { renderHook, waitFor } from '@testing-library/react-native'
import * as Notifications from 'expo-notifications'
import { ToastAndroid } from 'react-native'

import { setAppState } from '@/test/comings'
import { useTestService } from '@/test/service'

import { useNotifications, useVisits } from './signedIn'

const service = useTestService()
const MEMBER = { isSignedIn: true, isComplete: true }
const NEWCOMER = { isSignedIn: true, isComplete: false }
const NOBODY = { isSignedIn: false, isComplete: false }

const press = (actionIdentifier: string, data: object) =>
  ({
    actionIdentifier,
    notification: { request: { content: { data } } },
  }) as unknown as Notifications.NotificationResponse

const sentAnswers = () => service.requests().filter(({ path }) => path === '/notifications/n1/action')

beforeEach(async () => {
  await service.signInAs('masha@example.com')
  jest.clearAllMocks()
})

test('the answer that opened the app is sent once, whoever signs in next', async () => {
  jest.mocked(Notifications.getLastNotificationResponse).mockReturnValue(press('here', { notificationId: 'n1' }))
  const { rerender } = renderHook(useNotifications, { initialProps: MEMBER })
  await waitFor(() => expect(sentAnswers()).toHaveLength(1))
  rerender(NOBODY)
  rerender(MEMBER)
  await waitFor(() => expect(Notifications.setNotificationHandler).toHaveBeenCalledTimes(2))
  expect(sentAnswers()).toHaveLength(1)
  expect(ToastAndroid.show).not.toHaveBeenCalled()
})

test('an answer given while the app is open is confirmed, unless its user has left', async () => {
  const { rerender } = renderHook(useNotifications, { initialProps: MEMBER })
  const [respond] = jest.mocked(Notifications.addNotificationResponseReceivedListener).mock.lastCall!
  respond(press('soon', { activityId: 'a1' }))
  await waitFor(() => expect(ToastAndroid.show).toHaveBeenCalledTimes(1))
  expect(ToastAndroid.show).toHaveBeenCalledWith('Готово. Хорошо, ждём через 5–10 минут.', ToastAndroid.SHORT)

  respond(press('here', { notificationId: 'n1' }))
  rerender(NOBODY)
  await waitFor(() => expect(sentAnswers()).toHaveLength(1))
  expect(ToastAndroid.show).toHaveBeenCalledTimes(1)
})

test('pushes are asked for once the profile is complete, and on every return', async () => {
  const visit = (props: typeof MEMBER) => {
    useNotifications(props)
    useVisits(props)
  }
  const { rerender } = renderHook(visit, { initialProps: NEWCOMER })
  setAppState('background')
  setAppState('active')
  await waitFor(() => expect(Notifications.setNotificationCategoryAsync).toHaveBeenCalledTimes(2))
  expect(Notifications.requestPermissionsAsync).not.toHaveBeenCalled()

  rerender(MEMBER)
  await waitFor(() => expect(Notifications.requestPermissionsAsync).toHaveBeenCalledTimes(1))
  setAppState('background')
  setAppState('active')
  await waitFor(() => expect(Notifications.requestPermissionsAsync).toHaveBeenCalledTimes(2))
})
