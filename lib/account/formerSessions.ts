/**
 * Sessions that ended here while the service didn't hear of it: the others still see their user on the map, and private
 * messages still reach this phone. Each is closed by its own token, whoever is signed in by then.
 */
import { createQueue } from '../async/inOrder'
import { api, ApiError, isRefusal, path } from '../client/api'
import { awaitToken, getToken } from '../client/token'
import { deleteSecret, readSecret, writeSecret } from '../device/files/secureStore'
import { dueWithdrawals, sharingPath } from '../location/sharing'
import { findPushToken } from '../push/pushToken'
import { locationTables } from '../storage/locationTables'

const KEY = 'vl_former_sessions'

interface FormerSession {
  token: string
  /** The meetings where the user is still shown. */
  sharings: string[]
}

const readAll = async (): Promise<FormerSession[]> => JSON.parse((await readSecret(KEY)) ?? '[]')

/** Of two changes at once, one would be lost. */
const inOrder = createQueue()

const editAll = (change: (sessions: FormerSession[]) => FormerSession[]): Promise<void> =>
  inOrder(async () => {
    const sessions = change(await readAll())
    await (sessions.length > 0 ? writeSecret(KEY, JSON.stringify(sessions)) : deleteSecret(KEY))
  })

/** What is refused needs no further try. */
const untilHeard = (call: Promise<void>): Promise<void> =>
  call.catch(error => {
    if (!isRefusal(error)) throw error
  })

const by = (token: string) => ({ auth: false, headers: { Authorization: `Bearer ${token}` } })

async function unregisterPushToken(token: string): Promise<void> {
  // Whoever has signed in since gets their own pushes by it.
  if (((await awaitToken()) ?? token) !== token) return
  const pushToken = await findPushToken()
  if (!pushToken) return
  const call = { ...by(token), body: { token: pushToken }, repeatable: true }
  await api.delete(path`/push-tokens`, call).catch(error => {
    // A service that fails at this call may do so every time, and the session would never end.
    if ((error as ApiError).status !== 500) throw error
  })
}

async function close({ token, sharings }: FormerSession): Promise<void> {
  const withdrawals = [unregisterPushToken(token), ...sharings.map(id => api.delete(sharingPath(id), by(token)))]
  await Promise.all(withdrawals.map(untilHeard))
  // Last: it ends the token.
  await untilHeard(api.post(path`/auth/logout`, undefined, by(token)))
  await editAll(sessions => sessions.filter(other => other.token !== token))
}

/** For a sign-out, before the device is wiped. Rejects when the service hasn't heard. */
export async function closeSession(): Promise<void> {
  const token = await getToken()
  if (!token) return
  const session = { token, sharings: dueWithdrawals(await locationTables.readState().catch(() => ({}))) }
  await editAll(others => [...others, session]).catch(() => {})
  await close(session)
}

/** For whenever there may be a network again. Never fails. */
export async function closeFormerSessions(): Promise<void> {
  for (const session of await readAll().catch(() => [])) await close(session).catch(() => {})
}
