/*
 * Covers what a guest or host can do to bring an activity to others: put it into a calendar, share
 * a link, hold a seat for a friend or write a personal invitation. Most tests run against the test
 * service, signed in as one person; those of the personal invitation line up raw answers instead.
 * The system's calendar, links and share sheet are mocks, so the tests look at what was handed to
 * them and at the toasts that were shown.
 */
import { startActivityAsync } from 'expo-intent-launcher'
import { openURL } from 'expo-linking'
import { Share } from 'react-native'

import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'
import { fakeRequests } from '@/test/fakeRequests'
import { meetingId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import {
  addToCalendar,
  calendarEvent,
  goWithFriend,
  guestLink,
  inviteCandidates,
  inviteInChat,
  inviteOneFriend,
  releasePlusOne,
} from './invitations'

jest.mock('expo-linking', () => ({ openURL: jest.fn() }))

const service = useTestService()
const share = jest.spyOn(Share, 'share')

// The mocks are shared by the whole file, so calls and answers must not leak from one test into
// the next. Sharing is rejected by default, as if the sheet had been closed, and the tests that
// share have to cope with that.
beforeEach(() => {
  jest.mocked(openURL).mockReset().mockResolvedValue(true)
  jest.mocked(startActivityAsync).mockReset()
  share.mockReset().mockRejectedValue(new Error('closed'))
})

/**
 * Reads the activity as a given person, because fields such as myPlusOne depend on who asks.
 */
const activityFor = async (who: string, id: string): Promise<Activity> =>
  (await service.act<{ activity: Activity }>(who, `GET /activities/${id}`)).activity

describe('the calendar', () => {
  const startsAt = '2026-03-13T16:00:00.000Z'
  const eventOf = (fields: Partial<Activity>) => calendarEvent(activityOf({ startsAt, ...fields }), 'link')

  // Without a usable end the event lasts three hours: 16:00 gives 19:00. The end in the second row
  // equals the start, and that isn't usable either.
  test.each([
    ['no end', undefined, '2026-03-13T19:00:00.000Z'],
    ['an end before the start', '2026-03-13T16:00:00.000Z', '2026-03-13T19:00:00.000Z'],
    ['an end', '2026-03-13T17:00:00.000Z', '2026-03-13T17:00:00.000Z'],
  ])('with %s', (_name, endsAt, end) => {
    expect(eventOf({ endsAt })?.end.toISOString()).toBe(end)
  })

  // Both permission and an address that isn't empty are needed. If either is lacking, the location
  // falls back to the activity's own place, "Кафе", without even the name of the user's place.
  test('gets the address only when the viewer may see it', () => {
    const userPlace = { name: 'У Ани', canSee: true, address: 'Лесная, 5' }
    expect(eventOf({ userPlace })?.location).toBe('У Ани, Лесная, 5')
    expect(eventOf({ userPlace: { ...userPlace, canSee: false } })?.location).toBe('Кафе')
    expect(eventOf({ userPlace: { ...userPlace, address: '' } })?.location).toBe('Кафе')
  })

  test('gets notes without blank parts', () => {
    // A description of mere spaces counts as blank, so the link stands alone with no empty lines
    // before it.
    expect(eventOf({ description: '  ' })?.notes).toBe('link')
    expect(eventOf({ howToFind: 'Шарф', description: 'Играем' })?.notes).toBe('Как нас узнать: Шарф\n\nИграем\n\nlink')
  })

  test('opens with the event', async () => {
    await addToCalendar(activityOf({ startsAt }))
    const [action, { data, extra } = {}] = jest.mocked(startActivityAsync).mock.calls[0]!
    expect([action, data]).toEqual(['android.intent.action.INSERT', 'content://com.android.calendar/events'])
    // The start is passed in milliseconds, not as the ISO text of the record.
    expect(extra).toMatchObject({ title: 'Кофе', beginTime: Date.parse(startsAt), allDay: false })
    expect(openURL).not.toHaveBeenCalled()
  })

  // The code in the second row says nothing, so the message alone has to be recognised, in another
  // spelling too. An open calendar is no failure: neither the file nor a toast may follow.
  test.each([
    ['E_ACTIVITY_ALREADY_STARTED', 'IntentLauncher activity is already started.'],
    ['ERR', 'activityalreadystarted'],
  ])('stays as it is when it is open already: %s', async (code, message) => {
    jest.mocked(startActivityAsync).mockRejectedValue(Object.assign(new Error(message), { code }))
    await addToCalendar(activityOf({ startsAt }))
    expect(openURL).not.toHaveBeenCalled()
    expect(toasts()).toEqual([])
  })

  test('gets a file where no calendar opens', async () => {
    await service.signInAs('masha')
    // Any other error means that no calendar took the event, and the file is opened by its link
    // instead.
    jest.mocked(startActivityAsync).mockRejectedValue(new Error('no such activity'))
    await addToCalendar(activityOf({ id: meetingId('kofe') }))
    expect(openURL).toHaveBeenCalledWith(expect.stringContaining('.ics'))

    // Here the link to the file can't be had either, and the start is no date. Only now is the
    // user told that it failed.
    service.refuse('GET /activities/*/calendar-link', { cut: 'connection' })
    await addToCalendar(activityOf({ id: meetingId('kofe'), startsAt: '?' }))
    expect(toasts()).toEqual(['Не получилось добавить в календарь. Проверьте связь и попробуйте ещё раз.'])
  })
})

test('invites with the public link when the service makes none', async () => {
  await service.signInAs('masha')
  // The medium in the link tells the two kinds apart: invite_guest marks the one the service
  // makes, share the public one.
  expect(await guestLink(meetingId('kofe'))).toContain('utm_medium=invite_guest')

  service.refuse('GET /activities/*/guest-link', { status: 500 })
  // A refused guest link must not stop the invitation: the same message goes out with the public
  // link.
  await inviteOneFriend(activityOf({ id: meetingId('kofe') }))
  expect(share).toHaveBeenCalledWith({ message: expect.stringMatching(/Пойдёшь со мной\?\n.*utm_medium=share$/) })
})

test("keeps a friend's seat, also when the link is not shared, and gives it back", async () => {
  await service.signInAs('masha')
  const dinner = await activityFor('masha', meetingId('uzhin'))
  // True although sharing was rejected, since the result speaks of the seat and not of the
  // message.
  expect(await goWithFriend(dinner)).toBe(true)
  expect(share).toHaveBeenCalledWith({ message: expect.stringContaining('Держу для тебя место') })
  // Asked of the service again, because dinner was fetched before the seat was held and wouldn't
  // show it.
  expect((await activityFor('masha', dinner.id)).myPlusOne?.held).toBe(true)
  expect(await releasePlusOne(dinner.id)).toBe(true)
  expect((await activityFor('masha', dinner.id)).myPlusOne?.held).toBe(false)
})

// The first call is turned down by the service with words of its own, which the toast repeats. The
// second loses its connection and has no reason to show, so the general text appears.
test("tells the service's reason, and of a bad connection when there is none", async () => {
  await service.signInAs('masha')
  const activity = activityOf({ id: meetingId('beg') })
  expect(await goWithFriend(activity)).toBe(false)
  service.refuse('DELETE /activities/*/plus-one', { cut: 'connection' })
  expect(await releasePlusOne(activity.id)).toBe(false)
  expect(toasts()).toEqual([
    'Место не придержать. Место для друга держат участники встречи',
    'Не получилось. Проверьте связь и попробуйте ещё раз.',
  ])
})

describe('a personal invitation', () => {
  const lena = { id: 'lena', name: 'Елена Фёдорова' }
  const thread = { status: 200, text: '{"thread":{"id":"chat"}}' }

  test('goes into the chat', async () => {
    const requests = fakeRequests()
    // The answers are used up in the order of the requests: the invitation, the chat thread, the
    // guest link and the message. A change in that order inside inviteInChat has to be made here
    // too.
    requests.next({ status: 204 }, thread, { status: 200, text: '{"url":"link"}' }, { status: 200, text: '{}' })
    expect(await inviteInChat(activityOf({ id: 'coffee', place: '' }), lena)).toBe(true)

    const [invitation, , , message] = requests.sent
    expect(invitation).toMatchObject({ method: 'POST', body: '{"userIds":["lena"]}' })
    expect(invitation?.url).toMatch(/\/activities\/coffee\/invitations$/)
    expect(message?.url).toMatch(/\/messages$/)
    // The full name is cut to "Елена", and the last digit of the time stands right before the full
    // stop, which shows that the empty place left nothing behind. The link has a line of its own.
    expect(JSON.parse(message!.body!)).toMatchObject({
      threadId: 'chat',
      text: expect.stringMatching(/^Елена, привет! Собираю «Кофе» — .*\d\. Приходи!\nlink$/),
    })
  })

  test('fails when only the message does', async () => {
    // The invitation itself is accepted and the third answer has no body, but the last request
    // breaks. The whole then counts as failed, because the person has received no message.
    fakeRequests().next({ status: 204 }, thread, { status: 200 }, { breaks: 'before headers' })
    expect(await inviteInChat(activityOf(), lena)).toBe(false)
    expect(toasts()).toEqual(['Не удалось позвать. Проверьте связь и попробуйте ещё раз.'])
  })
})

// Suggestions are an extra, so a failed load gives an empty list and no toast; InviteFaces then
// takes no room.
test('has nobody to suggest when the list does not load', async () => {
  await service.signInAs('masha')
  service.refuse('GET /activities/*/invite-candidates', { status: 500 })
  expect(await inviteCandidates(meetingId('kofe'))).toEqual([])
  expect(toasts()).toEqual([])
})
