/*
 * Covers the sharing of an activity, first through the helpers for the message, the messenger link
 * and the role, then through the sheet as a person presses it. The sheet runs against a test
 * service, with openURL and Share.share replaced by mocks. The tests can therefore tell which way
 * the sharing went and what was reported to the service.
 */
import { render, screen, userEvent, waitFor } from '@testing-library/react-native'
import { openURL } from 'expo-linking'
import { Share } from 'react-native'

import { activityOf } from '@/test/activity'
import { Phone } from '@/test/Phone'
import { meetingId, useTestService } from '@/test/service'
import { Button } from '@/ui/buttons/Button'

import { channelUrl, shareMessage, shareRoleOf, useActivityShareSheet } from './useActivityShareSheet'

// Jest lifts this call above the imports, so the hook under test receives the mocked openURL as
// well.
jest.mock('expo-linking', () => ({ openURL: jest.fn() }))

const service = useTestService()
/**
 * Months count from 0 in Date, so 2 is March, as the expected 13.03.2026 shows.
 */
const facts = activityOf({ id: meetingId('kofe'), startsAt: new Date(2026, 2, 13, 19, 0).toISOString() })

test('tells what is known', () => {
  // Split into lines so that an unknown fact has to be absent altogether and not leave a blank
  // line behind.
  const lines = (fields: Partial<typeof facts>) => shareMessage({ ...facts, ...fields }, 'link').split('\n')
  expect(lines({ goingCount: 2, capacity: 4 })).toEqual([
    '☕ Кофе',
    expect.stringMatching(/^🕘 Пт, 13\.03\.2026, 19:00$/),
    '📍 Кафе',
    '👥 Идут 2 из 4',
    '',
    'Записаться можно без приложения:',
    'link',
  ])
  // Without a type the title takes the pin as its icon, and the lines for time, place and seats
  // go. The one empty line left separates the invitation.
  expect(lines({ type: undefined, startsAt: '', place: '', capacity: 0 })).toEqual([
    '📍 Кофе',
    '',
    'Записаться можно без приложения:',
    'link',
  ])
})

// The scheme has to be https in lower case: plain http, capitals and a missing link all give null.
test.each([
  ['https://t.me/share', 'https://t.me/share'],
  ['http://t.me/share', null],
  ['HTTPS://t.me/share', null],
  [undefined, null],
])('a messenger link %s opens %s', (share, url) => {
  expect(channelUrl({ targets: { other: {}, telegram: { share } } }, 'telegram')).toBe(url)
})

// An admin shares as a host. Someone invited who has joined counts as a guest, and an activity
// without a role or membership gives 'none'.
test.each([
  [{ myRole: 'admin' }, 'host'],
  [{ myRole: 'invited', joined: true }, 'guest'],
  [{ myRole: 'guest' }, 'guest'],
  [{}, 'none'],
] as const)('%j shares as %s', (activity, role) => {
  expect(shareRoleOf(activity)).toBe(role)
})

describe('the sheet', () => {
  // A hook needs a component to run in, and the page has to render the returned `sheet` for its
  // buttons to exist.
  function Page() {
    const { open, sheet } = useActivityShareSheet('activity')
    return (
      <>
        <Button label="Поделиться" onPress={() => open(facts, 'guest')} />
        {sheet}
      </>
    )
  }

  const share = jest.spyOn(Share, 'share')

  const choose = async (label: string) => {
    await service.signInAs('masha')
    const user = userEvent.setup()
    render(<Page />, { wrapper: Phone })
    await user.press(screen.getByRole('button', { name: 'Поделиться' }))
    await user.press(screen.getByRole('button', { name: label }))
    // The sheet must be gone once a channel is chosen, whatever becomes of the sharing afterwards.
    expect(screen.queryByText('Позвать на встречу')).toBeNull()
  }

  // Clears the calls and any rejection left by the test before, then lets both ways of sharing
  // succeed by default.
  beforeEach(() => {
    share.mockReset().mockResolvedValue({ action: 'sharedAction' })
    jest.mocked(openURL).mockReset().mockResolvedValue(true)
  })

  test('opens the messenger and counts it', async () => {
    await choose('Telegram')
    // Opening follows the press asynchronously, so the test waits for it before checking that the
    // system's share dialog stayed closed.
    await waitFor(() => expect(openURL).toHaveBeenCalledWith(expect.stringMatching(/^https:\/\/t\.me\//)))
    expect(share).not.toHaveBeenCalled()
    // toEqual also fails on an unexpected field that has a value, so this fixes the whole event.
    // The role is the one the page passed to `open`.
    expect(service.requests().find(({ path }) => path === '/analytics/events')?.body).toEqual({
      ...{ type: 'ShareOpened', screen: 'activity', entity: 'activity' },
      ...{ role: 'guest', channel: 'telegram', activityId: facts.id },
    })
  })

  test('shares a text when the messenger is not there', async () => {
    // When the messenger can't be opened, the text goes to the system's share dialog, and its link
    // is marked 'other' instead of the chosen channel.
    jest.mocked(openURL).mockRejectedValue(new Error('no app'))
    await choose('WhatsApp')
    await waitFor(() => expect(share).toHaveBeenCalledWith({ message: expect.stringContaining('utm_source=other') }))
  })

  test('shares the public link when the service has no data', async () => {
    // With the share data refused, sharing must still work. The pattern is anchored at the end, so
    // the message has to finish with the link.
    service.refuse('GET /activities/*/share', { status: 500 })
    await choose('Ещё…')
    await waitFor(() => expect(share).toHaveBeenCalledWith({ message: expect.stringMatching(/utm_medium=share$/) }))
  })
})
