/** The session token: kept in the secure store, with a copy in memory for every request. */
import { withinTime } from '../async/waiting'
import { deleteSecret, readSecret, restartOnChangeOf, writeSecret } from '../device/files/secureStore'

const TOKEN_KEY = 'vl_session_token'
const READ_LIMIT_MS = 3000

/** undefined: not read yet; null: there is none. */
let memory: string | null | undefined

/** undefined when the store fails. */
type Token = string | null | undefined

const readStore = (): Promise<Token> => readSecret(TOKEN_KEY).catch(() => undefined)

/** A sign-in or sign-out during the read has the last word. */
function remember(read: Token): Token {
  if (memory === undefined) memory = read
  return memory
}

/** Takes a store that is slow or fails for an empty one; the next call asks it again. */
export async function getToken(): Promise<string | null> {
  if (memory !== undefined) return memory
  return remember(await withinTime(readStore(), READ_LIMIT_MS, undefined)) ?? null
}

/** Waits for what the store really says. */
export const awaitToken = async (): Promise<Token> => (memory === undefined ? remember(await readStore()) : memory)

export async function setToken(token: string): Promise<void> {
  memory = token
  await writeSecret(TOKEN_KEY, token)
}

export async function clearToken(): Promise<void> {
  memory = null
  await deleteSecret(TOKEN_KEY)
}

const refusalListeners = new Set<(token: string) => void>()

/** Calls back when the service has answered 401 to a call made by a token, until the returned function is called. */
export function onTokenRefused(listener: (token: string) => void): () => void {
  refusalListeners.add(listener)
  return () => void refusalListeners.delete(listener)
}

export const noteRefusedToken = (token: string): void => refusalListeners.forEach(listener => listener(token))

/**
 * After a sign-out or a sign-in in another tab this one would go on with its copy, and send what the tabs share, such
 * as the next user's positions, in the former user's name.
 */
export const followOtherTabs = (): (() => void) => restartOnChangeOf(TOKEN_KEY)
