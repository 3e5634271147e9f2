/** Inviting friends to the app. */
import { notify } from '@/ui/toast/toast'

import { succeeds } from '../async/succeeds'
import { unlessSilent } from '../client/whatBecameOf'
import { shareText } from '../device/sharing/shareText'
import { fetchMyReferral } from '../text/links'

export const INVITE_TEXT = 'Собираю встречи здесь — запись по ссылке, без приложения'

export const inviteMessage = (link: string, text = INVITE_TEXT): string => `${text}\n${link}`

/** The user's own link into the app; null when it can't be had. */
export async function fetchInviteLink(): Promise<string | null> {
  const targets = (await fetchMyReferral())?.targets
  return targets?.other?.url ?? targets?.web?.url ?? null
}

export const notifyNoInviteLink = (): void =>
  notify('Нет связи', 'Ссылку взять не получилось. Попробуйте ещё раз, когда появится сеть.')

/** Hands the user's own invitation to the system's share sheet, which browsers refuse to open for a late link. */
export async function inviteFriends(): Promise<void> {
  const link = await unlessSilent(fetchInviteLink()).catch(() => null)
  if (!link || !(await succeeds(shareText(inviteMessage(link))))) notifyNoInviteLink()
}
