/** What the app asks for while nobody looks, and when somebody comes back to it. */
import '../flashList'

import { act, screen } from '@testing-library/react-native'

import Thread from '@/app/thread/[id]'
import { ChatsScreen } from '@/features/chat/ChatsScreen'
import { FeedScreen } from '@/features/discovery/FeedScreen'
import { delay } from '@/lib/async/waiting'
import { useChatUnread } from '@/lib/chats/unread'
import { MINUTE_MS } from '@/lib/durations'
import type { Notification } from '@/lib/records'
import { NotificationsScreen } from '@/shell/NotificationsScreen'

import { setAppState } from '../comings'
import { openLive, sendLive } from '../liveSocket'
import { GatedStack, openApp } from '../openApp'
import { meetingId, threadId, useTestService } from '../service'

const service = useTestService()
const WITH_KATYA = { threadId: threadId('masha', 'katya') }
const CHAT = `/thread/${WITH_KATYA.threadId}`

/**
 * Mounts the hook alone and draws nothing, so whatever is asked for at this address comes from the
 * hook and not from a screen.
 */
function ChatNumber() {
  useChatUnread()
  return null
}

/** Katya's message comes while the app is away. */
async function missMessage(): Promise<void> {
  // The app goes away before the message exists, so neither the write nor the live event reaches
  // it in the foreground.
  act(() => setAppState('background'))
  await service.act('katya', 'POST /messages', { ...WITH_KATYA, text: 'Ау' })
  sendLive('message.created', WITH_KATYA)
}

/** What is asked for until all is quiet. */
async function callsAfter(step: () => unknown): Promise<string[]> {
  const before = service.requests().length
  await step()
  let count: number
  // Quiet means a 600 ms wait without a new request. With 4 requests before the step and 7 after
  // it, a wait that still finds 7 ends the loop, and the GETs among indexes 4 to 6 are returned.
  do {
    count = service.requests().length
    await act(() => delay(600))
  } while (service.requests().length > count)
  // Anything but a GET becomes an empty array, which flatMap drops; Katya's own POST therefore
  // does not count as something the app asked for.
  return service.requests().flatMap(({ method, path }, index) => (index >= before && method === 'GET' ? path : []))
}

const SCREENS = {
  feed: FeedScreen,
  chat: ChatsScreen,
  notifications: NotificationsScreen,
  'thread/[id]': Thread,
  'number-on-the-tab': ChatNumber,
}

test.each(['/feed', '/chat', '/notifications', CHAT, '/number-on-the-tab'])(
  '%s rests in the background, and asks for each thing once at the return',
  async address => {
    await service.signInAs('masha')
    await callsAfter(() => openApp(address, SCREENS, GatedStack))
    await callsAfter(openLive)
    const inBackground = await callsAfter(async () => {
      await missMessage()
      sendLive('notification.created', { notification: { data: { activityId: meetingId('kofe') } } as Notification })
    })
    expect(inBackground).toEqual([])

    const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 10 * MINUTE_MS)
    const asked = await callsAfter(async () => {
      act(() => setAppState('active'))
      await act(() => delay(50))
      openLive()
    })
    clock.mockRestore()
    // An empty list would pass the next check too, so a return that asks for nothing has to fail
    // here.
    expect(asked).not.toEqual([])
    expect(asked).toEqual([...new Set(asked)])
  },
)

test('a chat shows at the return what came in the background', async () => {
  await service.signInAs('masha')
  openApp(CHAT, SCREENS, GatedStack)
  await screen.findByLabelText('Сообщение')
  // The field is waited for first, so the chat is already open when the message is missed and
  // cannot get it from its opening load.
  await missMessage()
  act(() => setAppState('active'))
  expect(await screen.findByText('Ау')).toBeOnTheScreen()
})
