/** What all views of a loaded activity share: what is known, what the viewer can do, and the sheets for it. */
import { type ReactNode, useState } from 'react'

import type { HostMode } from '@/features/organising/HostModeSwitch'
import { shareRoleOf, useActivityShareSheet } from '@/features/organising/useActivityShareSheet'
import { useAuth } from '@/lib/account/session'
import { type MeetingPhase, meetingPhase } from '@/lib/activities/phases'
import { type ActivityView, activityView, joinStatusOf, opensByLink } from '@/lib/activities/rules'
import type { ReadyActivity } from '@/lib/activities/useActivity'
import type { Activity, JoinStatus } from '@/lib/records'
import { PhotoViewer } from '@/ui/photos/PhotoViewer'
import { useQuestion } from '@/ui/sheets/useQuestion'

import { CancelSheet } from '../actions/CancelSheet'
import { useActivityActions } from '../actions/useActivityActions'
import { type Membership, useMembership } from '../joining/useMembership'
import { type Photos, usePhotos } from '../photos/usePhotos'
import { usePageTime } from './usePageTime'
import { useShownActivity } from './useShownActivity'

/** Where the page stands, and how the viewer came to it. */
export interface Placing {
  /** Stands beside a list: without a way back. */
  asPane: boolean
  /** Greets whoever has just arrived by an invitation, and stands where that has put them. */
  greet?: (status?: JoinStatus) => ReactNode
  /** The invitation that brought the viewer here; goes with the join. */
  guestRef?: string
}

/** A view takes the whole page, and hands its blocks only what they show. */
export interface ActivityPage extends Placing {
  banner: ReactNode
  activity: Activity
  view: ActivityView
  meId?: string
  now: number
  phase: MeetingPhase
  membership: Membership
  photos: Photos
  openPhoto: (url: string) => void
  hostMode: HostMode
  setHostMode: (mode: HostMode) => void
  /** Missing where a link would open nothing. */
  share?: () => void
  openActions: () => void
  actionsLabel: string
  /** Shows a change without loading. */
  change: (fields: Partial<Activity>) => void
}

/** `sheets` go after the view. */
export function usePage(
  record: ReadyActivity,
  placing: Placing,
  onDeleted: () => void,
): { page: ActivityPage; sheets: ReactNode } {
  const activity = useShownActivity(record.data)
  const now = usePageTime(record)
  const meId = useAuth().user?.id
  const [hostMode, setHostMode] = useState<HostMode>('me')
  const [shownPhoto, setShownPhoto] = useState<string>()
  const [isCancelling, setIsCancelling] = useState(false)

  const view = activityView(activity, { userId: meId, previewsAsGuest: hostMode === 'guests' })
  const photos = usePhotos(activity)
  const sharing = useActivityShareSheet('activity')
  // Whoever has got a seat meanwhile must not give it up by leaving the queue.
  const question = useQuestion(activity.myMembershipStatus)
  const membership = useMembership({ activity, guestRef: placing.guestRef, record, ask: question.ask })
  const actions = useActivityActions({
    activity,
    view,
    ask: question.ask,
    onCancel: () => setIsCancelling(true),
    onDeleted,
    onLeave: membership.leave,
  })

  const page: ActivityPage = {
    ...placing,
    banner: view.isOpen && placing.greet?.(joinStatusOf(activity)),
    activity,
    view,
    meId,
    now,
    phase: meetingPhase(activity.startsAt, activity.endsAt, now),
    membership,
    photos,
    openPhoto: setShownPhoto,
    hostMode,
    setHostMode,
    share: opensByLink(activity) ? () => sharing.open(activity, shareRoleOf(activity)) : undefined,
    openActions: actions.open,
    actionsLabel: actions.label,
    change: fields => record.update(held => ({ ...held, ...fields })),
  }

  const sheets = (
    <>
      <PhotoViewer
        visible={shownPhoto !== undefined}
        publicUrl={shownPhoto}
        urls={photos.list.map(({ url }) => url)}
        onClose={() => setShownPhoto(undefined)}
      />
      {actions.sheet}
      {question.sheet}
      <CancelSheet
        visible={isCancelling}
        activity={activity}
        onClose={() => setIsCancelling(false)}
        onCancelled={() => setIsCancelling(false)}
      />
      {sharing.sheet}
    </>
  )

  return { page, sheets }
}
