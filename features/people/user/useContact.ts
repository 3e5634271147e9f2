/*
 * Gives a profile its two actions on a person, opening the direct chat and switching the block,
 * together with the block state and a busy flag they share. Both are wrapped by `alone`, which
 * ignores a press while either one runs and turns a failure into a notice.
 */
import { router } from 'expo-router'

import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { resolveDirectThreadId } from '@/lib/chats/history'
import { badAnswer } from '@/lib/client/api'
import { notifyFailure, notifyRefusal } from '@/lib/client/problems'
import { blockPerson, listBlocked, unblockPerson } from '@/lib/people/api'
import { notifyUnblocked } from '@/lib/people/person'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { notify } from '@/ui/toast/toast'

export type Contact = ReturnType<typeof useContact>

/** Writing to a person, and shutting them out; one thing at a time. */
export function useContact(id: string, name = '') {
  const isStillOpen = useStillOpen()
  const [busy, whileBusy] = useBusy()
  // Searches the list of blocked people for this id. Until that list arrives, the person counts as
  // not blocked.
  const blocked = useLoad(async () => (await listBlocked()).some(person => person.id === id), [id])
  const isBlocked = blocked.data ?? false

  const alone = (work: () => Promise<void>, onFailure: (error: unknown) => void) => async () => {
    if (busy) return
    await whileBusy(() => work().catch(onFailure))
  }

  const changeBlock = async () => {
    await (isBlocked ? unblockPerson(id) : blockPerson(id))
    // Reached only once the call above has succeeded. `isBlocked` belongs to the render in which
    // the button was pressed, so the lines below still read the old state from it.
    blocked.set(!isBlocked)
    if (isBlocked) notifyUnblocked(name || 'Человек')
    else notify('Заблокировано', 'Личная переписка закрыта, общие встречи остаются.')
  }

  const openChat = async () => {
    const threadId = await resolveDirectThreadId(id)
    if (!threadId) throw badAnswer()
    // The user may have left the screen while the thread id was being fetched; pushing then would
    // pull them into a chat from somewhere else.
    if (isStillOpen()) router.push(`/thread/${encodeURIComponent(threadId)}?name=${encodeURIComponent(name)}`)
  }

  return {
    isBlocked,
    busy,
    toggleBlock: alone(changeBlock, () => notifyFailure('Не удалось изменить блокировку')),
    write: alone(openChat, error => notifyRefusal('Не удалось открыть чат', error)),
  }
}
