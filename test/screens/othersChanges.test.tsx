/** What somebody else does shows on the screen in front, or at the latest when the user is back at it. */
import { act, screen } from '@testing-library/react-native'
import { router } from 'expo-router'

import ActivityChat from '@/app/activity-chat/[id]'
import ActivityDetail from '@/app/activity/[id]'
import Members from '@/app/activity/[id]/members'
import Requests from '@/app/activity/[id]/requests'
import BillDetail from '@/app/bill/[billId]'
import Bills from '@/app/bills/[id]'
import CommunityPost from '@/app/community-post/[id]'
import MyActivities from '@/app/my-activities'
import Promises from '@/app/promises'
import { FeedScreen } from '@/features/discovery/FeedScreen'
import { billId } from '@/service/bills/sample'

import '../flashList'
import { reconnectLive, sendLive } from '../liveSocket'
import { Blank, GatedStack, openApp } from '../openApp'
import { meetingId, personId, postId, useTestService } from '../service'

const service = useTestService()

/**
 * The same routes serve each test of the file. `settings` is a blank page that can be pushed over
 * another screen and left again.
 */
const SCREENS = {
  'activity-chat/[id]': ActivityChat,
  'activity/[id]': ActivityDetail,
  'activity/[id]/members': Members,
  'activity/[id]/requests': Requests,
  'bill/[billId]': BillDetail,
  'bills/[id]': Bills,
  'community-post/[id]': CommunityPost,
  feed: FeedScreen,
  'my-activities': MyActivities,
  promises: Promises,
  settings: Blank,
}

const [kofe, nastolki, knigi, uzhin, vchera] = (['kofe', 'nastolki', 'knigi', 'uzhin', 'vchera'] as const).map(
  meetingId,
)
const insurance = billId('Страховка')
const rules = postId('pravila')
const GONE = /^Встреча закрыта/
/**
 * Spread into the body of the offset call as `userId`; elsewhere the id alone goes into paths and
 * lists.
 */
const masha = { userId: personId('masha') }

// `change` listens in the name of the same user, so the events it passes on are those meant for
// whoever is signed in here.
beforeEach(() => service.signInAs('masha'))

/** Does something in somebody's name, and tells the app what the service tells it then. */
async function change(...call: Parameters<typeof service.act>): Promise<void> {
  // Listening begins before the act; begun after it, it could miss the events that the act sets
  // off.
  const { heard } = await service.listen('masha')
  await service.act(...call)
  // A `pong` tells of no change, so it isn't handed to the app. The rest go out one by one in the
  // order they were heard.
  for (const event of await heard()) if (event.type !== 'pong') sendLive(event.type, event.payload)
}

// Each row opens a page, waits for `before`, lets somebody act through `change` and waits for
// `after`. The user touches nothing in between, so the live events are the cue the test gives.
// With a new guest the heading goes from 6 to 7 while the page stays open.
test.each<[name: string, url: string, before: RegExp, change: Parameters<typeof change>, after: RegExp]>([
  [
    'a cancelled meeting among one’s own',
    '/my-activities',
    /идут 4 из 6/,
    ['lena', `POST /activities/${uzhin}/cancel`, { reason: 'Потоп' }],
    /^пн.*отменена/,
  ],
  ['a new guest', `/activity/${kofe}/members`, /^Кто идёт · 6/, ['vera', `POST /activities/${kofe}/join`], /· 7/],
  ['a request', `/activity/${nastolki}/requests`, /^Полина/, ['vera', `POST /activities/${nastolki}/join`], /^Вера/],
  [
    'the end of a meeting, to its guests',
    `/activity/${uzhin}/members`,
    /^Кто идёт · 4/,
    ['lena', `DELETE /activities/${uzhin}`],
    GONE,
  ],
  [
    'the end of a meeting, to its team',
    `/activity/${knigi}/requests`,
    /^Дарья/,
    ['vera', `DELETE /activities/${knigi}`],
    GONE,
  ],
  [
    'a comment on one’s post',
    `/community-post/${rules}`,
    /^1 комментарий/,
    ['artem', `POST /community-posts/${rules}/comments`, { text: 'Согласен', replyToId: null }],
    /^Согласен/,
  ],
  [
    'a new promise',
    '/promises',
    /^Вам обещали/,
    [
      'ilya',
      `POST /activities/${vchera}/promises`,
      { direction: 'given', userIds: [masha.userId], text: 'Верну книгу' },
    ],
    /^Верну книгу/,
  ],
  [
    'a confirmed payment',
    `/bill/${insurance}`,
    /^Вы · ждёт подтверждения/,
    ['kostya', `POST /bills/${insurance}/participants/${masha.userId}/confirm`],
    /Все рассчитались/,
  ],
])('%s', async (_name, url, before, call, after) => {
  openApp(url, SCREENS, GatedStack)
  // Names stand in the labels of their rows, too.
  const see = (words: RegExp) => screen.findByText(words, { includeHiddenElements: true })
  // Without this wait the change could reach the service before the first load, and the page would
  // show `after` without having needed an event.
  await see(before)
  await change(...call)
  await see(after)
})

