/*
 * Drives the session through a mounted AuthProvider, from the start of the app through sign-in,
 * edits and expiry to the sign-out, with a test service answering its calls. A test seeds a token,
 * a cached `me` record or a day's traces, lets something happen, then reads auth.current, the list
 * of requests and what is left on the device. Answers are held or refused so that events meet in a
 * chosen order, such as a reply that arrives after its session has ended. The log, the playlist
 * and the registered background work are shared by the tests, so the order of setup matters.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'
import { Directory, File } from 'expo-file-system'
import {
  cancelAllScheduledNotificationsAsync,
  dismissAllNotificationsAsync,
  setBadgeCountAsync,
} from 'expo-notifications'
import * as SecureStore from 'expo-secure-store'
import { ToastAndroid } from 'react-native'

import { setConnected } from '@/test/comings'
import { fakeRequests } from '@/test/fakeRequests'
import { meetingId, useTestService } from '@/test/service'

import { loadPrefs, type UserPrefs } from '../activities/feed/prefs'
import { delay } from '../async/waiting'
import { api, path } from '../client/api'
import * as tokens from '../client/token'
import { CACHE_FOLDER } from '../device/files/files'
import { withdrawalKey } from '../location/sharing'
import type { Activity } from '../records'
import { cacheGet, cacheSet, wipeLocalData } from '../storage/cache'
import { locationTables } from '../storage/locationTables'
import { pendingAttribution, rememberAttribution } from './attribution'
import { onDeviceWipe, onStopBackgroundWork } from './deviceWipe'
import { AuthProvider, useAuth } from './session'

jest.mock('expo-notifications', () => ({
  getPermissionsAsync: async () => ({ granted: false }),
  setBadgeCountAsync: jest.fn(),
  cancelAllScheduledNotificationsAsync: jest.fn(async () => {}),
  dismissAllNotificationsAsync: jest.fn(async () => {}),
}))

const log: string[] = []
const service = useTestService({ log: line => log.push(line) })

/**
 * The hook's result object stays the same while its `current` is replaced at each render, so tests
 * keep `auth` and read `auth.current` afresh.
 */
const startApp = () => renderHook(useAuth, { wrapper: AuthProvider }).result
/**
 * Has the person's real id but another name, which lets a test tell the cached record from the
 * service's.
 */
const userOf = (who: string) => ({ ...service.person(who), name: 'Из памяти' })
const signedInApp = async () => {
  await service.signInAs('masha')
  const auth = startApp()
  // With nothing cached, this status comes after GET /auth/me has answered, so the list of calls
  // already holds one entry when a test goes on.
  await waitFor(() => expect(auth.current.status).toBe('signedIn'))
  return auth
}
async function askForCode({ requestOtp }: ReturnType<typeof useAuth>, email: string): Promise<string> {
  await requestOtp(email)
  // Takes the first code in the log, so a test can ask for one code; beforeEach empties the log
  // for the next.
  return /Code for .*: (\d+)/.exec(log.join('\n'))![1]!
}
const calls = () => service.requests().map(({ method, path }) => `${method} ${path}`)

beforeEach(async () => {
  log.length = 0
  // Forgets the recorded calls but keeps the implementations, so expectNoTraces counts what the
  // present test has caused.
  jest.clearAllMocks()
  // Some tests register a tracking stop that throws or hangs; this harmless one takes over its
  // name before the next test.
  onStopBackgroundWork('tracking', async () => {})
  await wipeLocalData()
})

test('is signed out without a token, and asks nobody', async () => {
  const auth = startApp()
  expect(auth.current.status).toBe('loading')
  await waitFor(() => expect(auth.current.status).toBe('signedOut'))
  expect(calls()).toEqual([])
})

test('shows the stored user at once, then the service’s record', async () => {
  await service.signInAs('masha')
  await cacheSet('me', userOf('masha'))
  // Without the hold, the service's record could replace the cached one before waitFor had seen
  // it.
  const release = service.hold('GET /auth/me')
  const auth = startApp()
  await waitFor(() => expect(auth.current.user?.name).toBe('Из памяти'))
  release()
  await waitFor(() => expect(auth.current.user?.name).toBe('Мария Соколова'))
  expect(await cacheGet('me')).toMatchObject({ name: 'Мария Соколова' })
})

