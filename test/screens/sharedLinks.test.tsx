/*
 * Opens links as they arrive from outside and checks the address at which the app comes to rest.
 * The routes that take links are the real ones, while the screens they lead to are blank, so a
 * case shows where a link goes and nothing of what is drawn there. Cases without AuthGate test how
 * a link is translated; those with it also depend on who is signed in. The invitation cases look
 * at the remembered attribution as well.
 */
import '../liveSocket'

import { act, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { extractExpoPathFromURL } from 'expo-router/build/fork/extractPathFromURL'

import { redirectSystemPath } from '@/app/+native-intent'
import SharedActivity from '@/app/a/[id]'
import AuthOpen from '@/app/auth/open'
import SharedCommunity from '@/app/c/[id]'
import InvitationRoute from '@/app/i/[code]'
import SharedProfile from '@/app/u/[id]'
import { pendingAttribution, rememberAttribution } from '@/lib/account/attribution'
import { delay } from '@/lib/async/waiting'
import type { Attribution } from '@/lib/records'
import { AuthGate } from '@/shell/root/AuthGate'

import { Blank, openApp } from '../openApp'
import { useTestService } from '../service'

/**
 * Upper and lower case are mixed on purpose: the expected addresses repeat the id letter for
 * letter.
 */
const ID = '0b9f5a52-9d5f-4c6a-8F10-3F1F5D2A6C01'

const service = useTestService()

const SCREENS = {
  'a/[id]': SharedActivity,
  'auth/open': AuthOpen,
  'c/[id]': SharedCommunity,
  'i/[code]': InvitationRoute,
  'u/[id]': SharedProfile,
  ...{ index: Blank, login: Blank, feed: Blank, 'onboarding/index': Blank },
  ...{ 'activity/[id]': Blank, 'community/[id]': Blank, 'user/[id]': Blank },
}

// A ref passes on only beside utm_medium=invite_guest and when it isn't empty. '%20a%2Bb' is read
// as ' a+b' and written again as '+a%2Bb', where the bare plus means the space. An id with one
// character too many, in braces or replaced by a word leads to '/', and the unknown parameter
// other is dropped.
test.each([
  [`/a/${ID}`, `/activity/${ID}`],
  [`/a/${ID}?utm_medium=invite_guest&ref=%20a%2Bb`, `/activity/${ID}?guestRef=+a%2Bb`],
  [`/a/${ID}?utm_medium=invite_guest&ref=`, `/activity/${ID}`],
  [`/a/${ID}?utm_medium=share&ref=abc`, `/activity/${ID}`],
  [`/a/${ID}0`, '/'],
  [`/c/${ID}`, `/community/${ID}`],
  ['/c/friends', '/'],
  [`/u/${ID}`, `/user/${ID}`],
  [`/u/%7B${ID}%7D`, '/'],
  ['/auth/open', '/login'],
  ['/auth/open?email=a%2Bb%40example.com&other=1', '/login?email=a%2Bb%40example.com'],
  ['/auth/open?code=123456&email=a%40example.com', '/login?email=a%40example.com&code=123456'],
])('%s opens %s', async (link, address) => {
  openApp(link, SCREENS)
  await waitFor(() => expect(screen).toHavePathnameWithParams(address))
})

test.each(['vl-app://', 'vl-app:///', 'https://example.com/'])(
  'a phone keeps the "+" of an address in %s',
  async start => {
    // The %2B has to survive both redirectSystemPath and the router's own extraction. Decoded once
    // too often it would be a bare plus, which a query reads as a space.
    const link = redirectSystemPath({ path: `${start}auth/open?email=anna%2Bx%40example.com&code=123456` })
    openApp(`/${extractExpoPathFromURL([], link)}`, SCREENS)
    await waitFor(() => expect(screen).toHavePathnameWithParams('/login?email=anna%2Bx%40example.com&code=123456'))
  },
)

test.each([
  ['nobody', `/a/${ID}`, '/onboarding'],
  ['nobody', '/i/friend', '/onboarding'],
  ['nobody', '/auth/open?email=a%40example.com', '/login?email=a%40example.com'],
  ['masha', `/a/${ID}`, `/activity/${ID}`],
  ['masha', '/auth/open?email=a%40example.com', '/feed'],
])('with %s signed in, %s ends at %s', async (who, link, address) => {
  if (who !== 'nobody') await service.signInAs(who)
  openApp(link, SCREENS, AuthGate)
  await waitFor(() => expect(screen).toHavePathnameWithParams(address))
  // The expected address might be just a stop on the way. A second look after 50 ms catches a
  // redirect that comes late.
  await act(() => delay(50))
  expect(screen).toHavePathnameWithParams(address)
})

// Each row gives what is remembered beforehand, the code in the link and what must be remembered
// afterwards. '%20friend' is kept decoded, with its leading space, and a code of 65 characters
// leaves nothing behind.
test.each<[string, Attribution, string, Attribution]>([
  ['is remembered before the app goes on', {}, '%20friend', { ref: ' friend' }],
  ['gives way to an earlier one', { ref: 'first' }, 'second', { ref: 'first' }],
  ['is forgotten when the service would refuse a sign-in with it', {}, 'x'.repeat(65), {}],
])('an invitation %s', async (_name, earlier, code, remembered) => {
  if (earlier.ref) await rememberAttribution(earlier)
  openApp(`/i/${code}`, SCREENS)
  // Attribution is read as soon as the route has moved on to '/', so it must have been stored by
  // then.
  await waitFor(() => expect(screen).toHavePathname('/'))
  expect(await pendingAttribution()).toEqual(remembered)
})

test('an invitation that is opened again leaves the screen beneath it as it was', async () => {
  await service.signInAs('masha')
  openApp(`/user/${ID}`, SCREENS, AuthGate)
  await waitFor(() => expect(screen).toHavePathname(`/user/${ID}`))
  // The invitation is pushed over an open profile instead of starting the app, so there is a
  // screen beneath it that a redirect could replace.
  act(() => router.push('/i/friend'))
  await waitFor(() => expect(screen).not.toHavePathname('/i/friend'))
  await act(() => delay(50))
  expect(screen).toHavePathname(`/user/${ID}`)
})
