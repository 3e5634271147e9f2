/** Who is signed in: the session that all screens read, and the ways into and out of it. */
import { createContext, type PropsWithChildren, useContext, useEffect, useState } from 'react'

import { syncPrefsFromUser } from '../activities/feed/prefs'
import { recordFrom } from '../client/answers'
import { api, ApiError, type ApiPath, path } from '../client/api'
import { watchResume } from '../client/network'
import { awaitToken, clearToken, followOtherTabs, getToken, setToken } from '../client/token'
import type { CodeSignIn, SignInAnswer, User } from '../records'
import { cacheGet, cacheSet } from '../storage/cache'
import { readAhead, takeStored } from '../storage/readAhead'
import { getMe } from './api'
import { clearAttribution, pendingAttribution } from './attribution'
import { stopBackgroundWork, wipeDevice } from './deviceWipe'
import { closeFormerSessions, closeSession } from './formerSessions'
import { runSignOut } from './signOut'

const USER_KEY = 'me'

/** For the app's start: the stored user is at hand by the time the session is worked out. */
export const readUserAhead = (): void => readAhead([USER_KEY])

/** The user as last known, for work outside of components. */
export const readUser = (): Promise<User | null> => cacheGet<User>(USER_KEY)

export type Session = { status: 'loading' | 'signedOut'; user: null } | { status: 'signedIn'; user: User }

interface SignInResult {
  /** An account was created. */
  isNew: boolean
  profileComplete: boolean
}

const cleanEmail = (email: string): string => email.trim().toLowerCase()

/** While the secure store fails, nobody knows whether the session before has ended. */
async function wipeFormerUser(next: User): Promise<void> {
  const former = await readUser()
  if (former && former.id !== next.id) await wipeDevice()
}

function createOperations(show: (session: Session) => void) {
  /** Raised when a session begins or ends and when its user is edited: whatever was asked before is then dropped. */
  let generation = 0
  let present: User | undefined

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
      if (error instanceof ApiError && [401, 403].includes(error.status)) {
        await stopBackgroundWork()
        if (isOutdated()) return
        await runSignOut([], clearDevice)
        leave()
      } else if (cached) enter(cached)
      else leave()
    }
  }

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
    refresh,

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

    async signOut(): Promise<void> {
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
    },
  }
}

type Auth = Session & ReturnType<typeof createOperations>

const AuthContext = createContext<Auth | null>(null)

export function AuthProvider({ children }: PropsWithChildren) {
  const [session, setSession] = useState<Session>({ status: 'loading', user: null })
  const [operations] = useState(() => createOperations(setSession))
  useEffect(() => void operations.refresh(), [operations])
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