test.each([
  ['signed in with a stored user, complete or not', true, 'signedIn'],
  ['signed out without one', false, 'signedOut'],
])('while the service is down, is %s', async (_name, isStored, status) => {
  await service.signInAs('masha')
  // An incomplete profile is not shown ahead of the answer, so this row also stays at loading;
  // once the 503 arrives, refresh falls back on the cached user after all.
  if (isStored) await cacheSet('me', { ...userOf('masha'), profileComplete: false })
  const release = service.hold('GET /auth/me', { status: 503, times: 1 })
  const auth = startApp()
  await act(() => delay(20))
  expect(auth.current.status).toBe('loading')
  release()
  await waitFor(() => expect(auth.current.status).toBe(status))

  await act(() => auth.current.refresh())
  expect(auth.current.user?.name).toBe('Мария Соколова')
})

test('lets the user in once a slow key store has answered', async () => {
  await service.signInAs('masha')
  // Just the first read finds nothing: refresh shows signedOut, then awaitToken brings the token
  // and refresh runs again with the real getToken.
  jest.spyOn(tokens, 'getToken').mockResolvedValueOnce(null)
  const auth = startApp()
  await waitFor(() => expect(auth.current.status).toBe('signedIn'))
})

test('signs in by a code, once, and tells who brought the newcomer', async () => {
  await rememberAttribution({ ref: 'friend' })
  const auth = startApp()
  await waitFor(() => expect(auth.current.status).toBe('signedOut'))

  const code = await askForCode(auth.current, ' New@Example.RU ')
  await expect(auth.current.verifyOtp('new@example.ru', '000000')).rejects.toMatchObject({ code: 'OTP_INVALID' })
  // A missing name doesn't use the code up, as the same code signs in below. The attribution also
  // survives both failures, because signIn clears it after a success.
  await expect(auth.current.verifyOtp('new@example.ru', code)).rejects.toMatchObject({ code: 'NAME_REQUIRED' })
  expect(auth.current.status).toBe('signedOut')
  expect(await pendingAttribution()).toEqual({ ref: 'friend' })

  const signIn = () => auth.current.verifyOtp(' New@Example.RU ', ` ${code} `, ' Новичок ')
  expect(await act(signIn)).toEqual({ isNew: true, profileComplete: false })
  expect(service.requests().at(-1)?.body).toEqual({ email: 'new@example.ru', code, name: 'Новичок', ref: 'friend' })
  expect(auth.current.user?.name).toBe('Новичок')
  expect(await pendingAttribution()).toEqual({})

  // Asks the service with the stored token, which shows that the sign-in has left a usable session
  // and not just a user on the screen.
  await act(() => auth.current.refresh())
  expect(auth.current.user?.name).toBe('Новичок')
})

async function signInByCode(auth: ReturnType<typeof startApp>, who: string): Promise<void> {
  const { email } = service.person(who)
  const code = await askForCode(auth.current, email)
  await act(() => auth.current.verifyOtp(email, code))
}

test('a slow key store holds up no sign-in: the gate would lead on first, and the next screen open twice', async () => {
  const auth = startApp()
  await waitFor(() => expect(auth.current.status).toBe('signedOut'))
  // This deletion never settles. signIn starts clearAttribution without awaiting it; if it waited,
  // verifyOtp would hang here.
  jest.mocked(SecureStore.deleteItemAsync).mockReturnValueOnce(new Promise(() => {}))
  await signInByCode(auth, 'masha')
  expect(auth.current.status).toBe('signedIn')
})

test('a key store that takes nothing keeps nobody out: the code would not serve twice', async () => {
  const auth = startApp()
  await waitFor(() => expect(auth.current.status).toBe('signedOut'))
  jest.mocked(SecureStore.setItemAsync).mockRejectedValueOnce(new Error('full'))
  await signInByCode(auth, 'masha')
  // refresh reads the token again and would sign out without one, so the token must be at hand
  // although the store refused it.
  await act(() => auth.current.refresh())
  expect(auth.current.status).toBe('signedIn')
})

