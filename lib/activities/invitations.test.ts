/*
 * Runs the invitation actions against the test service, with failures set up by `service.refuse`.
 * Each outcome is looked for where it shows: in the text handed to the mocked share sheet, in what
 * the service holds afterwards, in its list of requests, or in the toasts. A lost connection and a
 * lost answer are kept apart, because after a lost answer the service may have done what was
 * asked.
 */
import { Alert, Share } from 'react-native'

import type { Activity, HistoryPage, Visibility } from '../records'
import { activityOf } from '@/test/activity'
import { meetingId, personId, threadId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { goWithFriend, guestLink, inviteInChat, inviteOneFriend, releasePlusOne } from './invitations'

const service = useTestService()
const share = jest.spyOn(Share, 'share')

beforeEach(() => {
  // Resetting also drops the recorded calls, which `invite` further down returns in full. By
  // default sharing fails, so a result of true for a kept seat can't depend on the share sheet.
  share.mockReset().mockRejectedValue(new Error('closed'))
})

const activityFor = async (who: string, id: string): Promise<Activity> =>
  (await service.act<{ activity: Activity }>(who, `GET /activities/${id}`)).activity

test('tells a friend when and where also without a connection, and with the public link then', async () => {
  await service.signInAs('masha')
  expect(await guestLink(meetingId('kofe'))).toContain('utm_medium=invite_guest')

  // From here `guestLink` has to fall back to the public link. The two differ in utm_medium:
  // invite_guest for the guest's own, share for the public one.
  service.refuse('GET /activities/*/guest-link', { cut: 'connection' })
  await inviteOneFriend(activityOf({ id: meetingId('kofe') }))
  expect(share).toHaveBeenCalledWith({
    message: expect.stringMatching(/^Я иду на «Кофе» — .* · \d+:\d\d, Кафе\. Пойдёшь со мной\?\n.*utm_medium=share$/),
  })
})

test("keeps a friend's seat, also when the link is not shared, and gives it back", async () => {
  await service.signInAs('masha')
  const dinner = await activityFor('masha', meetingId('uzhin'))
  // Sharing rejects here, and the answer is still true: `goWithFriend` catches that failure apart
  // from the request for the seat.
  expect(await goWithFriend(dinner)).toBe(true)
  expect(share).toHaveBeenCalledWith({ message: expect.stringContaining('Держу для тебя место') })
  expect((await activityFor('masha', dinner.id)).myPlusOne?.held).toBe(true)
  // Only the first answer is lost. The release is marked `repeatable`, so it can be sent again and
  // still report success.
  service.refuse('DELETE /activities/*/plus-one', { cut: 'answer', times: 1 })
  expect(await releasePlusOne(dinner.id)).toBe(true)
  expect((await activityFor('masha', dinner.id)).myPlusOne?.held).toBe(false)
})

test('keeps no seat whose link got lost', async () => {
  await service.signInAs('masha')
  const dinner = await activityFor('masha', meetingId('uzhin'))
  // The seat may be taken on the service while its link never arrives. `goWithFriend` then sends a
  // DELETE, and the reading below shows that the seat was given back.
  service.refuse('POST /activities/*/plus-one', { cut: 'answer', times: 1 })
  expect(await goWithFriend(dinner)).toBe(false)
  expect((await activityFor('masha', dinner.id)).myPlusOne?.held).toBe(false)
})

describe('while a seat is kept', () => {
  beforeEach(async () => {
    await service.signInAs('masha')
    await service.act('masha', `POST /activities/${meetingId('uzhin')}/plus-one`)
    // Sharing succeeds in this group, so a toast can come only from the request for the link.
    share.mockResolvedValue({ action: 'sharedAction' })
  })
  // Presses the button with the given text and returns every text shared so far; an empty list
  // means that the share sheet was not opened.
  const invite = async (whom: string) => {
    jest
      .spyOn(Alert, 'alert')
      .mockImplementationOnce((_title, _message, buttons) => buttons?.find(({ text }) => text === whom)?.onPress?.())
    await inviteOneFriend(await activityFor('masha', meetingId('uzhin')))
    return share.mock.calls.map(([content]) => ('message' in content ? content.message : ''))
  }

  // Cancelling gives neither 'friend' nor 'other', so `inviteOneFriend` shares nothing.
  test.each([
    ['Друга, для которого держу место', [expect.stringMatching(/Держу для тебя место .*\n.*invite_guest/)]],
    ['Кого-то ещё', [expect.stringContaining('Пойдёшь со мной?')]],
    ['Отмена', []],
  ])('only the friend it is for gets its link: «%s»', async (whom, shared) => {
    expect(await invite(whom)).toEqual(shared)
    expect(toasts()).toEqual([])
  })

  test('the friend gets a guest’s link when the service gives that of the seat only once', async () => {
    // A 409 is the one refusal that `shareSeat` answers with the guest link, and without a toast.
    service.refuse('POST /activities/*/plus-one', { status: 409 })
    const text = expect.stringMatching(/Пойдёшь со мной\?\n.*invite_guest/)
    expect(await invite('Друга, для которого держу место')).toEqual([text])
    expect(toasts()).toEqual([])
  })

  test('without an answer the friend gets no other link, and the seat stays theirs', async () => {
    // Without `times` the rule holds for every attempt. A lost answer is no 409, so the action
    // tells of the failure, and it sends no DELETE that would free the seat.
    service.refuse('POST /activities/*/plus-one', { cut: 'answer' })
    expect(await invite('Друга, для которого держу место')).toEqual([])
    expect(toasts()).toEqual(['Не удалось получить ссылку. Проверьте связь и попробуйте ещё раз.'])
    expect((await activityFor('masha', meetingId('uzhin'))).myPlusOne?.held).toBe(true)
  })
})

test("tells the service's reason, and of a bad connection when there is none", async () => {
  await service.signInAs('masha')
  const activity = activityOf({ id: meetingId('beg') })
  // No failure is set up for this call: the test service itself turns masha down, and its reason
  // follows the title in the first toast.
  expect(await goWithFriend(activity)).toBe(false)
  service.refuse('DELETE /activities/*/plus-one', { cut: 'connection' })
  expect(await releasePlusOne(activity.id)).toBe(false)
  expect(toasts()).toEqual([
    'Место не придержать. Место для друга держат участники встречи',
    'Не получилось. Проверьте связь и попробуйте ещё раз.',
  ])
})

describe('a personal invitation', () => {
  const olya = { id: personId('olya'), name: 'Ольга Новикова' }
  const invite = (visibility?: Visibility) => inviteInChat(activityOf({ id: meetingId('kofe'), visibility }), olya)
  // Read as olya, so the text is known to have reached the person invited, not just to have been
  // sent.
  const lastText = async () => {
    const { messages } = await service.act<HistoryPage>('olya', `GET /threads/${threadId('masha', 'olya')}/messages`)
    return messages.at(-1)?.text
  }
  beforeEach(() => service.signInAs('masha'))

  test('goes into the chat, also when its first answer gets lost', async () => {
    // The invitation has to be asked for again after the lost answer before the message can
    // follow.
    service.refuse('POST /activities/*/invitations', { cut: 'answer', times: 1 })
    expect(await invite()).toBe(true)
    expect(await lastText()).toMatch(/^Ольга, привет! Собираю «.*» — .*\d.* Приходи!\nhttp.*invite_guest/)
    const path = `/activities/${meetingId('kofe')}/invitations`
    expect(service.requests()).toContainEqual({ method: 'POST', path, body: { userIds: [olya.id] } })
  })

  test('to a meeting of the invited carries no link by which others get in', async () => {
    expect(await invite('inviteOnly')).toBe(true)
    // The link must be the public one here, since `opensByLink` rules out the guest link before it
    // is even requested.
    expect(await lastText()).toMatch(/\nhttp.*utm_medium=share$/)
  })

  test.each([
    ['goes out also to somebody invited before', 409, true],
    ['stays behind when the invitation is refused', 422, false],
  ])('has a message that %s', async (_name, status, isSent) => {
    // A 409 counts as invited already, so the message still goes out; a 422 ends `inviteInChat`
    // before it looks up the thread.
    service.refuse('POST /activities/*/invitations', { status })
    expect(await invite()).toBe(isSent)
    expect(service.requests().some(({ path }) => path === '/messages')).toBe(isSent)
  })

  test('fails when only the message does', async () => {
    // The invitation has gone through by then, yet the result is false, so that the caller can try
    // again; `inviteOnce` copes with the repeated invitation.
    service.refuse('POST /messages', { cut: 'connection' })
    expect(await invite()).toBe(false)
    expect(toasts()).toEqual(['Не удалось позвать. Проверьте связь и попробуйте ещё раз.'])
  })
})
