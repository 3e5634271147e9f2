import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { unlessGone } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import { getCommunity, joinCommunity, leaveCommunity } from '@/lib/communities/api'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { Community } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

export const COMMUNITY_GONE = 'Сообщество не найдено или его удалили.'

/** null for one that is gone or closed to the viewer: that replaces a shown page, a lost connection doesn't. */
const readCommunity = (id: string): Promise<Community | null> => unlessGone(getCommunity(id))

/** A community's record, and the viewer's way in and out. Both wait for the service's answer. */
export function useCommunity(id: string) {
  const loaded = useLoad(() => readCommunity(id), [id], { onFocus: true })
  const [busy, whileBusy] = useBusy()

  const changeMembership = (send: () => Promise<void>, failure: string) =>
    // Busy until the page is read again: the same button would still stand there.
    whileBusy(() => send().then(loaded.renew, error => notifyFailure(failure, error)))

  const join = () =>
    changeMembership(async () => {
      const answer = await joinCommunity(id)
      if (answer?.status === 'pending') notify('Заявка отправлена', 'Вступление в это сообщество одобряет собственник.')
    }, 'Не удалось вступить')

  async function leave(): Promise<void> {
    const wayBack = loaded.data?.requiresApproval
      ? 'Чтобы вернуться, понадобится новая заявка.'
      : 'Вернуться можно будет в любой момент.'
    const isSure = await askUser({
      title: 'Выйти из сообщества?',
      message: `Чат и встречи перестанут приходить. ${wayBack}`,
      confirm: 'Выйти',
      danger: true,
    })
    if (isSure) await changeMembership(() => leaveCommunity(id), 'Не получилось')
  }

  return { loaded, busy, join, leave }
}
