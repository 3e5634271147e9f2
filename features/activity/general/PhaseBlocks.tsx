import { PrimaryAction } from '@/ui/buttons/PrimaryAction'

import { AfterMeetingPanel } from '../after/AfterMeetingPanel'
import type { ActivityPage } from '../frame/usePage'
import { AttendanceList } from '../people/AttendanceList'
import { PhotoStrip } from '../photos/PhotoStrip'
import { ActivityDebriefCard } from './ActivityDebriefCard'
import { LiveMapCard } from './LiveMapCard'
import { NoteCard } from './NoteCard'

interface Props {
  page: ActivityPage
  /** The name that the page's lists of people are searched for. */
  query: string
  onQuery: (query: string) => void
}

/** The end of the page: what comes and goes as the meeting draws near, takes place and is over. */
export function PhaseBlocks({ page, query, onQuery }: Props) {
  const { activity, phase, membership, photos } = page
  const { isHost, joined, confirmed, finished, isOpen } = page.view
  const { trackingEnabled, mySharing } = activity
  const isInside = joined || isHost
  const isAhead = phase === 'week' || phase === 'eve'
  return (
    <>
      {/* Days before, at home, it would show people's homes to everybody who has joined. */}
      {isInside && (mySharing || (trackingEnabled && isOpen && phase !== 'week')) && (
        <LiveMapCard activity={activity} />
      )}
      {joined && !confirmed && isOpen && isAhead && (
        <NoteCard title="Вы точно идёте?">
          <PrimaryAction label="Подтвердить участие" disabled={membership.busy} onPress={membership.confirm} />
        </NoteCard>
      )}
      {finished && isHost && <AttendanceList activity={activity} query={query} onQuery={onQuery} />}
      {finished && isInside && <ActivityDebriefCard activity={activity} />}
      <AfterMeetingPanel activity={activity} view={page.view} phase={phase} />
      {(phase === 'now' || phase === 'after' || finished || photos.list.length > 0) && (
        <PhotoStrip photos={photos} type={activity.type} canAdd={isInside} onOpen={page.openPhoto} />
      )}
    </>
  )
}
