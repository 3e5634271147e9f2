/*
 * Renders the blocks of an activity's page one by one and checks which texts and buttons each kind
 * of viewer gets. Fixtures come from `activityOf`, with only the fields that matter to a case
 * spelled out. The host card gets its answers from faked requests, while the tests that sign in
 * talk to the test service, which can also hold an answer back and list the requests made.
 */
import { render, screen, userEvent, waitFor } from '@testing-library/react-native'
import * as Notifications from 'expo-notifications'
import { Linking, Share } from 'react-native'

import type { Activity, Trust } from '@/lib/records'
import { activityOf } from '@/test/activity'
import { fakeRequests } from '@/test/fakeRequests'
import { Phone } from '@/test/Phone'
import { meetingId, useTestService } from '@/test/service'

import { HostCard } from './HostCard'
import { HowItWillBeBlock } from './HowItWillBeBlock'
import { JoinedActions } from './JoinedActions'
import { RosterHead } from './RosterHead'
import { WhyBlock } from './WhyBlock'
import { YouGoingView } from './YouGoingView'

const service = useTestService()
/**
 * Labels in the order of the screen, so comparing the whole list catches a missing, an extra and a
 * misplaced button alike.
 */
const buttons = () => screen.queryAllByRole('button').map(button => button.props.accessibilityLabel)

describe('the host card', () => {
  const { host } = activityOf()
  const trust = (fields: Partial<Trust>) => ({ status: 200, text: JSON.stringify({ user: host, trust: fields }) })

  // A share of 0.857 is rounded to 86 %. Zero meetings are left out, but a rate of zero is still
  // told; a rate that is absent is not.
  test.each([
    [{ hosted: 12, attendanceRate: 0.857 }, 'встреч: 12 · приходят 86 %'],
    [{ hosted: 0, attendanceRate: 0 }, 'приходят 0 %'],
    [{ hosted: 3 }, 'встреч: 3'],
  ])('%j', async (fields, line) => {
    // The answer has to be queued before the render, because the card may ask as soon as it
    // appears.
    fakeRequests().next(trust(fields))
    render(<HostCard host={host} onPress={() => {}} />)
    // Read without waiting: the word must be there before the answer about trust has arrived.
    expect(screen.getByText('организатор')).toBeOnTheScreen()
    expect(await screen.findByText(line)).toBeOnTheScreen()
  })

  test('never shows what was learnt of another host', async () => {
    // Two answers, handed out in order: 12 meetings for the first host and 3 for the second.
    fakeRequests().next(trust({ hosted: 12 }), trust({ hosted: 3 }))
    render(<HostCard host={host} onPress={() => {}} />)
    await screen.findByText('встреч: 12')
    // Only the id differs, so it is the id that has to part one host's answer from the other's.
    // The next check runs before the second answer can land.
    screen.rerender(<HostCard host={{ ...host, id: 'other' }} onPress={() => {}} />)
    expect(screen.getByText('организатор')).toBeOnTheScreen()
    await screen.findByText('встреч: 3')
  })
})

test('says why to come, and promises nobody for a past meeting', () => {
  const activity = activityOf({ purpose: 'Познакомиться', firstTimersCount: 1 })
  render(<WhyBlock activity={activity} />)
  expect(screen.getByText('Зачем: Познакомиться')).toBeOnTheScreen()
  expect(screen.getByText('Один участник идёт впервые')).toBeOnTheScreen()
  // The same newcomer count as before: the status alone takes the line away.
  screen.rerender(<WhyBlock activity={{ ...activity, status: 'completed' }} />)
  expect(screen.queryByText('Один участник идёт впервые')).toBeNull()
  // With no purpose, no newcomers and an empty list of rules, the block must render nothing at
  // all, not even an empty frame that would leave a gap.
  screen.rerender(<WhyBlock activity={activityOf({ rules: [] })} />)
  expect(screen.toJSON()).toBeNull()
})

test('heads the roster with its limit, if there is one', () => {
  render(<RosterHead title="Кто идёт" count={4} capacity={8} onPress={() => {}} />)
  // The arrow is drawn but kept out of the accessible name, so that a screen reader does not read
  // it aloud.
  expect(screen.getByRole('link', { name: 'Кто идёт · 4 из 8' })).toHaveTextContent('Кто идёт · 4 из 8 ›')
  // A capacity of 0 stands for no limit and leaves just «4». Without `onPress` the title is a
  // plain heading, not a link.
  screen.rerender(<RosterHead title="Кто идёт" count={4} capacity={0} />)
  expect(screen.getByRole('heading')).toHaveTextContent('Кто идёт · 4')
})

test('explains to newcomers only', () => {
  const activity = activityOf({ viewerNewcomer: { firstMeeting: true, firstWithHost: true } })
  render(<HowItWillBeBlock activity={activity} isHost={false} />)
  expect(screen.getByText('Уйти можно в любой момент — это нормально.')).toBeOnTheScreen()
  expect(screen.queryByText(/Встречаемся/)).toBeNull()
  // The activity still carries the newcomer flags, so it is `isHost` alone that empties the block.
  screen.rerender(<HowItWillBeBlock activity={activity} isHost />)
  expect(screen.toJSON()).toBeNull()
})