test.each([
  ['fails', { status: 503 }],
  ['comes late', {}],
])('an edited user stays when the start’s own question %s', async (_end, trouble) => {
  await service.signInAs('masha')
  const former = { ...service.person('masha'), name: 'Прежнее' }
  await cacheSet('me', former)
  const release = service.hold('GET /auth/me', { ...trouble, times: 1 })
  const auth = startApp()
  await waitFor(() => expect(auth.current.status).toBe('signedIn'))
  // setUser raises the generation, so the held refresh finds itself outdated. Without that, the
  // late answer would bring back the service's name, and the 503 would bring back the cached
  // 'Прежнее'.
  act(() => auth.current.setUser({ ...former, name: 'Новое' }))
  release()
  await act(() => delay(100))
  expect(auth.current.user?.name).toBe('Новое')
})

test('the first screen after a sign-in finds the user’s radius', async () => {
  let firstRead: Promise<UserPrefs> | undefined
  const useFirstScreen = () => {
    const auth = useAuth()
    // Reads in the very render that first has a user, and `??=` keeps that first read. It would
    // miss the radius if signIn showed the user before awaiting syncPrefsFromUser.
    if (auth.user) firstRead ??= loadPrefs()
    return auth
  }
  const auth = renderHook(useFirstScreen, { wrapper: AuthProvider }).result
  await waitFor(() => expect(auth.current.status).toBe('signedOut'))
  await signInByCode(auth, 'masha')
  expect(await firstRead).toMatchObject({ radiusKm: 10 })
})

test.each([
  ['somebody else finds nothing', 'lev', null],
  ['the same user finds everything', 'masha', ['secret']],
])('after a start whose key store failed, %s', async (_name, next, chats) => {
  await cacheSet('me', userOf('masha'))
  await leaveTraces()
  // undefined means that the key store gave no answer, whereas null means that there is no token.
  // refresh wipes for null alone, so the traces are still there at the sign-in, where
  // wipeFormerUser compares the cached id with the new one: 'lev' differs and causes a wipe,
  // 'masha' matches and keeps the chats.
  jest.spyOn(tokens, 'awaitToken').mockResolvedValueOnce(undefined)
  const auth = startApp()
  await waitFor(() => expect(auth.current.status).toBe('signedOut'))
  await signInByCode(auth, next)
  expect(await cacheGet('chat.v3')).toEqual(chats)
  expect(await cacheGet('me')).toMatchObject({ id: service.person(next).id })
})

let playlist: string[] = []
// Registered ahead of the playlist's handler to show that one failing handler doesn't keep the
// next from running.
onDeviceWipe(() => {
  throw new Error('no player')
})
onDeviceWipe(() => (playlist = []))

const FOLDERS = ['media', 'downloads', 'ImagePicker'].map(name => `${CACHE_FOLDER}${name}/`)

/** What one user leaves on the device in a day. */
async function leaveTraces() {
  playlist = ['post']
  for (const folder of FOLDERS) {
    // The folder may be left from an earlier test, and without `idempotent` creating it again
    // would throw.
    new Directory(folder).create({ idempotent: true })
    new File(`${folder}photo.jpg`).write('photo')
  }
  await cacheSet('chat.v3', ['secret'])
}
/**
 * Looks at every kind of store that leaveTraces fills, and at the token and the notifications too.
 * The folders themselves must be gone, not just the photos in them.
 */
async function expectNoTraces() {
  expect(await SecureStore.getItemAsync('vl_session_token')).toBeNull()
  expect([await cacheGet('me'), await cacheGet('user-prefs'), await cacheGet('chat.v3')]).toEqual([null, null, null])
  expect(FOLDERS.filter(folder => new Directory(folder).exists)).toEqual([])
  expect(playlist).toEqual([])
  expect(cancelAllScheduledNotificationsAsync).toHaveBeenCalled()
  expect(dismissAllNotificationsAsync).toHaveBeenCalled()
  expect(setBadgeCountAsync).toHaveBeenLastCalledWith(0)
}

