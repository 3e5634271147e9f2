/** Inviting friends to the app. */
import { notify } from '@/ui/toast/toast'

import { succeeds } from '../async/succeeds'
import { badAnswer } from '../client/api'
import { unlessSilent } from '../client/whatBecameOf'
import { shareText } from '../device/sharing/shareText'
import { fetchMyReferral } from '../text/links'

export const INVITE_TEXT = 'Собираю встречи здесь — запись по ссылке, без приложения'

export const inviteMessage = (link: string, text = INVITE_TEXT): string => `${text}\n${link}`

/** The user's own link into the app. */
export async function fetchInviteLink(): Promise<string> {
  const targets = (await fetchMyReferral())?.targets
  const link = targets?.other?.url ?? targets?.web?.url
  if (!link) throw badAnswer()
  return link
}

export const notifyNoInviteLink = (): void =>
  notify('Нет связи', 'Ссылку взять не получилось. Попробуйте ещё раз, когда появится сеть.')

/** Hands the user's own invitation to the system's share sheet, which browsers refuse to open for a late link. */
export async function inviteFriends(): Promise<void> {
  const link = await unlessSilent(fetchInviteLink()).catch(() => null)
  if (!link || !(await succeeds(shareText(inviteMessage(link))))) notifyNoInviteLink()
}