describe('what people in the meeting can do', () => {
  // No seat is held and no friend has joined: the one state in which a guest may ask for a seat.
  // The cases below show that a host, or a meeting under way, gets no such offer even so.
  const free = { held: false, guestJoined: false }

  test.each<[string, Partial<Activity>, boolean, string[]]>([
    ['the host', { myPlusOne: free }, true, ['В календарь']],
    ['a guest', {}, false, ['В календарь', 'Позвать одного']],
    ['a guest with a seat to keep', { myPlusOne: free }, false, ['В календарь', 'Позвать одного', 'Иду с другом']],
    [
      'a guest with a kept seat',
      { myPlusOne: { held: true, guestJoined: false } },
      false,
      ['В календарь', 'Позвать одного', 'Место для друга · отпустить'],
    ],
    [
      'a guest whose friend is in',
      { myPlusOne: { held: false, guestJoined: true } },
      false,
      ['В календарь', 'Позвать одного'],
    ],
    ['during the meeting', { myPlusOne: free, status: 'ongoing' }, false, ['В календарь', 'Позвать одного']],
    ['after it', { status: 'completed' }, false, []],
  ])('%s', (_who, fields, isHost, actions) => {
    // Every case compares the complete list, so «после» an end of the meeting means no buttons
    // whatsoever.
    render(<JoinedActions activity={activityOf(fields)} isHost={isHost} onChanged={() => {}} />)
    expect(buttons()).toEqual(actions)
  })

  test('a refused seat loads the meeting again all the same', async () => {
    await service.signInAs('masha')
    const onChanged = jest.fn()
    const activity = activityOf({ id: meetingId('beg'), myPlusOne: free })
    render(<JoinedActions activity={activity} isHost={false} onChanged={onChanged} />)
    await userEvent.press(screen.getByRole('button', { name: 'Иду с другом' }))
    // The page has to load again even though the request failed, as what it showed may be out of
    // date. Exactly once, so a refusal does not set off two loads.
    await waitFor(() => expect(onChanged).toHaveBeenCalledTimes(1))
  })
})

describe('right after joining', () => {
  const show = (fields: Partial<Activity>, left: number) =>
    render(<YouGoingView activity={activityOf(fields)} left={left} onDone={() => {}} onChanged={() => {}} />, {
      wrapper: Phone,
    })

  test('says the weekday, and leaves out a place that is not known', async () => {
    // Month 2 is March, as months count from zero, and 13 March 2026 is a Friday. The date is
    // built in local time, so 19:00 holds in whatever zone the tests run.
    show({ title: 'Кофе', startsAt: new Date(2026, 2, 13, 19, 0).toISOString(), place: '' }, 3)
    expect(screen.getByRole('heading', { name: 'Вы идёте в пятницу' })).toBeOnTheScreen()
    expect(screen.getByText('Кофе · 19:00')).toBeOnTheScreen()
    expect(screen.getByText('осталось 3 места')).toBeOnTheScreen()
    // The reminder button turns up asynchronously; waiting for it lets that update land inside
    // this test.
    await screen.findByTestId('you-going-notify')
  })

  // The two flags at the end say whether the invitation and the offer to keep a seat are shown. A
  // seat already held leaves the invitation but takes away the offer.
  test.each<[string, Partial<Activity>, number, boolean, boolean]>([
    ['a full meeting', {}, 0, false, false],
    ['a full meeting with a seat to ask for', { myPlusOne: { held: false, guestJoined: false } }, 0, true, true],
    ['a kept seat', { myPlusOne: { held: true, guestJoined: false } }, 2, true, false],
  ])('%s', async (_name, fields, left, invites, keepsSeat) => {
    show({ status: 'upcoming', ...fields }, left)
    // Wait first, then look for what is absent: a `queryBy` made too early would find nothing
    // merely because the view had not settled.
    await screen.findByTestId('you-going-notify')
    expect(screen.queryByTestId('you-going-invite') !== null).toBe(invites)
    expect(screen.queryByText('Иду с другом — придержать место ›') !== null).toBe(keepsSeat)
  })

  test('a second tap while the friend’s link is on its way opens no second share sheet', async () => {
    const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' })
    await service.signInAs('masha')
    // Keeps the answer back until `release()`, so the second tap surely falls while the first is
    // still being served.
    const release = service.hold('GET /activities/*/guest-link')
    show({ id: meetingId('beg') }, 1)
    await userEvent.press(await screen.findByTestId('you-going-invite'))
    await userEvent.press(screen.getByTestId('you-going-invite'))
    release()
    await waitFor(() => expect(share).toHaveBeenCalled())
    // The share sheet alone would not prove it, as the check above accepts several calls; the
    // count of link requests does.
    expect(service.requests().filter(({ path }) => path.endsWith('/guest-link'))).toHaveLength(1)
  })

  test('offers reminders until they are allowed', async () => {
    const openSettings = jest.spyOn(Linking, 'openSettings').mockResolvedValue()
    show({}, 1)
    await userEvent.press(await screen.findByTestId('you-going-notify'))
    expect(openSettings).toHaveBeenCalled()

    // Serves a single request for permission, the one made by the next press. The first press
    // ended in the phone's settings instead, and this one must make the button disappear.
    jest
      .mocked(Notifications.requestPermissionsAsync)
      .mockResolvedValueOnce({ status: 'granted' } as Notifications.NotificationPermissionsStatus)
    await userEvent.press(screen.getByTestId('you-going-notify'))
    await waitFor(() => expect(screen.queryByTestId('you-going-notify')).not.toBeOnTheScreen())
  })
})
