/*
 * Checks the blocks of the introduction by what a person would read or press. Server replies come
 * from `fakeRequests` and activities from `activityOf`, where a case names just the fields it is
 * about. The host card is tested across its loading, the texts by status and viewer, and the
 * actions by the exact list of buttons. The last group follows the release of a friend's seat from
 * the press, through the question, to the request.
 */
import { render, screen, waitFor } from '@testing-library/react-native'
import { Alert } from 'react-native'

import type { Activity, Trust } from '@/lib/records'
import { activityOf } from '@/test/activity'
import { fakeRequests } from '@/test/fakeRequests'
import { press } from '@/test/steps'

import { HostCard } from './HostCard'
import { HowItWillBeBlock } from './HowItWillBeBlock'
import { JoinedActions } from './JoinedActions'
import { WhyBlock } from './WhyBlock'

/**
 * Labels in the order of the screen, so `toEqual` also catches a pill that is out of place or
 * shouldn't be there.
 */
const buttons = () => screen.queryAllByRole('button').map(button => button.props.accessibilityLabel)

describe('the host card', () => {
  const { host } = activityOf()
  const trust = (fields: Partial<Trust>) => ({ status: 200, text: JSON.stringify({ user: host, trust: fields }) })

  // The first case pins the rounding, 85.7 to 86; the second tells a rate of 0, which is shown,
  // from 0 meetings, which are not; the third leaves the rate out.
  test.each([
    [{ hosted: 12, attendanceRate: 0.857 }, 'встреч: 12 · приходит на 86 % встреч'],
    [{ hosted: 0, attendanceRate: 0 }, 'приходит на 0 % встреч'],
    [{ hosted: 3 }, 'встреч: 3'],
  ])('%j', async (fields, line) => {
    // The reply has to be queued before the render, because the card starts loading as it mounts.
    fakeRequests().next(trust(fields))
    render(<HostCard host={host} onPress={() => {}} />)
    expect(screen.getByText('организатор')).toBeOnTheScreen()
    expect(await screen.findByText(line)).toBeOnTheScreen()
  })

  test('never shows what was learnt of another host', async () => {
    fakeRequests().next(trust({ hosted: 12 }), trust({ hosted: 3 }))
    render(<HostCard host={host} onPress={() => {}} />)
    await screen.findByText('встреч: 12')
    screen.rerender(<HostCard host={{ ...host, id: 'other' }} onPress={() => {}} />)
    // Read right after the rerender, with no waiting: the second reply hasn't been drawn yet, so
    // the fallback shows that the 12 meetings of the first host are gone.
    expect(screen.getByText('организатор')).toBeOnTheScreen()
    await screen.findByText('встреч: 3')
  })
})

test.each(['completed', 'cancelled'] as const)('says why to come, and promises nobody once %s', status => {
  const activity = activityOf({ purpose: 'Познакомиться', firstTimersCount: 1 })
  render(<WhyBlock activity={activity} />)
  expect(screen.getByText('Зачем: Познакомиться')).toBeOnTheScreen()
  expect(screen.getByText('Один участник идёт впервые')).toBeOnTheScreen()
  // Same activity with another status, so the lost line can only be due to the status.
  screen.rerender(<WhyBlock activity={{ ...activity, status }} />)
  expect(screen.queryByText('Один участник идёт впервые')).toBeNull()
  // With no purpose, rules or other lines the whole block must give null, not an empty box.
  screen.rerender(<WhyBlock activity={activityOf({ rules: [] })} />)
  expect(screen.toJSON()).toBeNull()
})

test('explains to newcomers only', () => {
  const activity = activityOf({ viewerNewcomer: { firstMeeting: true, firstWithHost: true } })
  render(<HowItWillBeBlock activity={activity} isHost={false} />)
  expect(screen.getByText('Уйти можно в любой момент — это нормально.')).toBeOnTheScreen()
  // Guards `omitPlace`: the line on where to meet would repeat the page head.
  expect(screen.queryByText(/Встречаемся/)).toBeNull()
  screen.rerender(<HowItWillBeBlock activity={activity} isHost />)
  expect(screen.toJSON()).toBeNull()
})

describe('what people in the meeting can do', () => {
  // A seat that the guest may still claim: neither held nor used by a friend.
  const free = { held: false, guestJoined: false }

  // Each row has a name, the fields that differ, whether the viewer is the host, and the pills
  // expected from left to right. The host's row has a free seat on purpose, to show that the role
  // alone hides it.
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
    ['a guest of a meeting by invitation', { myPlusOne: free, visibility: 'inviteOnly' }, false, ['В календарь']],
    ['during the meeting', { myPlusOne: free, status: 'ongoing' }, false, ['В календарь', 'Позвать одного']],
    ['after it', { status: 'completed' }, false, []],
  ])('%s', (_who, fields, isHost, actions) => {
    render(<JoinedActions activity={activityOf(fields)} isHost={isHost} />)
    expect(buttons()).toEqual(actions)
  })

  // One seat is held in all three rows. With 2 going there is still room, so no question comes;
  // with 3 the meeting is full, and the queue decides which message is asked.
  test.each<[string, Partial<Activity>, string[]]>([
    ['with free seats', { goingCount: 2 }, []],
    ['in a full meeting', { goingCount: 3 }, ['Других свободных мест нет.']],
    ['with a queue', { goingCount: 3, waitlistCount: 1 }, ['Место сразу получит первый из очереди.']],
  ])("a friend's seat is given up %s", async (_when, fields, asked) => {
    // Answers the dialog at once by pressing its second button, the one that confirms. `mockReset`
    // clears the calls of the row before, which would otherwise be counted below.
    const alert = jest
      .spyOn(Alert, 'alert')
      .mockReset()
      .mockImplementation((_title, _message, buttons) => buttons?.[1]?.onPress?.())
    const requests = fakeRequests()
    render(
      <JoinedActions
        activity={activityOf({ myPlusOne: { held: true, guestJoined: false }, heldSeats: 1, ...fields })}
        isHost={false}
      />,
    )
    await press('Место для друга · отпустить')
    await waitFor(() => expect(requests.sent).toHaveLength(1))
    // The request is awaited first, so by now any question has been asked. An empty list means
    // that the seat was released without one.
    expect(alert.mock.calls.map(([, message]) => message)).toEqual(asked)
  })
})
