/** What belongs to an activity but has calls of its own. The syncs never fail: they count what was lost. */
import { ownGuestLink } from '@/lib/activities/invitations'
import { appointHelper, dismissHelper, invitePeople } from '@/lib/activities/organising'
import { opensByLink } from '@/lib/activities/rules'
import { whatWhenWhere } from '@/lib/activities/texts'
import { holds, whatBecameOf } from '@/lib/client/whatBecameOf'
import { inTimeToShare } from '@/lib/device/sharing/inTimeToShare'
import { canSendSms, openSms } from '@/lib/device/sharing/sms'
import type { HelperAssignment } from '@/lib/people/helpers'
import type { Activity } from '@/lib/records'
import { activityLink, fetchActivityShare } from '@/lib/text/links'
import {
  addLeg,
  addStay,
  changeLeg,
  changeStay,
  legBody,
  listLegs,
  listStays,
  planSync,
  removeLeg,
  removeStay,
  stayBody,
} from '@/lib/trips/plan'

import type { ActivityForm } from '../form/activityForm'

export interface SyncResult {
  lost: number
  total: number
}

async function countLost(calls: Promise<unknown>[]): Promise<SyncResult> {
  const answers = await Promise.allSettled(calls)
  return { lost: answers.filter(({ status }) => status === 'rejected').length, total: calls.length }
}

interface Listed {
  id?: string | null
}

/** Without an answer the plan tells whether the addition is there: people would add it a second time. */
const addSurely = (
  adding: Promise<Listed>,
  body: object,
  stored: readonly Listed[],
  list: () => Promise<Listed[]>,
): Promise<Listed> =>
  whatBecameOf(adding, async () =>
    (await list()).find(listed => stored.every(({ id }) => id !== listed.id) && holds(listed, body)),
  )

type TripParts = Pick<ActivityForm, 'serverLegs' | 'draftLegs' | 'serverStays' | 'draftStays'>

export function syncTripParts(id: string, parts: TripParts): Promise<SyncResult> {
  const legs = planSync(parts.serverLegs, parts.draftLegs, legBody)
  const stays = planSync(parts.serverStays, parts.draftStays, stayBody)
  /** With their days as they are sent. */
  const listSentStays = async () => (await listStays(id)).map(stay => ({ ...stay, ...stayBody(stay) }))
  return countLost([
    ...legs.remove.map(legId => removeLeg(id, legId)),
    ...legs.add
      .map(legBody)
      .map(leg => addSurely(addLeg(id, { ...leg, mine: false }), leg, parts.serverLegs, () => listLegs(id))),
    ...legs.update.map(leg => changeLeg(id, leg.id, leg.stored)(legBody(leg.item))),
    ...stays.remove.map(stayId => removeStay(id, stayId)),
    ...stays.add.map(stayBody).map(stay => addSurely(addStay(id, stay), stay, parts.serverStays, listSentStays)),
    ...stays.update.map(stay => changeStay(id, stay.id, stay.stored)(stayBody(stay.item))),
  ])
}

export function syncHelpers(
  id: string,
  { serverHelpers, helpers }: Pick<ActivityForm, 'serverHelpers' | 'helpers'>,
): Promise<SyncResult> {
  const roles = new Map(serverHelpers.map(({ user, role }) => [user.id, role]))
  const appoint = async ({ user, role }: HelperAssignment) => {
    // They may be invited or inside already.
    if (!roles.has(user.id)) await invitePeople(id, [user.id]).catch(() => {})
    await appointHelper(id, { userId: user.id, role })
  }
  const unwanted = [...roles.keys()].filter(userId => helpers.every(({ user }) => user.id !== userId))
  return countLost([
    ...unwanted.map(userId => dismissHelper(id, userId)),
    ...helpers.filter(({ user, role }) => roles.get(user.id) !== role).map(appoint),
  ])
}

type SmsInvitation = Pick<ActivityForm, 'phoneInvitees' | 'visibility'> & Pick<Activity, 'startsAt' | 'title' | 'place'>

/** A guest's own link lets newcomers into a meeting for the invited, where the public one opens nothing. */
const smsLink = async (id: string, invitation: SmsInvitation): Promise<string | null> =>
  opensByLink(invitation)
    ? (await fetchActivityShare(id))?.targets?.sms?.url || activityLink(id)
    : inTimeToShare(ownGuestLink(id))

/** One message to all, for the host to send. Ends when they have left it, and fails when it can't be opened. */
export async function smsInvites(id: string, invitation: SmsInvitation): Promise<void> {
  if (!(await canSendSms())) throw new Error('This device sends no SMS')
  const link = await smsLink(id, invitation)
  const details = link ? ` Подробности: ${link}` : ''
  const phones = invitation.phoneInvitees.map(({ phone }) => phone)
  await openSms(phones, `Приглашаю: ${whatWhenWhere(invitation)}.${details}`)
}
