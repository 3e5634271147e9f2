/*
 * Gathers what an invitation needs: the general link, a few faces and a text that names the next
 * hosted meeting which opens by link and has a free seat. The three loads run apart, so the text
 * starts as the general one and may change once the meetings arrive. Copying hands out the general
 * link, while sharing takes the link of the meeting the text names.
 */
import { listMyActivities } from '@/lib/activities/mine'
import { opensByLink } from '@/lib/activities/rules'
import { isFull } from '@/lib/activities/seats'
import { useLoad } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { withoutKnown } from '@/lib/async/usePages'
import { copyText } from '@/lib/device/sharing/copyText'
import { shareText } from '@/lib/device/sharing/shareText'
import { loadCircle } from '@/lib/people/circle'
import { fetchInviteLink, inviteMessage, notifyNoInviteLink } from '@/lib/people/inviteTexts'
import type { Person } from '@/lib/records'
import { fetchActivityShare, generalLink } from '@/lib/text/links'
import { notify } from '@/ui/toast/toast'

import { nextMeeting } from '../activities/meetings'
import { friendsText } from './invitation'

const OFFERED_PEOPLE = 3

async function loadFaces(): Promise<Person[]> {
  const { linked, met } = await loadCircle()
  // Linked people go first and met ones fill the rest: one linked and five met give one and two.
  return [...linked, ...withoutKnown(met, linked)].slice(0, OFFERED_PEOPLE)
}

export function useInvitation() {
  const { state, data: link } = useLoad(fetchInviteLink, [])
  const faces = useLoad(loadFaces, [], { once: true }).data ?? []
  const hosted = useLoad(() => listMyActivities('host'), [], { once: true }).data ?? []
  const meeting = nextMeeting(
    hosted.filter(activity => opensByLink(activity) && !isFull(activity)),
    useNow(),
  )
  const text = friendsText(meeting)

  const copy = async () => {
    if (!link) return notifyNoInviteLink()
    if (await copyText(link)) notify('Ссылка скопирована')
  }
  const share = async () => {
    // Who reads of a meeting expects it behind the link.
    const shared = meeting ? generalLink(await fetchActivityShare(meeting.id), meeting.id) : link
    if (!shared) return notifyNoInviteLink()
    // A rejected share ends here in silence.
    await shareText(inviteMessage(shared, text)).catch(() => {})
  }

  return { link, hasNoLink: state === 'failed', faces, text, copy, share }
}
