import '@/test/liveSocket'

import { announceChatRead, DIRECT_CHATS, listRows, watchChatLists } from './lists'

test('a chat that changes while callers share an answer is asked for again', async () => {
  jest.useFakeTimers()
  const get = jest.fn(async () => ({ threads: [] }))
  const ask = () => void listRows(DIRECT_CHATS, get)
  const stop = watchChatLists(ask)
  ask()
  announceChatRead({ threadId: '6' })
  ask()
  expect(get).toHaveBeenCalledTimes(1)
  await jest.advanceTimersByTimeAsync(500)
  expect(get).toHaveBeenCalledTimes(2)
  stop()
  jest.useRealTimers()
})