test('a sign-out that the end of the app has cut short is finished at the next start', async () => {
  // A cached user without a token is what a sign-out cut off between its token and cache steps
  // leaves. awaitToken then answers null, and refresh wipes the device.
  await cacheSet('me', userOf('masha'))
  await leaveTraces()
  startApp()
  await waitFor(() => expect(setBadgeCountAsync).toHaveBeenCalled())
  await expectNoTraces()
})

test.each([401, 403])('a session that the service answers with %d ends, and leaves nothing behind', async status => {
  const auth = await signedInApp()
  await leaveTraces()
  service.refuse('GET /auth/me', { status })
  await act(() => auth.current.refresh())
  expect(auth.current).toMatchObject({ status: 'signedOut', user: null })
  await expectNoTraces()
  // No push token is deleted and no logout is sent: refresh hands runSignOut an empty first list,
  // since the service no longer accepts this session.
  expect(new Set(calls())).toEqual(new Set(['GET /auth/me']))
})

// Here the end is learnt from an ordinary call that was refused. checkSession asks GET /auth/me to
// be sure, then drops the token and shows signedOut, but leaves the user's data for their return.
describe('a session that has ended while the app runs', () => {
  const askSomething = () => api.get(path`/suggestions`).catch(() => {})
  // Goes straight to the service, past the app's client, so the app still holds its token and
  // knows nothing of the end.
  const endElsewhere = async () => {
    const headers = { authorization: `Bearer ${await tokens.getToken()}` }
    await service.service.inject({ method: 'POST', url: '/auth/logout', headers })
  }

  test('is noticed at the next call, and whoever signs in again finds everything', async () => {
    const auth = await signedInApp()
    await leaveTraces()
    await endElsewhere()
    // Both calls are refused at about the same time, and singleFlight joins their checks into one,
    // hence the single toast.
    await act(() => Promise.all([askSomething(), askSomething()]))
    await waitFor(() => expect(auth.current.status).toBe('signedOut'))
    expect(jest.mocked(ToastAndroid.show).mock.calls.map(([words]) => words)).toEqual([
      'Сессия истекла. Войдите заново.',
    ])
    expect(await SecureStore.getItemAsync('vl_session_token')).toBeNull()

    // The cached `me` has outlived the expiry and has the same id, so wipeFormerUser leaves
    // everything; the user's own sign-out then clears it.
    await signInByCode(auth, 'masha')
    expect([await cacheGet('chat.v3'), playlist]).toEqual([['secret'], ['post']])
    await act(() => auth.current.signOut())
    await expectNoTraces()
  })

  test('leaves the next user nothing, also when another tab has wiped what was stored', async () => {
    const auth = await signedInApp()
    await leaveTraces()
    await endElsewhere()
    await act(askSomething)
    await waitFor(() => expect(auth.current.status).toBe('signedOut'))
    // Takes the `me` record but not the playlist in memory. With no former user on record the ids
    // differ, so signing in still runs the whole wipe.
    await wipeLocalData()
    await signInByCode(auth, 'lev')
    expect(playlist).toEqual([])
  })

  test('is no news to whoever has just deleted their account', async () => {
    const auth = await signedInApp()
    await endElsewhere()
    // whileEnding makes checkSession return early. The delay keeps it in force until the refused
    // call's check has had time to start.
    const deletion = auth.current.whileEnding(() => askSomething().then(() => delay(100)))
    await act(() => deletion)
    expect(ToastAndroid.show).not.toHaveBeenCalled()
  })

  test.each([
    ['the service still knows the user', undefined],
    ['the service fails', { status: 503 }],
    ['nobody answers', { cut: 'connection' }],
  ] as const)('is none when a call is refused and %s', async (_name, trouble) => {
    const auth = await signedInApp()
    const { user } = auth.current
    service.refuse('GET /suggestions', { status: 401 })
    if (trouble) service.refuse('GET /auth/me', trouble)
    await act(askSomething)
    await act(() => delay(2000))
    // One call comes from the start; a further one proves that the check took place, so the
    // session was kept by its result and not because nobody asked.
    expect(calls().filter(call => call === 'GET /auth/me').length).toBeGreaterThan(1)
    expect(auth.current.user).toBe(user)
    expect(await tokens.getToken()).not.toBeNull()
  })
})

