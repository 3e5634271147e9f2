/*
 * Checks redirectFor as a table: each row names a route by its segments and tells where a
 * signed-out user, one with an unfinished profile and a complete one are sent from it, null
 * meaning that they may stay. The loading session is checked in every row too, since nobody may be
 * moved before the session is known.
 */
import type { Session } from '@/lib/account/session'

import { redirectFor } from './redirects'

/**
 * The cast allows a user of one field: profileComplete is all that redirectFor reads of it.
 */
const signedIn = (profileComplete?: boolean) => ({ status: 'signedIn', user: { profileComplete } }) as Session

const NOBODY: Session = { status: 'signedOut', user: null }
const NEWCOMER = signedIn(false)
const MEMBER = signedIn(true)

const WELCOME = '/onboarding'
const RESUME = '/onboarding/resume'
const FEED = '/feed'

test.each([
  ['the start', [], null, RESUME, FEED],
  ['the welcome', ['onboarding'], null, RESUME, FEED],
  ['the way back into the first steps', ['onboarding', 'resume'], WELCOME, null, null],
  ['a first step', ['onboarding', '[step]'], WELCOME, null, null],
  ['the sign-in', ['login'], null, RESUME, FEED],
  ['a sign-in link', ['auth', 'open'], null, RESUME, FEED],
  ['a tab', ['(tabs)', 'feed'], WELCOME, RESUME, null],
  ['a shared link', ['a', '[id]'], WELCOME, RESUME, null],
])('%s is open to those whom it serves', (_route, segments, nobody, newcomer, member) => {
  expect(redirectFor({ status: 'loading', user: null }, segments)).toBeNull()
  expect(redirectFor(NOBODY, segments)).toBe(nobody)
  expect(redirectFor(NEWCOMER, segments)).toBe(newcomer)
  expect(redirectFor(MEMBER, segments)).toBe(member)
})

// Here undefined is compared with false, which doesn't match, so the tab stays open.
test('a record that says nothing about the profile counts as complete', () => {
  expect(redirectFor(signedIn(), ['(tabs)', 'feed'])).toBeNull()
})
