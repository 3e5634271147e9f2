/*
 * Each press of the pill asks `listInvitable` afresh, and the answer picks one of three ways: a
 * failure ends in a toast, an empty list opens the create screen with the peer's id, and a filled
 * one goes into the sheet. A choice there runs `invite`.
 */
import { useRouter } from 'expo-router'
import { useState } from 'react'

import { inviteInChat } from '@/lib/activities/invitations'
import { useToday } from '@/lib/async/useNow'
import { NO_CONNECTION } from '@/lib/client/problems'
import { unlessSilent } from '@/lib/client/whatBecameOf'
import type { Activity, PersonBasics } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatWhen } from '@/lib/text/format'
import { Pill } from '@/ui/pills/Pill'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { notify } from '@/ui/toast/toast'

import { listInvitable } from './invitable'

/** Invites the other person to one of the user's meetings; when there is none, to a new one. */
export function InviteButton({ peer }: { peer: Pick<PersonBasics, 'id' | 'name'> }) {
  const router = useRouter()
  const isStillOpen = useStillOpen()
  const today = useToday()
  // The choices stay while their sheet fades out.
  const [choices, setChoices] = useState<Activity[]>([])
  const [isChoosing, setIsChoosing] = useState(false)

  const offer = async () => {
    // Null stands for a failed look-up and must stay distinct from an empty list, which would send
    // the user off to create a meeting.
    const invitable = await unlessSilent(listInvitable(peer.id)).catch(() => null)
    // The answer may come after the user has left; it must not then push a route or open the
    // sheet.
    if (!isStillOpen()) return
    if (!invitable) return notify('Не получилось', NO_CONNECTION)
    if (invitable.length === 0) return router.push({ pathname: '/create', params: { inviteIds: peer.id } })
    setChoices(invitable)
    setIsChoosing(true)
  }

  // Confirms only on a truthy result; any other shows nothing from here.
  const invite = async (activity: Activity) => {
    if (await inviteInChat(activity, peer)) notify('Позвали', `${peer.name} увидит приглашение и сообщение.`)
  }

  return (
    <>
      <Pill size="sm" label="Позвать ›" spoken="Позвать на встречу" onPress={offer} />
      <ActionSheet
        visible={isChoosing}
        onClose={() => setIsChoosing(false)}
        title="Позвать на встречу"
        options={choices.map(activity => ({
          icon: 'calendar',
          label: dotted(activity.title, formatWhen(activity.startsAt, today)),
          onPress: () => void invite(activity),
        }))}
      />
    </>
  )
}
