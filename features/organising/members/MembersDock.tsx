/*
 * Pins one button to the bottom bar. The label and the name of the action come ready from the
 * members rules, and this component only turns the name into a handler.
 */
import { useRouter } from 'expo-router'

import { guestLink, inviteOneFriend } from '@/lib/activities/invitations'
import { copyText } from '@/lib/device/sharing/copyText'
import type { Activity } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { BottomBar } from '@/ui/screen/BottomBar'
import { notify } from '@/ui/toast/toast'

import type { Dock } from './membersRules'

/**
 * Nothing is caught here, so a rejected guestLink reaches the caller; the toast waits for copyText
 * to report success.
 */
export async function copyLink(activityId: string): Promise<void> {
  const isCopied = await copyText(await guestLink(activityId))
  if (isCopied) notify('Ссылка скопирована', 'Отправьте её тем, кого хотите позвать.')
}

/** The viewer's way to bring more people. */
export function MembersDock({ activity, label, action }: Dock & { activity: Activity }) {
  const router = useRouter()
  // The keys have to match the action names in Dock, since the button finds its handler by that
  // name.
  const actions = {
    copyLink: () => copyLink(activity.id),
    invite: () => router.push({ pathname: '/activity/[id]/invite', params: { id: activity.id } }),
    inviteOne: () => inviteOneFriend(activity),
  }
  return (
    <BottomBar>
      <PrimaryAction size="lg" label={label} onPress={actions[action]} />
    </BottomBar>
  )
}
