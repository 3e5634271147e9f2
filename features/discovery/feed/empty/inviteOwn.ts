import { succeeds } from '@/lib/async/succeeds'
import { unlessSilent } from '@/lib/client/whatBecameOf'
import { shareText } from '@/lib/device/sharing/shareText'
import { trackShareOpened } from '@/lib/telemetry/analytics'
import { fetchMyReferral } from '@/lib/text/links'
import { notify } from '@/ui/toast/toast'

/** Hands the user's own invitation to the system's share sheet, which browsers refuse to open for a late link. */
export async function inviteOwn(): Promise<void> {
  trackShareOpened({ screen: 'feed', entity: 'invite', role: 'none', channel: 'system' })
  const targets = (await unlessSilent(fetchMyReferral()).catch(() => null))?.targets
  const target = targets?.other ?? Object.values(targets ?? {})[0]
  const message = target?.share || target?.url
  if (!message || !(await succeeds(shareText(message))))
    notify('Не удалось получить ссылку', 'Проверьте сеть и попробуйте ещё раз.')
}
