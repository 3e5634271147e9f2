/** One activity's page, for its own address and beside the feed: shows the view that fits the viewer and the moment. */
import { type ReactNode, useEffect, useState } from 'react'

import { shareRoleOf, useActivityShareSheet } from '@/features/organising/useActivityShareSheet'
import type { HostMode } from '@/features/organising/HostModeSwitch'
import { trackActivityViewed } from '@/lib/telemetry/analytics'
import { markFeedStale } from '@/lib/activities/feedPrefs'
import type { Activity } from '@/lib/records'
import { useAuth } from '@/lib/account/session'
import { Coverable } from '@/ui/screen/Cover'
import { goBack } from '@/ui/screen/goBack'
import { PhotoViewer } from '@/ui/photos/PhotoViewer'
import { Screen } from '@/ui/screen/Screen'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { useQuestion } from '@/ui/sheets/useQuestion'
import { StateBlock } from '@/ui/states/StateBlock'

import { activityView, isHostOf } from './activityRules'
import { YouGoingView } from './blocks/YouGoingView'
import { CancelSheet } from './page/CancelSheet'
import { GeneralView } from './page/GeneralView'
import { PageSkeleton } from './page/PageSkeleton'
import { TopBar } from './page/TopBar'
import { Unavailable } from './page/Unavailable'
import { useActivity } from './page/useActivity'
import { useActivityActions } from './page/useActivityActions'
import { useAttendees } from './page/useAttendees'
import { useMembership } from './page/useMembership'
import { usePhotos } from './page/usePhotos'
import { activityLoadFailure } from './texts'

interface Props {
  id: string
  /** Stands beside a list: without a way back. */
  asPane?: boolean
  /** Raised when the activity was changed beside the page, which then loads it again. */
  changes?: number
  /** Greets whoever has just arrived by an invitation. */
  banner?: ReactNode
  /** The invitation that brought the viewer here; goes with the join. */
  guestRef?: string
}

/** Another activity gets a page of its own: nothing of the last one stays, or comes late. */
export const ActivityDetailPane = (props: Props) => <Pane key={props.id} {...props} />

function Pane({ id, asPane = false, changes, banner, guestRef }: Props) {
  const page = useActivity(id, changes)
  useEffect(() => trackActivityViewed(id), [id])

  if (page.state === 'loading') return <PageSkeleton asPane={asPane} />
  if (page.state === 'failed') {
    return <Unavailable failure={activityLoadFailure(page.error)} asPane={asPane} onRetry={page.reload} />
  }
  return (
    <LoadedPane
      activity={page.data.activity}
      now={page.data.loadedAt}
      load={page.reload}
      asPane={asPane}
      banner={banner}
      guestRef={guestRef}
    />
  )
}

interface LoadedProps extends Omit<Props, 'id' | 'changes'> {
  activity: Activity
  /** When the activity was loaded: the moment that the page speaks of. */
  now: number
  load: () => Promise<void>
  asPane: boolean
}

function LoadedPane({ activity, now, load, asPane, banner, guestRef }: LoadedProps) {
  const meId = useAuth().user?.id
  const [mode, setMode] = useState<HostMode>('me')
  const [openPhoto, setOpenPhoto] = useState<string>()
  const [isCancelling, setIsCancelling] = useState(false)
  const [isDeleted, setIsDeleted] = useState(false)
  const isStillOpen = useStillOpen()

  /** The viewer has changed something that the feed shows as well. */
  const reload = () => {
    markFeedStale()
    return load()
  }

  const attendees = useAttendees(activity, isHostOf(activity, meId))
  const view = activityView(activity, { userId: meId, previewsAsGuest: mode === 'guests' }, attendees)
  const photos = usePhotos(activity)
  const share = useActivityShareSheet('activity')
  const question = useQuestion()
  const membership = useMembership({ activity, guestRef, reload, ask: question.ask })
  const actions = useActivityActions({
    activity,
    view,
    ask: question.ask,
    onCancel: () => setIsCancelling(true),
    onDeleted: () => {
      markFeedStale()
      // The list beside the pane stays where it is, and so does a screen that was opened meanwhile.
      if (asPane || !isStillOpen()) setIsDeleted(true)
      else goBack()
    },
    onLeave: membership.leave,
  })

  const confirmation = membership.hasJustJoined && (
    <YouGoingView activity={activity} left={view.left} onDone={membership.finishJoining} onChanged={reload} />
  )

  if (isDeleted) {
    return (
      <Screen header={<TopBar asPane={asPane} />}>
        <StateBlock title="Удалено" />
      </Screen>
    )
  }
  return (
    <>
      <Coverable cover={confirmation}>
        <GeneralView
          activity={activity}
          view={view}
          now={now}
          meId={meId}
          attendees={attendees}
          photos={photos}
          membership={membership}
          mode={mode}
          asPane={asPane}
          banner={banner}
          onMode={setMode}
          onOpenPhoto={setOpenPhoto}
          onShare={() => share.open(activity, shareRoleOf(activity))}
          onMore={actions.open}
          onChanged={reload}
        />
      </Coverable>
      <PhotoViewer
        visible={openPhoto !== undefined}
        publicUrl={openPhoto}
        urls={photos.list.map(({ url }) => url)}
        onClose={() => setOpenPhoto(undefined)}
      />
      {actions.sheet}
      {question.sheet}
      <CancelSheet
        visible={isCancelling}
        activity={activity}
        onClose={() => setIsCancelling(false)}
        onCancelled={() => {
          setIsCancelling(false)
          void reload()
        }}
      />
      {share.sheet}
    </>
  )
}
