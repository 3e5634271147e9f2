import type * as Notifications from 'expo-notifications'
import * as SecureStore from 'expo-secure-store'

import { fakeRequests } from '@/test/fakeRequests'

const mockPhone = {
  PermissionStatus: { GRANTED: 'granted' },
  AndroidImportance: { HIGH: 6 },
  getPermissionsAsync: jest.fn(),
  requestPermissionsAsync: jest.fn(),
  setNotificationChannelAsync: jest.fn(),
  registerTaskAsync: jest.fn(),
  getExpoPushTokenAsync: jest.fn(),
} satisfies Partial<Record<keyof typeof Notifications, unknown>>
jest.mock('expo-notifications', () => mockPhone)

const mockReport = jest.fn()
jest.mock('./telemetry/reports', () => ({ reportError: mockReport }))

/** A fresh process: no token in memory, nothing running. */
const startApp = () => {
  let app: typeof import('./pushSetup') & typeof import('./push/pushProblem') & typeof import('./push/pushToken')
  jest.isolateModules(() => {
    app = { ...require('./pushSetup'), ...require('./push/pushProblem'), ...require('./push/pushToken') }
  })
  return app!
}
// The first start compiles the app's modules, which may take longer than a test is allowed to.
startApp()

const storeToken = (token: string) => SecureStore.setItemAsync('vl_push_token', token)
const giveToken = (token: string, afterMs = 0) =>
  mockPhone.getExpoPushTokenAsync.mockImplementation(
    () => new Promise(resolve => setTimeout(() => resolve({ data: token }), afterMs)),
  )

let requests: ReturnType<typeof fakeRequests>
const sentTokens = () => requests.sent.map(({ method, body }) => [method, JSON.parse(body!).token])

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  mockPhone.getPermissionsAsync.mockResolvedValue({ granted: true })
  requests = fakeRequests()
})
afterEach(() => jest.useRealTimers())

test.each([
  ['the first token', { stored: null, fresh: 'A', resend: 204, posts: ['A'] }],
  ['a token that still holds, once', { stored: 'A', fresh: 'A', resend: 204, posts: ['A'] }],
  ['a token that has changed', { stored: 'A', fresh: 'B', resend: 204, posts: ['A', 'B'] }],
  ['a token that did not get through at first', { stored: 'A', fresh: 'A', resend: 500, posts: ['A', 'A'] }],
])('registers %s', async (_name, { stored, fresh, resend, posts }) => {
  if (stored) await storeToken(stored)
  giveToken(fresh)
  requests.next({ status: resend })
  const registering = startApp().registerPushToken()
  await jest.advanceTimersByTimeAsync(100)
  await registering
  expect(sentTokens()).toEqual(posts.map(token => ['POST', token]))
  expect(JSON.parse(requests.sent[0]!.body!)).toEqual({ token: posts[0], platform: 'android', presentsDataOnly: true })
  expect(await SecureStore.getItemAsync('vl_push_token')).toBe(fresh)
})

test('asks for one fresh token at a time', async () => {
  await storeToken('A')
  giveToken('A', 500)
  const app = startApp()
  const registering = Promise.all([app.registerPushToken(), app.registerPushToken()])
  await jest.advanceTimersByTimeAsync(500)
  await registering
  expect(mockPhone.getExpoPushTokenAsync).toHaveBeenCalledTimes(1)
  expect(sentTokens()).toHaveLength(2)
})

test('doesn’t keep the caller waiting, and reports what fails later', async () => {
  await storeToken('A')
  mockPhone.getExpoPushTokenAsync.mockImplementation(
    () => new Promise((_resolve, reject) => setTimeout(() => reject(new Error('SERVICE_NOT_AVAILABLE')), 11_000)),
  )
  const app = startApp()
  app.setPushProblem('Старая беда')
  let isDone = false
  app.registerPushToken().then(() => (isDone = true))
  await jest.advanceTimersByTimeAsync(9900)
  expect(isDone).toBe(false)
  await jest.advanceTimersByTimeAsync(100)
  expect(isDone).toBe(true)
  expect(app.getPushProblem()).toBeNull()

  await jest.advanceTimersByTimeAsync(1000)
  expect(mockReport).toHaveBeenCalledWith(expect.any(Error), {
    tags: { kind: 'push', stage: 'register-late', platform: 'android' },
  })
  expect(app.getPushProblem()).toBeNull()
})

test('says so when the user forbids notifications, once there is a channel to ask for', async () => {
  const steps: string[] = []
  mockPhone.getPermissionsAsync.mockResolvedValue({ granted: false, canAskAgain: true })
  mockPhone.setNotificationChannelAsync.mockImplementation(async () => steps.push('channel'))
  mockPhone.requestPermissionsAsync.mockImplementation(async () => {
    steps.push('question')
    return { status: 'denied' }
  })
  const app = startApp()
  const watcher = jest.fn()
  const stopWatching = app.watchPushProblem(watcher)
  await app.registerPushToken()
  expect(watcher).toHaveBeenCalledWith('Вы не разрешили уведомления этому приложению.')
  expect(steps).toEqual(['channel', 'question'])
  expect(requests.sent).toHaveLength(0)

  stopWatching()
  app.setPushProblem(null)
  expect(watcher).toHaveBeenCalledTimes(1)
})

test('asks although a mere read says that the system would not: so it does on a phone restored from a backup', async () => {
  mockPhone.getPermissionsAsync.mockResolvedValue({ granted: false, canAskAgain: false })
  mockPhone.requestPermissionsAsync.mockResolvedValue({ status: 'granted' })
  giveToken('A')
  const registering = startApp().registerPushToken()
  await jest.advanceTimersByTimeAsync(100)
  await registering
  expect(sentTokens()).toEqual([['POST', 'A']])
})

test.each([
  ['Fetching the token failed: java.io.IOException: SERVICE_NOT_AVAILABLE', /^Сервис Google/],
  ['Unable to get Firebase Messaging instance: Default FirebaseApp is not initialized', /без ключей доставки/],
  ['No "projectId" found. If "projectId" can\'t be inferred from the manifest…', /не знает, куда слать/],
  ['Error encountered while fetching Expo token: TypeError: Network request failed.', /проверьте сеть/],
  ['Error encountered while fetching Expo token: Error: fetch failed: Unable to resolve host.', /проверьте сеть/],
  ['The push token came back empty', /^Не удалось подключить/],
])('explains “%s”', async (message, problem) => {
  mockPhone.getExpoPushTokenAsync.mockRejectedValue(new Error(message))
  const app = startApp()
  await app.registerPushToken()
  expect(app.getPushProblem()).toMatch(problem)
  expect(mockReport.mock.lastCall[1].tags.stage).toBe('register')
})

test.each([
  ['in time', 1000, 'A'],
  ['too late: it may serve the next user by then', 2000, null],
])('looks an unknown token up for a sign-out; found %s', async (_name, afterMs, found) => {
  giveToken('A', afterMs)
  const finding = startApp().findPushToken()
  await jest.advanceTimersByTimeAsync(1500)
  expect(await finding).toBe(found)
})