test('a notification, by the bell of the feed', async () => {
  openApp('/feed', SCREENS, GatedStack)
  await screen.findByRole('button', { name: 'Уведомления, непрочитанных: 5' })
  // One join adds one unread notification, 5 to 6, while the feed stays open.
  await change('vera', `POST /activities/${kofe}/join`)
  expect(await screen.findByRole('button', { name: 'Уведомления, непрочитанных: 6' })).toBeOnTheScreen()
})

// These rows call `service.act` directly, so the test hands no event to the app. The return to the
// screen has to bring the new text: for the guest, 4 of 6 become 5 of 6.
test.each<[name: string, url: string, before: RegExp, call: Parameters<typeof service.act>, after: RegExp]>([
  ['a guest', `/activity/${uzhin}/members`, /· 4 из 6/, ['ilya', `POST /activities/${uzhin}/join`], /· 5 из 6/],
  [
    'a topic',
    `/activity/${uzhin}`,
    /^Тем пока нет/,
    ['lena', `POST /activities/${uzhin}/topics`, { texts: ['Хинкали'] }],
    /^Хинкали/,
  ],
  [
    'who is sure to come',
    `/activity-chat/${uzhin}`,
    /1 из 4/,
    ['katya', `POST /activities/${uzhin}/confirm`],
    /2 из 4/,
  ],
])('back at the screen the user sees %s', async (_name, url, before, call, after) => {
  openApp(url, SCREENS, GatedStack)
  const see = (words: RegExp) => screen.findByText(words, { includeHiddenElements: true })
  await see(before)
  act(() => router.push('/settings'))
  await service.act(...call)
  act(() => router.back())
  await see(after)
})

// The user stays on the page here, and the events of the act are not passed on, just as with a
// broken line.
test.each<[name: string, url: string, before: RegExp, call: Parameters<typeof service.act>, after: RegExp]>([
  ['a guest', `/activity/${kofe}/members`, /^Кто идёт · 6/, ['vera', `POST /activities/${kofe}/join`], /· 7/],
  [
    'a payment',
    `/bills/${vchera}`,
    /поровну$/,
    ['ilya', `POST /activities/${vchera}/bills/offset`, { ...masha, currency: 'RUB' }],
    /^Подтвердить зачёт/,
  ],
  [
    'the end of a meeting among one’s own',
    '/my-activities',
    /идут 4 из 6/,
    ['lena', `POST /activities/${uzhin}/cancel`, { reason: 'Потоп' }],
    /^пн.*отменена/,
  ],
])('%s that came while the line was down', async (_name, url, before, call, after) => {
  openApp(url, SCREENS, GatedStack)
  await screen.findByText(before)
  await service.act(...call)
  // The reconnection has to follow the act: it is the cue to read again what may have been missed,
  // and any earlier there would be nothing new to read.
  reconnectLive()
  await screen.findByText(after)
})
