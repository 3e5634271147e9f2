import { useRouter } from 'expo-router'

import { copyText } from '@/lib/device/copyText'
import type { Activity } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { BottomBar } from '@/ui/screen/BottomBar'
import { notify } from '@/ui/toast'

import { guestLink, inviteOneFriend } from '../invitations'
import type { Dock } from './membersRules'

export async function copyLink(activityId: string): Promise<void> {
  const isCopied = await copyText(await guestLink(activityId))
  if (isCopied) notify('Ссылка скопирована', 'Отправьте её тем, кого хотите позвать.')
}

/** The viewer's way to bring more people. */
export function MembersDock({ activity, label, action }: Dock & { activity: Activity }) {
  const router = useRouter()
  const actions = {
    copyLink: () => copyLink(activity.id),
    invite: () => router.push(`/activity/${encodeURIComponent(activity.id)}/invite`),
    inviteOne: () => inviteOneFriend(activity),
  }
  return (
    <BottomBar>
      <PrimaryAction size="lg" label={label} onPress={actions[action]} />
    </BottomBar>
  )
}
