/*
 * Gathers what an invitation needs: a link, up to three faces, and a text built from the next
 * hosted meeting. The three load independently of each other. Copying and sharing both need the
 * link, and without it they give a notice instead.
 */
import { listMyActivities } from '@/lib/activities/myActivities'
import { useLoad } from '@/lib/async/useLoad'
import { copyText } from '@/lib/device/sharing/copyText'
import { shareText } from '@/lib/device/sharing/shareText'
import type { Person } from '@/lib/records'
import { loadCircle } from '@/lib/social/circle'
import { fetchInviteLink, notifyNoInviteLink } from '@/lib/social/inviteTexts'
import { notify } from '@/ui/toast/toast'

import { nextMeeting } from '../activities/meetings'
import { friendsText } from './invitation'

const OFFERED_PEOPLE = 3

async function loadFaces(): Promise<Person[]> {
  const { linked, met } = await loadCircle()
  // Somebody linked who was also met must not appear twice. Linked people come first: with 2 of
  // them and 5 others met, one of the others takes the third place.
  const others = met.filter(person => !linked.some(({ id }) => id === person.id))
  return [...linked, ...others].slice(0, OFFERED_PEOPLE)
}

const loadNextHosted = async () => nextMeeting(await listMyActivities('host'), Date.now())

export function useInvitation() {
  /** Null when it could not be had. */
  const link = useLoad(fetchInviteLink, []).data
  const faces = useLoad(loadFaces, []).data ?? []
  const text = friendsText(useLoad(loadNextHosted, []).data)

  const copy = async () => {
    if (!link) return notifyNoInviteLink()
    if (await copyText(link)) notify('Ссылка скопирована')
  }
  const share = () => (link ? shareText(`${text}\n${link}`).catch(() => {}) : notifyNoInviteLink())

  return { link, faces, text, copy, share }
}
