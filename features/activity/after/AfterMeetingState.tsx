/** The page of a meeting that is over, for those who took part: who was there, what remains, and when again. */
import { useState } from 'react'
import { View } from 'react-native'

import { getRecap, repeatLine } from '@/lib/activities/after/recaps'
import { openActivity } from '@/lib/activities/openActivity'
import { meetingEnd, pastPillLabel, stillTogether } from '@/lib/activities/phases'
import { canJoin, standingOf } from '@/lib/activities/standing'
import { useBriefly } from '@/lib/async/useBriefly'
import { useLoad } from '@/lib/async/useLoad'
import { useTimeOfVisit } from '@/lib/async/useNow'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatClock, longDate, shortDate } from '@/lib/text/format'
import { TextLink } from '@/ui/buttons/TextLink'
import { FactPill } from '@/ui/pills/FactPill'
import { MeetingStatePill } from '@/ui/pills/MeetingStatePill'
import { BackBar } from '@/ui/screen/BackBar'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { KeepRoom } from '@/ui/states/KeepRoom'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { HostWords } from '../introduction/HostWords'
import { PastPhotos, type PastPhotosProps } from '../photos/PastPhotos'
import { debriefsLine } from './afterRules'
import { AttendanceView } from './AttendanceView'
import { PastLinks } from './PastLinks'
import { RepeatBar } from './RepeatBar'
import { NextMeetingCard, WhenAgainCard } from './RepeatCards'
import { usePastMeeting } from './usePastMeeting'
import { WayIn } from './WayIn'
import { WhoWasThere } from './WhoWasThere'

interface Props extends PastPhotosProps {
  activity: Activity
  meId?: string
  isHost: boolean
  /** Somebody besides the host has joined. */
  hasGuests: boolean
  canInvite: boolean
  canEdit: boolean
  /** Beside a list there is nothing to go back to. */
  asPane?: boolean
  arePhotosLoading?: boolean
}

/**
 * Shows one of two screens over the same meeting data: the marking of attendance while mode asks
 * for it, otherwise the page itself. A guest who can join the next meeting of the series gets its
 * card with the answer bar, and one who can't gets a plain link to it. Whoever may invite gets the
 * repeat bar, plus the link if the series has a next meeting.
 */
export function AfterMeetingState({
  activity,
  meId,
  isHost,
  hasGuests,
  canInvite,
  canEdit,
  asPane,
  arePhotosLoading = false,
  ...photos
}: Props) {
  const styles = useStyles()
  const { id, title, startsAt, endsAt, place, host } = activity
  usePageTitle(title)
  // The offered dates must not change under the finger.
  const now = useTimeOfVisit()
  const isTogether = stillTogether(meetingEnd(startsAt, endsAt), now)
  // Guests, but not the host, get the way in near the top and the host's words at the end while
  // people may still be together.
  const mayComeLate = isTogether && !isHost
  /** Undefined until the attendance has been opened. */
  const [mode, setMode] = useState<'main' | 'attendance'>()
  const [hasDeclined, setHasDeclined] = useState(false)
  // Closing the marking sets mode to 'main', not back to undefined, so this flag stays true for as
  // long as the page is mounted once attendance has been opened.
  const meeting = usePastMeeting(activity, mode !== undefined)
  // Without canEdit the recap is not requested: the debriefs line and the tip stay absent, and
  // isAboveLoading leaves its state out of account.
  const { state: recapState, data: recap } = useLoad(() => getRecap(id), [id, canEdit], { enabled: canEdit })
  // The links stand below all of this, and would move from under the finger.
  const isAboveLoading = meeting.next === undefined || arePhotosLoading || (canEdit && recapState === 'loading')
  const areLinksHeld = useBriefly(isAboveLoading)

  // canEdit is checked on each render, so a viewer who loses that right while marking lands back
  // on the main page.
  if (mode === 'attendance' && canEdit) {
    return <AttendanceView activity={activity} meeting={meeting} meId={meId} onClose={() => setMode('main')} />
  }

  const { counts, series, next, summary } = meeting
  const mayJoinNext = !!next && canJoin(standingOf(next))
  // Declining clears only the offer. mayJoinNext stays true, so linked stays empty as well, and
  // the bar turns from the two answers into the proposal to repeat.
  const offered = !canInvite && !hasDeclined && mayJoinNext ? next : null
  // «Не смогу» would not give up a seat that the viewer has there: their answer is on that meeting's own page.
  const linked = canInvite ? series?.next : !mayJoinNext && next
  // For a guest, next is undefined until it is known, and the bar waits for that, so the proposal
  // does not flash up before an offer. Null means there is no next meeting: linked is empty and
  // the bar appears. A next meeting that can't be joined fills linked and hides the bar.
  const hasBar = canInvite || (next !== undefined && !linked)
  // Stays undefined while there is no summary but becomes 0 for a summary without a count, so the
  // two cases reach pastPillLabel as different values.
  const serverCount = summary && (summary.peopleCount ?? 0)
  const pillLabel = pastPillLabel(startsAt, now, { canEdit, came: counts.came, serverCount })
  const debriefs = recap && debriefsLine(recap)
  // Without canEdit this is false, which the !! check in the markup turns into no line at all.
  const wouldRepeat = canEdit && repeatLine(summary?.repeat)
  return (
    <Screen
      header={<BackBar noBack={asPane} center={<MeetingStatePill phase="after" label={pillLabel} />} />}
      footer={
        hasBar && (
          <RepeatBar
            activityId={id}
            hasGuests={hasGuests}
            canInvite={canInvite}
            nextId={offered?.id}
            onDecline={() => setHasDeclined(true)}
          />
        )
      }
    >
      <ScrollBody style={styles.body}>
        <View style={styles.head}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Text style={styles.when}>{dotted(longDate(new Date(startsAt)), formatClock(startsAt), place)}</Text>
        </View>
        {mayComeLate && <WayIn activity={activity} />}
        <WhoWasThere
          meeting={meeting}
          hostId={host.id}
          meId={meId}
          canEdit={canEdit}
          onMark={() => setMode('attendance')}
        />
        {canInvite && hasGuests && (
          <WhenAgainCard activity={activity} series={series} now={now} isTogether={isTogether} />
        )}
        {offered && <NextMeetingCard next={offered} />}
        {linked && (
          <TextLink
            role="link"
            label={`Следующая в серии — ${shortDate(new Date(linked.startsAt))} ›`}
            onPress={() => openActivity(linked)}
          />
        )}
        {!!debriefs && <FactPill text={debriefs} />}
        {!!recap?.tip && <Text style={styles.note}>{recap.tip}</Text>}
        {!!wouldRepeat && <Text style={styles.note}>{wouldRepeat}</Text>}
        <PastPhotos {...photos} />
        <KeepRoom until={!areLinksHeld} style={styles.end}>
          <PastLinks activity={activity} meeting={meeting} meId={meId} isHost={isHost} />
          {mayComeLate && <HostWords activity={activity} />}
        </KeepRoom>
      </ScrollBody>
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 16 },
  head: { gap: 6 },
  title: { ...TEXT.headline(theme), lineHeight: 33 },
  when: TEXT.lead(theme),
  note: TEXT.note(theme),
  end: { gap: 16 },
}))