test('a guest’s link that was opened seats nobody else after a sign-out, but may have started the app', async () => {
  const auth = await signedInApp()
  await rememberAttribution({ ref: 'friend' })
  // A session ended by the service is cleared without the attribution step, which signOut adds to
  // its own list. That is why the link survives here and is gone after the sign-out below.
  service.refuse('GET /auth/me', { status: 401, times: 1 })
  await act(() => auth.current.refresh())
  expect(await pendingAttribution()).toEqual({ ref: 'friend' })
  await service.signInAs('masha')
  await act(() => auth.current.refresh())
  await act(() => auth.current.signOut())
  expect(await pendingAttribution()).toEqual({})
})

test('signs out in order, also when the service fails, and leaves nothing behind', async () => {
  const auth = await signedInApp()
  await leaveTraces()
  await SecureStore.setItemAsync('vl_push_token', 'phone')
  const stopped: string[] = []
  // Notes how many calls had been made by then: 1 is the GET /auth/me of the start, so background
  // work stops before anything is sent. The throwing tracking stop must not hold up the steps
  // after it.
  onStopBackgroundWork('geofences', async () => void stopped.push(`geofences before ${calls().length} calls`))
  onStopBackgroundWork('tracking', async () => {
    stopped.push('tracking')
    throw new Error('no database')
  })
  // The first deletion loses its connection and is repeated, the second gets a 500 and is given
  // up, and the logout is still tried. This gives the two DELETE lines expected below.
  service.refuse('DELETE /push-tokens', { cut: 'connection', times: 1 })
  service.refuse('DELETE /push-tokens', { status: 500 })
  service.refuse('POST /auth/logout', { cut: 'connection' })
  await act(() => auth.current.signOut())
  expect(stopped).toEqual(['tracking', 'geofences before 1 calls'])
  expect(calls()).toEqual(['GET /auth/me', 'DELETE /push-tokens', 'DELETE /push-tokens', 'POST /auth/logout'])
  expect(auth.current).toMatchObject({ status: 'signedOut', user: null })
  await expectNoTraces()
})

test('a sign-out without a network is finished as soon as there is one, whoever is signed in by then', async () => {
  const auth = await signedInApp()
  // Taken before the sign-out clears the token, so that the test can later ask whether the old
  // session is still alive.
  const former = { authorization: `Bearer ${await tokens.getToken()}` }
  const walk = `/activities/${meetingId('sad')}` as const
  const isSeen = async () => (await service.act<{ activity: Activity }>('masha', `GET ${walk}`)).activity.mySharing
  await service.act('masha', `POST ${walk}/location/sharing`)
  await locationTables.writeState({ [withdrawalKey(meetingId('sad'))]: '1' })
  service.refuse('DELETE /activities/*/location/sharing', { cut: 'connection' })
  service.refuse('POST /auth/logout', { cut: 'connection' })
  await act(() => auth.current.signOut())
  await expectNoTraces()
  service.calm()
  expect(await isSeen()).toBe(true)
  await signInByCode(auth, 'lev')

  // The service doesn't take all of it at once.
  service.refuse('POST /auth/logout', { status: 503, times: 1 })
  // The first return of the network withdraws the sharing while the logout gets its 503, so the
  // old token still answers 200. The second ends the session, and the token answers 401.
  for (const ended of ['sharing', 'session']) {
    // Going offline and back is what watchResume reports, and AuthProvider answers it with
    // closeFormerSessions.
    setConnected(false)
    setConnected(true)
    await waitFor(async () => {
      expect(await isSeen()).toBe(false)
      const { statusCode } = await service.service.inject({ url: '/auth/me', headers: former })
      expect(statusCode).toBe(ended === 'session' ? 401 : 200)
    })
  }
  // Closing the former session must leave the present one's token alone.
  await act(() => auth.current.refresh())
  expect(auth.current.user?.id).toBe(service.person('lev').id)
})

