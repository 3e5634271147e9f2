import { useRouter } from 'expo-router'
import { useState } from 'react'

import { shareRoleOf, useActivityShareSheet } from '@/features/organising/useActivityShareSheet'
import { useAuth } from '@/lib/account/session'
import { getSeries } from '@/lib/activities/after/recaps'
import { deleteActivity } from '@/lib/activities/api'
import { inviteOneFriend } from '@/lib/activities/invitations'
import { isJoined, opensByLink } from '@/lib/activities/rules'
import { deletionQuestion } from '@/lib/activities/texts'
import { useLoad } from '@/lib/async/useLoad'
import { listBills } from '@/lib/bills/api'
import { noteNews } from '@/lib/client/changes'
import { notifyFailure } from '@/lib/client/problems'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { dayTime } from '@/lib/text/format'
import { ActionSheet, type ActionSheetOption } from '@/ui/sheets/ActionSheet'

interface Options {
  /** As the list has them now. */
  activities: Activity[]
  onHide: (activityId: string) => void
  onDeleted: (activityId: string) => void
}

/** The menu of a meeting in the list. `sheets` belong into the screen's tree. */
export function useActivityMenu({ activities, onHide, onDeleted }: Options) {
  const router = useRouter()
  const { user } = useAuth()
  const share = useActivityShareSheet('feed')
  // The meeting stays while its sheet fades out, also when it has left the list.
  const [pressed, setPressed] = useState<Activity>()
  const [isOpen, setIsOpen] = useState(false)
  const activity = activities.find(({ id }) => id === pressed?.id) ?? pressed

  const { id = '', type, host } = activity ?? {}
  const readsTies = isOpen && host?.id === user?.id
  const expenses = useLoad(() => listBills(id), [id], { enabled: readsTies })
  const series = useLoad(() => getSeries(id), [id], { enabled: readsTies && type !== 'trip' })

  const open = (chosen: Activity) => {
    setPressed(chosen)
    setIsOpen(true)
    // A stranger is told of no changes: it is read again.
    noteNews({ activityId: chosen.id })
  }

  const remove = async ({ id, type }: Activity) => {
    // It comes at once, with what is known by then.
    const ties = { bills: expenses.data?.bills, series: series.data }
    const agreed = await askUser({ ...deletionQuestion(type, ties, true), danger: true })
    if (!agreed) return
    try {
      await deleteActivity(id)
      onDeleted(id)
    } catch {
      notifyFailure('Не удалось удалить')
    }
  }

  const optionsFor = (chosen: Activity): ActionSheetOption[] => {
    const isHost = chosen.host.id === user?.id
    const edit = () => router.push({ pathname: '/create', params: { editId: chosen.id } })
    const hasLink = opensByLink(chosen)
    const shareIt = (label: string): ActionSheetOption[] =>
      hasLink
        ? [{ icon: 'share', label, onPress: () => share.open(chosen, shareRoleOf(chosen), { afterSheet: true }) }]
        : []
    if (isHost) {
      return [
        { icon: 'edit', label: 'Редактировать', onPress: edit },
        { icon: 'trash', label: 'Удалить', danger: true, onPress: () => void remove(chosen) },
        ...shareIt('Поделиться'),
      ]
    }
    if (!isJoined(chosen)) {
      return [
        ...shareIt('Поделиться ссылкой'),
        { icon: 'eyeOff', label: 'Не показывать', onPress: () => onHide(chosen.id) },
      ]
    }
    if (!hasLink) return []
    return [
      { icon: 'userPlus', label: 'Позвать одного', onPress: () => void inviteOneFriend(chosen) },
      ...shareIt('Поделиться ссылкой'),
    ]
  }

  /** None for somebody who goes to a meeting for the invited: they have nothing to choose. */
  const openerFor = (chosen: Activity) =>
    isJoined(chosen) && chosen.host.id !== user?.id && !opensByLink(chosen) ? undefined : open

  // Neither is drawn before a menu was asked for: the app's start would wait for them.
  const sheets = activity && (
    <>
      <ActionSheet
        visible={isOpen}
        onClose={() => setIsOpen(false)}
        title={activity.title}
        subtitle={dotted(dayTime(activity.startsAt), activity.place)}
        options={optionsFor(activity)}
      />
      {share.sheet}
    </>
  )
  return { openerFor, sheets }
}
