import { shareText } from '@/lib/device/sharing/shareText'
import { trackShareOpened } from '@/lib/telemetry/analytics'
import { fetchMyReferral, ifSoon } from '@/lib/text/links'
import { notify } from '@/ui/toast/toast'

/** Hands the user's own invitation into the app to the system's share sheet. */
export async function inviteOwn(): Promise<void> {
  trackShareOpened({ screen: 'feed', entity: 'invite', role: 'none', channel: 'system' })
  const targets = (await ifSoon(fetchMyReferral()))?.targets
  const target = targets?.other ?? Object.values(targets ?? {})[0]
  const message = target?.share || target?.url
  if (message) await shareText(message).catch(() => {})
  else notify('Не удалось получить ссылку', 'Проверьте сеть и попробуйте ещё раз.')
}
