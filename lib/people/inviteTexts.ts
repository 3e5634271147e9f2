/** Inviting friends to the app. */
import { notify } from '@/ui/toast/toast'

import { shareText } from '../device/sharing/shareText'
import { fetchMyReferral, ifSoon } from '../text/links'

export const INVITE_TEXT = 'Собираю встречи здесь — запись по ссылке, без приложения'

export const inviteMessage = (link: string, text = INVITE_TEXT): string => `${text}\n${link}`

/** The user's own link into the app; null when it can't be had. */
export async function fetchInviteLink(): Promise<string | null> {
  const targets = (await fetchMyReferral())?.targets
  return targets?.other?.url ?? targets?.web?.url ?? null
}

export const notifyNoInviteLink = (): void =>
  notify('Нет связи', 'Ссылку взять не получилось. Попробуйте ещё раз, когда появится сеть.')

/** Hands the user's own invitation to the system's share sheet. */
export async function inviteFriends(): Promise<void> {
  const link = await ifSoon(fetchInviteLink())
  if (link) await shareText(inviteMessage(link)).catch(() => {})
  else notifyNoInviteLink()
}