// The push token is taken off the service if nobody has signed in meanwhile. Otherwise the phone's
// pushes belong to the new session, and the old one is just logged out.
test.each([
  ['nobody', null, ['DELETE /push-tokens', 'POST /auth/logout']],
  ['somebody else', 'lev', ['POST /auth/logout']],
  ['the same person', 'masha', ['POST /auth/logout']],
])('after a sign-out without a network the phone’s pushes are %s’s', async (_name, next, sent) => {
  const auth = await signedInApp()
  await SecureStore.setItemAsync('vl_push_token', 'phone')
  service.refuse('DELETE /push-tokens', { cut: 'connection' })
  service.refuse('POST /auth/logout', { cut: 'connection' })
  await act(() => auth.current.signOut())
  service.calm()
  if (next) await signInByCode(auth, next)

  const before = calls().length
  setConnected(false)
  setConnected(true)
  // The record of former sessions goes once they are dealt with; comparing the calls earlier could
  // catch half of them.
  await waitFor(async () => expect(await SecureStore.getItemAsync('vl_former_sessions')).toBeNull())
  expect(calls().slice(before)).toEqual(sent)
})

test('a sign-out ends within 10 seconds when nothing answers', async () => {
  const auth = await signedInApp()
  await SecureStore.setItemAsync('vl_push_token', 'phone')
  onStopBackgroundWork('tracking', () => new Promise(() => {}))
  fakeRequests().next('silence', 'silence')
  jest.useFakeTimers()
  const signingOut = auth.current.signOut()
  // The background stop may take 3000 ms and the logout 5500, together 8500. At 8499 the user is
  // still signed in, and 1 ms more uses up the last timeout. Both run on the fake clock, so they
  // must expire before real timers return, or signingOut would never settle.
  await act(() => jest.advanceTimersByTimeAsync(3000 + 1500 + 3999))
  expect(auth.current.status).toBe('signedIn')
  await act(() => jest.advanceTimersByTimeAsync(1))
  jest.useRealTimers()
  await act(() => signingOut)
  expect(auth.current.status).toBe('signedOut')
  await expectNoTraces()
})

test('an answer that comes after the sign-out brings nobody back', async () => {
  const auth = await signedInApp()
  const { user } = auth.current
  const release = service.hold('GET /auth/me')
  // The service still knows the session, and answers in its name.
  service.refuse('POST /auth/logout', { status: 503 })
  const refreshing = auth.current.refresh()
  await act(() => auth.current.signOut())
  release()
  await act(() => refreshing)
  // After the sign-out no user is present, so no id can match and setUser drops the record; the
  // held refresh is dropped by its outdated generation.
  act(() => auth.current.setUser(user!))
  expect(auth.current.status).toBe('signedOut')
  await expectNoTraces()
})

test('the former user’s record, saved late, does not take the place of the next one’s', async () => {
  const auth = await signedInApp()
  await act(() => auth.current.signOut())
  await signInByCode(auth, 'lev')
  // The id is masha's while lev is present, so neither the screen nor the cache may take the
  // record.
  act(() => auth.current.setUser(userOf('masha')))
  const { id } = service.person('lev')
  expect([auth.current.user, await cacheGet('me')]).toMatchObject([{ id }, { id }])
})

test('a late refusal of the old session leaves the new one alone', async () => {
  const auth = await signedInApp()
  const release = service.hold('GET /auth/me', { status: 401, times: 1 })
  const refreshing = auth.current.refresh()
  await act(() => auth.current.signOut())
  // The same person signs in again, so the id can't tell the sessions apart. The raised generation
  // makes the late 401 outdated; otherwise it would clear the new token.
  await signInByCode(auth, 'masha')
  release()
  await act(() => refreshing)
  expect(auth.current.status).toBe('signedIn')
  expect(await SecureStore.getItemAsync('vl_session_token')).not.toBeNull()
})
