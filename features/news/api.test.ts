/*
 * Runs the polled news calls against a scripted `api.post`, on fake timers so that minutes of
 * waiting pass at once. The emptied spy of each test counts the questions asked, which shows when
 * polling stops: at a result, a failure, the time limit or the end of the session.
 */
import { wipeDevice } from '@/lib/account/deviceWipe'
import { api } from '@/lib/client/api'

import { checkDuplicate, fetchNewsAudio, fetchNewsFull } from './api'
import { emit, IDLE } from './player/playback'

const post = jest.spyOn(api, 'post')

beforeEach(() => {
  jest.useFakeTimers()
  post.mockReset()
})
afterEach(() => jest.useRealTimers())

// An empty URL is no result, so the polling goes on: questions at 0, 2000 … 300,000 ms make 151,
// and the 152nd, at 302,000, is the first past the limit.
test.each([
  ['ready without a URL', { status: 'ready', url: '' }, 'Материал не успел — попробуйте ещё раз', 152],
  ['failed with a reason', { status: 'failed', error: 'Сайт закрыт' }, 'Сайт закрыт', 1],
  ['failed without one', { status: 'failed' }, 'Не удалось подготовить материал', 1],
])('a job that is %s', async (_name, answer, message, requests) => {
  post.mockResolvedValue(answer)
  // Caught before the timers run, or the rejection would have no handler when it comes.
  const failure = fetchNewsFull('a').catch((error: Error) => error.message)
  await jest.runAllTimersAsync()
  expect(await failure).toBe(message)
  expect(post).toHaveBeenCalledTimes(requests)
})

test('a check is asked until it has a verdict', async () => {
  post.mockResolvedValueOnce({ status: 'running' }).mockResolvedValue({ status: 'fresh' })
  const verdict = checkDuplicate('a')
  await jest.runAllTimersAsync()
  expect(await verdict).toEqual({ status: 'fresh', reason: '' })
})

test('on a locked phone, which runs no timers, the reports of the playing post keep a job going', async () => {
  post.mockResolvedValueOnce({ status: 'running' }).mockResolvedValue({ status: 'ready', url: 'b.mp3' })
  const url = fetchNewsAudio('b')
  for (const [position, requests] of [1, 1, 2].entries()) {
    await jest.advanceTimersByTimeAsync(0)
    emit({ ...IDLE, id: 'a', playing: true, position })
    await jest.advanceTimersByTimeAsync(0)
    expect(post).toHaveBeenCalledTimes(requests)
    // Moves the clock but fires no timer, so only a report can wake the job: those at 0 and 1000
    // ms are too early, the one at 2000 is due.
    jest.setSystemTime(Date.now() + 1000)
  }
  expect(await url).toBe('b.mp3')
})

test('a job does not go on after the session', async () => {
  post.mockResolvedValue({ status: 'running' })
  const failure = fetchNewsAudio('a').catch((error: Error) => error.message)
  // Enough for the first answer and less than the pause of 2000 ms, so the wipe falls between two
  // questions.
  await jest.advanceTimersByTimeAsync(100)
  await wipeDevice()
  await jest.runAllTimersAsync()
  expect(await failure).toBe('CANCELLED')
  expect(post).toHaveBeenCalledTimes(1)
})
