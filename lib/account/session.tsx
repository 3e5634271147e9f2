/** Who is signed in: the session that all screens read, and the ways into and out of it. */
import { createContext, type PropsWithChildren, useContext, useEffect, useState } from 'react'

import { notify } from '@/ui/toast/toast'
import { syncPrefsFromUser } from '../activities/feed/prefs'
import { singleFlight } from '../async/singleFlight'
import { untilAppActive } from '../async/useAppActive'
import { recordFrom } from '../client/answers'
import { api, ApiError, type ApiPath, path } from '../client/api'
import { watchResume } from '../client/network'
import { awaitToken, clearToken, followOtherTabs, getToken, onTokenRefused, setToken } from '../client/token'
import type { CodeSignIn, SignInAnswer, User } from '../records'
import { cacheSet } from '../storage/cache'
import { readAhead, takeStored } from '../storage/readAhead'
import { getMe } from './api'
import { clearAttribution, pendingAttribution } from './attribution'
import { stopBackgroundWork, wipeDevice } from './deviceWipe'
import { closeFormerSessions, closeSession } from './formerSessions'
import { runSignOut } from './signOut'
import { readUser, USER_KEY } from './user'

/** For the app's start: the stored user is at hand by the time the session is worked out. */
export const readUserAhead = (): void => readAhead([USER_KEY])

export type Session = { status: 'loading' | 'signedOut'; user: null } | { status: 'signedIn'; user: User }

interface SignInResult {
  /** An account was created. */
  isNew: boolean
  profileComplete: boolean
}

/** The answer to the question who is signed in: nobody. */
const isNobody = (error: unknown): boolean => error instanceof ApiError && [401, 403].includes(error.status)

export const cleanEmail = (email: string): string => email.trim().toLowerCase()

/**
 * A session may have ended without a wipe. Nobody is on record when another tab has wiped what is stored: this one still
 * holds the former user's drafts.
 */
async function wipeFormerUser(next: User): Promise<void> {
  const former = await readUser()
  if (former?.id !== next.id) await wipeDevice()
}

