/*
 * Runs the session token's module against a mocked secure store. The token it remembers lives in a
 * module variable, so each test loads a new copy of the module, queues what the store answers
 * next, and then checks which value later calls get.
 */
import * as SecureStore from 'expo-secure-store'

const store = jest.mocked(SecureStore)

/** A fresh process: nothing read yet. */
const freshToken = (): typeof import('./token') => {
  let token: typeof import('./token')
  jest.isolateModules(() => {
    token = require('./token')
  })
  return token!
}

test('reads the store once, also when it is empty', async () => {
  const { getToken } = freshToken()
  // Counting starts here, whatever was called before.
  store.getItemAsync.mockClear()
  expect(await getToken()).toBeNull()
  expect(await getToken()).toBeNull()
  expect(store.getItemAsync).toHaveBeenCalledTimes(1)
})

test('gives up on a slow store after 3 seconds, and asks it again', async () => {
  jest.useFakeTimers()
  const { getToken } = freshToken()
  store.getItemAsync.mockReturnValueOnce(new Promise(resolve => setTimeout(() => resolve('late'), 3500)))
  const first = getToken()
  await jest.advanceTimersByTimeAsync(3000)
  expect(await first).toBeNull()
  // At 4000 ms the late answer has come and gone without being remembered, so the next call reads
  // the store again.
  await jest.advanceTimersByTimeAsync(1000)
  store.getItemAsync.mockResolvedValueOnce('token')
  expect(await getToken()).toBe('token')
  jest.useRealTimers()
})

test.each([
  ['a sign-in', 'new'],
  ['a sign-out', null],
])('%s during the first read has the last word', async (_name, wanted) => {
  const { getToken, setToken, clearToken } = freshToken()
  let answer = (_token: string) => {}
  store.getItemAsync.mockReturnValueOnce(new Promise(resolve => (answer = resolve)))
  const reading = getToken()
  await (wanted ? setToken(wanted) : clearToken())
  // Memory already holds 'new' or null, and both count as read: the old token is dropped.
  answer('old')
  expect(await reading).toBe(wanted)
  expect(await getToken()).toBe(wanted)
})

test('keeps the new token for the process when the store refuses it', async () => {
  const { getToken, setToken } = freshToken()
  store.setItemAsync.mockRejectedValueOnce(new Error('full'))
  await expect(setToken('new')).rejects.toThrow('full')
  expect(await getToken()).toBe('new')
})
