/** Where an invitation has placed a newcomer at their sign-in. The service tells it until it is marked as seen. */
import { isJoinStatus } from '../activities/joining'
import { api, path } from '../client/api'
import type { JoinStatus, LandingWelcome } from '../records'
import { isUuid } from '../text/links'
import { sliceWhole } from '../text/wellFormed'

export interface Welcome {
  activity: { id: string }
  status: JoinStatus
  inviterName: string | null
}

const INVITER_MAX = 40

/** A name from the service, or from an address that anybody may have written. */
export const readInviter = (name: unknown): string | null =>
  (typeof name === 'string' && sliceWhole(name.trim(), 0, INVITER_MAX)) || null

export function parseWelcome(answer: { welcome?: Partial<LandingWelcome> | null } | null | undefined): Welcome | null {
  const { activity, status, inviterName } = answer?.welcome ?? {}
  if (!activity || !isUuid(activity.id) || !isJoinStatus(status)) return null
  return { activity, status, inviterName: readInviter(inviterName) }
}

export const fetchLandingWelcome = (): Promise<Welcome | null> =>
  api.get<Parameters<typeof parseWelcome>[0]>(path`/me/landing-welcome`).then(parseWelcome, () => null)
