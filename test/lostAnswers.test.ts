/**
 * Calls whose answer is lost. What the service may do twice is sent again, and nobody reads that it has failed. What
 * makes something new goes out once.
 */
import { dismissNews, likeNews } from '@/features/news/api'
import { savePrivacy } from '@/lib/account/api'
import { stopSeries } from '@/lib/activities/after/recaps'
import { completeDebrief, rateParticipant } from '@/lib/activities/after/debriefs'
import { saveMarks } from '@/lib/activities/attendance'
import { changeMembership } from '@/lib/activities/membership'
import { invitePeople } from '@/lib/activities/organising'
import { changeBill, changeShare } from '@/lib/bills/api'
import { saveChatPrefs } from '@/lib/chats/api'
import { resolveDirectThreadId } from '@/lib/chats/history'
import { joinCommunity, removeCommunityMember } from '@/lib/communities/api'
import { changePost, getPost, setPostPinned } from '@/lib/communities/posts'
import { askToJoinCircle } from '@/lib/people/circle'
import { addPlaceInterest, removePlaceInterest } from '@/lib/people/interestPages'
import { saveReview } from '@/lib/places/history'
import {
  addCollaborator,
  addToList,
  getPlaceList,
  removeCollaborator,
  removeFromList,
  savePlaceList,
  setItemNote,
  setVisited,
  unsavePlaceList,
} from '@/lib/places/lists'
import { setPlaceHelpers } from '@/lib/places/mine'
import type { BillWrite } from '@/lib/records'
import { setLegsMode } from '@/lib/trips/plan'
import { billId } from '@/service/bills/sample'
import type { Call } from '@/service/controls'
import {
  communityId,
  meetingId,
  myPlaceId,
  newsId,
  personId,
  placeId,
  placeListId,
  postId,
  useTestService,
} from '@/test/service'

const service = useTestService()

const LUNCH = meetingId('obed')
const COFFEE = placeListId('coffee')
const CAFE = placeId('cherny')
const POINT = { name: 'Чёрный', lat: 55.76, lng: 37.65 }
const KATYA = { id: personId('katya'), name: 'Екатерина', initials: 'Е', colorHex: '#101010' }
const TEA: BillWrite = {
  title: 'Чай',
  amount: 100_00,
  currency: 'RUB',
  mode: 'equal',
  receiptUrls: [],
  participants: [{ userId: personId('katya') }],
}
const firstItem = async () => (await getPlaceList(COFFEE)).items[0]!.id

const writes = () => service.requests().filter(({ method }) => method !== 'GET')

test.each<[call: Call, write: () => Promise<unknown>]>([
  ['DELETE /activities/*/series', () => stopSeries(LUNCH)],
  ['POST /activities/*/confirm', () => changeMembership(meetingId('knigi'), 'confirm')],
  ['POST /communities/*/join', () => joinCommunity(communityId('kino'))],
  ['POST /activities/*/attendance', () => saveMarks(LUNCH, [KATYA], undefined, { [KATYA.id]: true })],
  ['POST /activities/*/debrief/complete', () => completeDebrief(LUNCH)],
  ['PUT /activities/*/debrief/reviews/*', () => rateParticipant(LUNCH, personId('lena'), 5)],
  ['PATCH /activities/*/legs-mode', () => setLegsMode(LUNCH, 'self')],
  [
    'POST /bills/*/participants/*/mark-paid',
    () => changeShare(billId('Квартира на две ночи'), personId('masha'), 'mark-paid'),
  ],
  ['PATCH /bills/*', () => changeBill(billId('Такси для коробок'), TEA)],
  ['POST /threads', () => resolveDirectThreadId(personId('vera'))],
  ['PATCH /chats/*/*/prefs', () => saveChatPrefs('activity', LUNCH, { muted: true })],
  ['DELETE /communities/*/members/*', () => removeCommunityMember(communityId('nastolki'), personId('oleg'))],
  [
    'PATCH /community-posts/*',
    async () => {
      const { post } = await getPost(postId('turnir'))
      await changePost(post)({ text: 'Реванш в четверг', photoUrls: [], hidePreview: false })
    },
  ],
  ['POST /community-posts/*/pin', () => setPostPinned(postId('turnir'), true)],
  ['POST /news/*/like', () => likeNews(newsId('vinyl'), true)],
  ['POST /news/*/dismiss', () => dismissNews(newsId('vinyl'))],
  ['PUT /places/*/visited', () => setVisited(CAFE, true, POINT)],
  ['POST /places/*/interests', () => addPlaceInterest(CAFE, { ...POINT, tag: 'языки' })],
  ['DELETE /places/*/interests/*', () => removePlaceInterest(CAFE, 'языки')],
  ['POST /me/places/*/helpers', () => setPlaceHelpers(myPlaceId('home'), [{ user: KATYA, role: 'admin' }])],
  ['POST /place-lists/*/save', () => savePlaceList(placeListId('books'))],
  ['DELETE /place-lists/*/save', () => unsavePlaceList(placeListId('books'))],
  ['PATCH /place-lists/*/items/*', async () => setItemNote(COFFEE, await firstItem(), 'У окна')],
  ['DELETE /place-lists/*/items/*', async () => removeFromList(COFFEE, await firstItem())],
  ['POST /place-lists/*/collaborators', () => addCollaborator(COFFEE, personId('lena'))],
  ['DELETE /place-lists/*/collaborators/*', () => removeCollaborator(COFFEE, personId('anya'))],
  ['PUT /me/privacy', () => savePrivacy({ publicProfile: true, showDistance: false, invitesFromAll: false })],
])('%s', async (call, write) => {
  await service.signInAs('masha')
  service.refuse(call, { cut: 'answer', times: 1 })
  await write()
  expect(writes()).toHaveLength(2)
})

test.each<[call: Call, write: () => Promise<unknown>, told: unknown]>([
  ['POST /places/*/reviews', () => saveReview(placeId('chai'), 'Тихо'), true],
  ['POST /place-lists/*/items', () => addToList(COFFEE, { ...POINT, placeId: placeId('chai') }), undefined],
  ['POST /activities/*/invitations', () => invitePeople(meetingId('kofe'), [KATYA.id]), undefined],
  ['POST /circle/requests', () => askToJoinCircle(personId('lena')), 'outgoing'],
])('%s, once', async (call, write, told) => {
  await service.signInAs('masha')
  service.refuse(call, { cut: 'answer', times: 1 })
  expect(await write().catch(() => 'failed')).toBe(told)
  expect(writes()).toHaveLength(1)
})