function createOperations(show: (session: Session) => void) {
  /** Raised when a session begins or ends and when its user is edited: whatever was asked before is then dropped. */
  let generation = 0
  let present: User | undefined
  /** How much is under way that ends the session by itself, or learns of its end. */
  let endings = 0

  async function whileEnding<T>(act: () => Promise<T>): Promise<T> {
    endings += 1
    try {
      return await act()
    } finally {
      endings -= 1
    }
  }

  const enter = (user: User): void => {
    present = user
    show({ status: 'signedIn', user })
  }
  const leave = (): void => {
    present = undefined
    show({ status: 'signedOut', user: null })
  }
  const keep = (user: User): void => void cacheSet(USER_KEY, user)

  const clearDevice = [
    {
      name: 'token',
      run: () => {
        generation += 1
        return clearToken()
      },
    },
    { name: 'wipe', run: wipeDevice },
    { name: 'cache', run: () => cacheSet(USER_KEY, null) },
  ]

  /** Works out the session again from the stored token, the cached user and the service. */
  async function refresh(): Promise<void> {
    const startedIn = generation
    const isOutdated = () => generation !== startedIn

    const stored = takeStored<User>(USER_KEY)
    const token = await getToken()
    const cached = token ? await stored : null
    if (isOutdated()) return
    if (!token) {
      leave()
      const [lateToken, former] = await Promise.all([awaitToken(), stored])
      if (isOutdated()) return
      if (lateToken) await refresh()
      // The app was killed while signing out, or the token got lost.
      else if (lateToken === null && former) await wipeDevice()
      return
    }
    if (cached?.profileComplete) enter(cached)

    try {
      const user = await getMe()
      if (isOutdated()) return
      await syncPrefsFromUser(user)
      if (isOutdated()) return
      enter(user)
      keep(user)
    } catch (error) {
      if (isOutdated()) return
      if (isNobody(error)) {
        await stopBackgroundWork()
        if (isOutdated()) return
        await runSignOut([], clearDevice)
        leave()
      } else if (cached) enter(cached)
      else leave()
    }
  }

  /**
   * For a call that was refused as nobody's: the session may have expired, or have been ended elsewhere. What its user has
   * on the device stays: they are likely to sign in again.
   */
  const checkSession = singleFlight(async (token: string): Promise<void> => {
    const isOutdated = async () => endings > 0 || token !== (await getToken())
    if (await isOutdated()) return
    const hasEnded = await getMe().then(() => false, isNobody)
    if (!hasEnded || (await isOutdated())) return
    await stopBackgroundWork()
    if (await isOutdated()) return
    generation += 1
    clearToken().catch(() => {})
    leave()
    void untilAppActive().then(() => notify('Сессия истекла', 'Войдите заново.'))
  })

  async function signIn(target: ApiPath, credentials: Record<string, string>): Promise<SignInResult> {
    const body = { ...credentials, ...(await pendingAttribution()) }
    const answer = await api.post<SignInAnswer>(target, body, { auth: false })
    const user = recordFrom(answer, 'user')
    const { token, isNew } = answer
    generation += 1
    await wipeFormerUser(user)
    // A phone that can't store it has it until the app ends. The code is used up: another try would only be refused.
    await setToken(token).catch(() => {})
    // The feed reads the preferences as soon as the session shows.
    await syncPrefsFromUser(user)
    enter(user)
    keep(user)
    // The sign-in screen goes on as soon as this is through: after a wait, the next screen would be opened twice.
    void clearAttribution()
    return { isNew, profileComplete: user.profileComplete }
  }

  return {
    refresh: () => whileEnding(refresh),
    checkSession,
    /** For the user's own way out, as deleting the account: that the session has ended is no news to them. */
    whileEnding,

    requestOtp: (email: string): Promise<void> =>
      api.post(path`/auth/request-otp`, { email: cleanEmail(email) }, { auth: false }),

    verifyOtp: (email: string, code: string, name?: string): Promise<SignInResult> =>
      signIn(path`/auth/verify-otp`, {
        email: cleanEmail(email),
        code: code.trim(),
        ...(name && { name: name.trim() }),
      } satisfies CodeSignIn),

    signInWithGoogle: (idToken: string): Promise<SignInResult> => signIn(path`/auth/google`, { idToken }),

    /**
     * Takes over what was answered to an edit: all of the user's record or a part, beside which the rest may have
     * changed meanwhile. A late answer may bring the former user's.
     */
    setUser(answered: Pick<User, 'id'> & Partial<User>): void {
      if (answered.id !== present?.id) return
      const user = { ...present, ...answered }
      generation += 1
      enter(user)
      keep(user)
    },

    signOut: (): Promise<void> =>
      whileEnding(async () => {
        try {
          await runSignOut(
            [
              { name: 'background', run: stopBackgroundWork, timeoutMs: 3000 },
              { name: 'logout', run: closeSession, timeoutMs: 5500 },
            ],
            // A guest's link that this user has opened would seat the next one.
            [...clearDevice, { name: 'attribution', run: clearAttribution }],
          )
        } finally {
          leave()
        }
      }),
  }
}

type Auth = Session & ReturnType<typeof createOperations>

const AuthContext = createContext<Auth | null>(null)

export function AuthProvider({ children }: PropsWithChildren) {
  const [session, setSession] = useState<Session>({ status: 'loading', user: null })
  const [operations] = useState(() => createOperations(setSession))
  useEffect(() => void operations.refresh(), [operations])
  useEffect(() => onTokenRefused(operations.checkSession), [operations])
  useEffect(() => followOtherTabs(), [])
  useEffect(() => {
    void closeFormerSessions()
    return watchResume(closeFormerSessions)
  }, [])
  return <AuthContext value={{ ...session, ...operations }}>{children}</AuthContext>
}

export function useAuth(): Auth {
  const auth = useContext(AuthContext)
  if (!auth) throw new Error('useAuth must be used within AuthProvider')
  return auth
}
