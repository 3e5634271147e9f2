/** Inviting friends to the app. */
import { notify } from '@/ui/toast'

import { shareText } from '../device/shareText'
import { fetchMyReferral } from '../text/links'

export const INVITE_TEXT = 'Собираю встречи здесь — запись по ссылке, без приложения'

export const inviteMessage = (link: string): string => `${INVITE_TEXT}\n${link}`

/** Hands the user's own invitation to the system's share sheet. */
export async function inviteFriends(): Promise<void> {
  const targets = (await fetchMyReferral())?.targets
  const link = targets?.other?.url ?? targets?.web?.url
  if (link) await shareText(inviteMessage(link)).catch(() => {})
  else notify('Нет связи', 'Ссылку взять не получилось. Попробуйте ещё раз, когда появится сеть.')
}
