/*
 * Checks with fake time that lists asked for together share their requests, and that a live
 * message makes the next reload fetch them anew.
 */
import { sendLive } from '@/test/liveSocket'

import { setToken } from '../client/token'
import { DIRECT_CHATS, listRows, MEETING_CHATS, watchChatLists } from './lists'

test('a message that comes while callers share the answers has the list of each id that it names asked for again', async () => {
  jest.useFakeTimers()
  await setToken('secret')
  const get = jest.fn(async () => ({ threads: [] }))
  const ask = () => [DIRECT_CHATS, MEETING_CHATS].forEach(list => void listRows(list, get))
  const stop = watchChatLists(ask)
  await jest.advanceTimersByTimeAsync(0)
  ask()
  sendLive('message.created', { threadId: '6', activityId: '7' })
  ask()
  expect(get).toHaveBeenCalledTimes(2)
  await jest.advanceTimersByTimeAsync(500)
  // The message named a thread and a meeting, so both kept answers were dropped: 2 requests
  // before, 2 more after the 300 ms wait.
  expect(get).toHaveBeenCalledTimes(4)
  stop()
  jest.useRealTimers()
})
