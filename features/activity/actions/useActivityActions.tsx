/*
 * Builds the action menu of an activity and returns its opener, its label and the sheet element to
 * render. Each render works out the current choices from the view's permissions: the host list
 * when the viewer may invite and that list is not empty, otherwise the guest list. Opening copies
 * these choices into state, and a tap is then looked up by label in the newest choices. The series
 * and bills loaded alongside feed the stop-series row and the deletion question.
 */
import { useRouter } from 'expo-router'
import { type ReactNode, useState } from 'react'

import { getSeries } from '@/lib/activities/after/recaps'
import { deleteActivity } from '@/lib/activities/api'
import { addToCalendar, calendarOptionVisible } from '@/lib/activities/calendar'
import { inviteOneFriend } from '@/lib/activities/invitations'
import { type ActivityView, nounsOf, opensByLink } from '@/lib/activities/rules'
import { deletionQuestion, LEAVE_LABEL, leaveHint, type Ties } from '@/lib/activities/texts'
import { useLatest } from '@/lib/async/useLatest'
import { useLoad } from '@/lib/async/useLoad'
import { listBills } from '@/lib/bills/api'
import { notifyFailure } from '@/lib/client/problems'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { dayTime } from '@/lib/text/format'
import { ActionSheet, type ActionSheetOption } from '@/ui/sheets/ActionSheet'
import type { SheetQuestion } from '@/ui/sheets/useQuestion'

import { askToStopSeries } from '../after/repeating'

interface Options {
  activity: Activity
  view: ActivityView
  ask: (question: SheetQuestion) => void
  /** Asks the host for a reason, then calls the activity off. */
  onCancel: () => void
  onDeleted: () => void
  onLeave: () => unknown
}

/** What the viewer may do with the activity. */
export function useActivityActions(options: Options): { open: () => void; label: string; sheet: ReactNode } {
  const { type, title, startsAt, place } = options.activity
  const nouns = nounsOf(type)
  const [isOpen, setIsOpen] = useState(false)
  const [shown, setShown] = useState<ActionSheetOption[]>([])
  const openRoute = useRouter().push
  const ties = useTies(options, isOpen)
  // An empty host list counts as no host list at all: an organizer left without a single row falls
  // through to guestOptions, which adds at least the report row, so an opened sheet has something
  // in it.
  const ofHost = options.view.canInvite ? hostOptions(options, openRoute, ties) : []
  const choices = ofHost.length > 0 ? ofHost : guestOptions(options, openRoute)

  // News would put «Не смогу» under a finger that aims at something else, so an open sheet stays as it is. Whoever
  // chooses what has gone by then is shown what there is instead.
  const choose = useLatest((label: string) => (choices.find(choice => choice.label === label)?.onPress ?? open)())
  // Labels serve as keys here, so two rows of one list must not share a label: find would run the
  // first. Say the sheet was opened with «Удалить» and canCancel has since become true: the tap
  // finds no such label in choices and falls back to open, which copies in the new rows.
  function open(): void {
    setShown(choices.map(choice => ({ ...choice, onPress: () => choose(choice.label) })))
    setIsOpen(true)
  }
  const sheet = (
    <ActionSheet
      visible={isOpen}
      onClose={() => setIsOpen(false)}
      title={title}
      subtitle={dotted(dayTime(startsAt), place)}
      options={shown}
    />
  )
  const label = ofHost.length > 0 ? `Управление ${nouns.instrumental}` : `Действия ${nouns.withIt}`
  return { open, label, sheet }
}

/** The question before the deletion comes at once, with what is known by then. */
function useTies({ activity: { id, type }, view }: Options, isMenuOpen: boolean): Ties {
  const { isHost, canCancel, finished } = view
  // A past meeting has no menu, and reads its series by itself.
  const series = useLoad(() => getSeries(id), [id], { enabled: isHost && type !== 'trip' && !finished })
  // Bills matter only to the deletion question, so they are requested once the menu is open, and
  // only for a host who can't cancel, the one case in which the delete row appears.
  const expenses = useLoad(() => listBills(id), [id], { enabled: isHost && !canCancel && isMenuOpen })
  return { bills: expenses.data?.bills, series: series.data }
}

type Push = ReturnType<typeof useRouter>['push']

const calendarOption = (activity: Activity): ActionSheetOption => ({
  icon: 'calendar',
  label: 'В календарь',
  onPress: () => void addToCalendar(activity),
})

/** For the host and the helpers. An organizer is left with none once the meeting is closed. */
function hostOptions(
  { activity, view, ask, onCancel, onDeleted }: Options,
  push: Push,
  ties: Ties,
): ActionSheetOption[] {
  const { id, type } = activity
  // This isOpen comes from the view and is unrelated to the sheet's own isOpen state in the hook
  // above.
  const { isHost, canEdit, canCancel, isOpen } = view
  const options: ActionSheetOption[] = []
  if (isOpen) {
    options.push({
      icon: 'userPlus',
      label: isHost ? 'Позвать лично' : 'Пригласить',
      onPress: () => push({ pathname: '/activity/[id]/invite', params: { id } }),
    })
  }
  if (canEdit) {
    options.push({
      icon: 'edit',
      label: 'Изменить',
      onPress: () => push({ pathname: '/create', params: { editId: id } }),
    })
  }
  if (calendarOptionVisible(view)) options.push(calendarOption(activity))
  if (ties.series?.active) {
    options.push({ icon: 'ban', label: 'Остановить серию', separate: true, onPress: () => void askToStopSeries(id) })
  }
  // Cancelling and deleting exclude each other: whoever has canCancel gets the first, and only a
  // host without it is offered the second.
  if (canCancel) {
    options.push({
      icon: 'close',
      label: `Отменить ${nounsOf(type).accusative}`,
      hint: 'Гости получат сообщение с причиной',
      danger: true,
      onPress: onCancel,
    })
  } else if (isHost) {
    options.push({
      icon: 'trash',
      label: 'Удалить',
      hint: isOpen ? 'Гостей пока нет' : undefined,
      danger: true,
      // The question is built at the press, from the ties of the newest render, so bills that
      // arrive after the sheet was opened still get into it.
      onPress: () => ask(deletion(activity, ties, onDeleted)),
    })
  }
  return options
}

function guestOptions({ activity, view, onLeave }: Options, push: Push): ActionSheetOption[] {
  const { id, type, title } = activity
  const { joined, isOpen, waitlisted } = view
  const options: ActionSheetOption[] = []
  if (joined && isOpen && opensByLink(activity)) {
    options.push({ icon: 'share', label: 'Позвать одного', onPress: () => void inviteOneFriend(activity) })
  }
  if (calendarOptionVisible(view)) options.push(calendarOption(activity))
  options.push({
    icon: 'flag',
    label: `Пожаловаться на ${nounsOf(type).accusative}`,
    onPress: () => push({ pathname: '/report', params: { activityId: id, name: title } }),
  })
  if (joined && isOpen && !waitlisted) {
    options.push({
      icon: 'close',
      label: LEAVE_LABEL,
      hint: leaveHint(activity, view.going),
      separate: true,
      onPress: () => void onLeave(),
    })
  }
  return options
}

const deletion = ({ id, type }: Activity, ties: Ties, onDeleted: () => void): SheetQuestion => ({
  ...deletionQuestion(type, ties),
  // The failure handler is the second argument of then, not a later catch, so an error thrown by
  // onDeleted is not reported as a failed deletion. A failed request ends in the notice, and
  // onDeleted is not called.
  onConfirm: () => deleteActivity(id).then(onDeleted, () => notifyFailure('Не удалось удалить')),
})
