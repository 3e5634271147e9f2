/*
 * Wakes the background task for pushes before and after a sign-out whose request is cut off. It
 * counts the notifications scheduled, asks the in-app handler whether it would show one, and looks
 * at the requests the service got.
 */
import { phone } from '@/test/phoneLocation'

import './pushBackground'

import * as Notifications from 'expo-notifications'

import { useTestService } from '@/test/service'

import { closeSession } from './account/formerSessions'
import { wipeDevice } from './account/deviceWipe'
import { clearToken } from './client/token'
import { configureNotifications } from './pushSetup'

const service = useTestService()

const PUSH = { data: { vlPresent: 1, title: 'Анна Белова', body: 'Код от подъезда 4711', categoryId: 'meeting-start' } }

const shown = () => jest.mocked(Notifications.scheduleNotificationAsync).mock.calls.length

/** Whether a push shows that comes while the app is open. */
const showsInApp = async () => {
  // The handler set last is the one in force, so `configureNotifications` must have run before
  // this is called.
  const { handleNotification } = jest.mocked(Notifications.setNotificationHandler).mock.lastCall![0]!
  const push = { request: { content: { data: { type: 'message' } } } } as unknown as Notifications.Notification
  return (await handleNotification(push)).shouldShowBanner
}

test('a push shows as long as its user is signed in; after that it lets the service hear of the sign-out', async () => {
  await service.signInAs('masha')
  await configureNotifications()
  await phone.wake('vl-push-present', PUSH)
  expect([shown(), await showsInApp()]).toEqual([1, true])

  // Cut once, so the sign-out goes unheard at first and a later try can get through.
  service.refuse('POST /auth/logout', { cut: 'connection', times: 1 })
  await closeSession().catch(() => {})
  await clearToken()
  await wipeDevice()
  await phone.wake('vl-push-present', PUSH)
  // The count runs over the whole test: still 1 means that the second wake showed nothing.
  expect([shown(), await showsInApp()]).toEqual([1, false])
  // The first is the one that was cut, the second its repeat.
  expect(service.requests().map(({ path }) => path)).toEqual(['/auth/logout', '/auth/logout'])
  // Once the service has heard of it, another wake sends nothing more.
  await phone.wake('vl-push-present', PUSH)
  expect(service.requests()).toHaveLength(2)
})
