/** This phone's token for pushes. It outlives a sign-out: the next user of this phone gets pushes by it at once. */
import { withinTime } from '../async/waiting'
import { PUSH_PROJECT_ID } from '../client/config'
import { areNotificationsAllowed, CAN_RECEIVE_PUSHES, getPushToken } from '../device/background/notifications'
import { readSecret, writeSecret } from '../device/files/secureStore'

const TOKEN_KEY = 'vl_push_token'
const LOOK_UP_MS = 1500

let knownToken: string | undefined

export const getKnownToken = async (): Promise<string | null> => knownToken ?? readSecret(TOKEN_KEY).catch(() => null)

export function rememberPushToken(token: string): void {
  knownToken = token
  writeSecret(TOKEN_KEY, token).catch(() => {})
}

const lookUpToken = async (): Promise<string | null> =>
  (await areNotificationsAllowed()) ? getPushToken(PUSH_PROJECT_ID) : null

/** For taking it back from a user who signs out. Never fails: null when it can't be had soon. */
export async function findPushToken(): Promise<string | null> {
  if (!CAN_RECEIVE_PUSHES) return null
  return (await getKnownToken()) ?? withinTime(lookUpToken(), LOOK_UP_MS, null).catch(() => null)
}
