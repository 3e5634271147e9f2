/** One activity's page, for its own address and beside the feed: shows the view that fits the viewer and the moment. */
import { useEffect, useState } from 'react'

import { type ReadyActivity, useActivity } from '@/lib/activities/useActivity'
import { trackActivityViewed } from '@/lib/telemetry/analytics'
import { Coverable } from '@/ui/screen/Cover'
import { stepOut } from '@/ui/screen/goBack'
import { Screen } from '@/ui/screen/Screen'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { Spoken } from '@/ui/states/Spoken'
import { StateBlock } from '@/ui/states/StateBlock'

import { AfterMeetingState } from './after/AfterMeetingState'
import { DayView } from './day/DayView'
import { AwaitedPage } from './frame/AwaitedPage'
import { LeftMeeting } from './frame/LeftMeeting'
import { TopBar } from './frame/TopBar'
import { Unavailable } from './frame/Unavailable'
import { type ActivityPage, type Placing, usePage } from './frame/usePage'
import { GeneralView } from './general/GeneralView'
import { YouGoingView } from './joining/YouGoingView'

interface Props extends Partial<Placing> {
  id: string
}

/** Another activity gets a page of its own: nothing of the last one stays, or comes late. */
export const ActivityDetailPane = (props: Props) => <Pane key={props.id} {...props} />

function Pane({ id, asPane = false, greet, guestRef }: Props) {
  const record = useActivity(id)
  useEffect(() => trackActivityViewed(id), [id])

  if (record.state !== 'ready') return <AwaitedPage id={id} record={record} asPane={asPane} />
  return <LoadedPane record={record} placing={{ asPane, greet, guestRef }} />
}

function LoadedPane({ record, placing }: { record: ReadyActivity; placing: Placing }) {
  const [isDeleted, setIsDeleted] = useState(false)
  const isStillOpen = useStillOpen()

  const onDeleted = () => {
    // The list beside the pane stays where it is, and so does a screen that was opened meanwhile.
    if (placing.asPane || !isStillOpen()) setIsDeleted(true)
    else stepOut()
  }
  const { page, sheets } = usePage(record, placing, onDeleted)
  const { activity, view, membership } = page

  if (isDeleted) {
    return (
      <Screen header={<TopBar asPane={placing.asPane} />}>
        <StateBlock title="Удалено" />
      </Screen>
    )
  }

  // Deleted, or closed behind whoever has left it. The held record would go on saying that they are awaited.
  if (record.isGone) {
    if (membership.hasLeft) return <LeftMeeting activity={activity} asPane={placing.asPane} />
    return <Unavailable failure="gone" asPane={placing.asPane} onRetry={record.reload} />
  }

  const confirmation = membership.hasJustJoined && view.isOpen && (
    <YouGoingView activity={activity} left={view.left} onDone={membership.finishJoining} />
  )
  return (
    <>
      <Coverable cover={confirmation}>
        <FittingView page={page} />
      </Coverable>
      <Spoken>{view.cancelled && `Отменена: ${activity.title}`}</Spoken>
      {sheets}
    </>
  )
}

function FittingView({ page }: { page: ActivityPage }) {
  const { activity, view, phase, photos } = page
  const { isHost, joined, finished, isOpen } = view
  if (finished && (joined || isHost) && activity.type !== 'trip') {
    return (
      <AfterMeetingState
        activity={activity}
        meId={page.meId}
        isHost={isHost}
        hasGuests={view.guests > 0}
        canInvite={view.canInvite}
        canEdit={view.canEdit}
        asPane={page.asPane}
        photos={photos.list}
        arePhotosLoading={photos.state === 'loading'}
        onRetryPhotos={photos.state === 'failed' ? photos.retry : undefined}
        addingPhoto={photos.adding}
        onAddPhoto={photos.add}
        onOpenPhoto={page.openPhoto}
      />
    )
  }
  if (joined && !isHost && isOpen && (phase === 'eve' || phase === 'now')) return <DayView page={page} />
  return <GeneralView page={page} />
}
