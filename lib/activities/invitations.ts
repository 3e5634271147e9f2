/** Every way of bringing people to an activity. The actions say by themselves what went wrong; none of them rejects. */
import { succeeds } from '../async/succeeds'
import { resolveDirectThreadId } from '../chats/history'
import { postMessage } from '../chats/postMessage'
import { api, ApiError, badAnswer, didNothing, path } from '../client/api'
import { notifyRefusal } from '../client/problems'
import { ifAnswered } from '../client/whatBecameOf'
import { askChoice } from '../device/dialogs/askUser'
import { inTimeToShare } from '../device/sharing/inTimeToShare'
import { shareText } from '../device/sharing/shareText'
import type { Activity, PersonBasics } from '../records'
import { activityLink } from '../text/links'

import { inviteOnce } from './organising'
import { opensByLink } from './rules'
import { guestInviteText, personalInviteText, plusOneInviteText } from './texts'

/** As the screen knows it. */
export type Invited = Pick<Activity, 'id' | 'title' | 'startsAt' | 'place' | 'visibility'>

// ───────────── Links for friends ─────────────

/** A link made for this user's guest. Newcomers get in by it, also where only the invited do. */
export async function ownGuestLink(activityId: string): Promise<string> {
  const { url } = await api.get<{ url?: string }>(path`/activities/${activityId}/guest-link`)
  if (!url) throw badAnswer()
  return url
}

/** The same, or the public link when it can't be had. */
export const guestLink = async (activityId: string): Promise<string> =>
  (await inTimeToShare(ownGuestLink(activityId))) ?? activityLink(activityId)

/** The link of a kept seat is only for the friend who is meant to have it: anybody can take the seat by it. */
export async function inviteOneFriend(activity: Invited & Pick<Activity, 'myPlusOne'>): Promise<void> {
  const { held, guestJoined } = activity.myPlusOne ?? {}
  const whom = held && !guestJoined ? await askWhom() : 'other'
  if (whom === 'friend') await shareSeat(activity)
  if (whom === 'other') await shareGuestLink(activity)
}

const askWhom = () =>
  askChoice({
    title: 'Кого зовёте?',
    choices: [
      { label: 'Друга, для которого держу место', value: 'friend' },
      { label: 'Кого-то ещё', value: 'other' },
    ],
  })

const shareGuestLink = async (activity: Invited) =>
  shareText(guestInviteText(activity, await guestLink(activity.id))).catch(() => {})

/** The seat stays kept, whatever becomes of its link. The service may give that only once. */
async function shareSeat(activity: Invited): Promise<void> {
  try {
    const { url } = await api.post<{ url?: string }>(path`/activities/${activity.id}/plus-one`)
    if (!url) throw badAnswer()
    await shareText(plusOneInviteText(activity, url))
  } catch (error) {
    if (error instanceof ApiError && error.status === 409) return shareGuestLink(activity)
    notifyRefusal('Не удалось получить ссылку', error)
  }
}

/** Keeps a seat and shares the link that takes it. Tells whether the seat is kept, shared or not. */
export async function goWithFriend(activity: Invited): Promise<boolean> {
  const target = path`/activities/${activity.id}/plus-one`
  try {
    const { url } = await api.post<{ url: string }>(target)
    await shareText(plusOneInviteText(activity, url)).catch(() => {})
    return true
  } catch (error) {
    // The seat may be kept all the same, and without its link nobody can take it.
    if (!didNothing(error)) await ifAnswered(api.delete(target))
    notifyRefusal('Место не придержать', error)
    return false
  }
}

/** Tells whether the kept seat is free again. */
export const releasePlusOne = (activityId: string): Promise<boolean> =>
  succeeds(api.delete(path`/activities/${activityId}/plus-one`, { repeatable: true }), error =>
    notifyRefusal('Не получилось', error),
  )

// ───────────── People of one's own ─────────────

/** Invites a person and writes to them. Tells whether both worked; the invitation stays when only the message failed. */
export async function inviteInChat(
  activity: Invited,
  { id: userId, name }: Pick<PersonBasics, 'id' | 'name'>,
): Promise<boolean> {
  try {
    // The invitation may have gone through before, without its message.
    await inviteOnce(activity.id, userId)
    const threadId = await resolveDirectThreadId(userId)
    if (!threadId) throw badAnswer()
    // By a guest's link others would get into a meeting of the invited.
    const link = opensByLink(activity) ? await guestLink(activity.id) : activityLink(activity.id)
    await postMessage({ threadId, text: personalInviteText(name, activity, link) })
    return true
  } catch (error) {
    notifyRefusal('Не удалось позвать', error)
    return false
  }
}
