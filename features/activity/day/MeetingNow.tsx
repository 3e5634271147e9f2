/*
 * Lays out the page of a running meeting, with people and links in a scrolling body and two
 * answers in a fixed bar. One roster feeds both the heading about arrivals and the faces. The
 * answers go through useArrival, whose state decides what can still be pressed; the passing of
 * time comes in from the parent as `now`.
 */
import { useRouter } from 'expo-router'
import type { ReactNode } from 'react'
import { View } from 'react-native'

import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { MeetingStatePill } from '@/ui/pills/MeetingStatePill'
import { BottomBar } from '@/ui/screen/BottomBar'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { KeepRoom } from '@/ui/states/KeepRoom'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { HostWords } from '../introduction/HostWords'
import { ChatRow } from './ChatRow'
import { DayFaces } from './DayFaces'
import { arrivalsTitle, elapsedLabel } from './dayRules'
import { HowToFind } from './HowToFind'
import { LinkRow } from './LinkRow'
import { MeetingHeader } from './MeetingHeader'
import { useArrival } from './useArrival'
import { useRoster } from './useRoster'

interface Props {
  activity: Activity
  /**
   * Milliseconds, used for the elapsed time in the pill. The component sets no timer, so the label
   * moves on only when the parent passes a new value.
   */
  now: number
  /** How to get in and there. */
  children: ReactNode
}

/** A guest's page while the meeting runs: who is there, how to find them, and a word on where the guest is. */
export function MeetingNow({ activity, now, children }: Props) {
  const styles = useStyles()
  const router = useRouter()
  // Either `trackingEnabled` or `mySharing` is enough for the live map's row, so a guest who is
  // sharing keeps the way there even with tracking off. `howToFind` appears twice: after the place
  // in the header, and in a card of its own.
  const { id, startsAt, place, howToFind, trackingEnabled, mySharing } = activity
  const roster = useRoster(activity)
  // The second button can be pressed only while `onWay` is 'untold' and no check-in is running.
  // Its label changes at 'sent' alone; in any other state it keeps the first wording, though
  // disabled.
  const { isCheckingIn, onWay, sayHere, sayOnWay } = useArrival(id)
  // Until the roster is there, the heading is drawn with a blank so that KeepRoom has a line to
  // hold. Once it is there and this comes out empty, the whole heading goes.
  const arrivals = arrivalsTitle(roster)
  // Escaped because it becomes part of a path string; the live map gets the plain id as a param.
  const route = encodeURIComponent(id)
  return (
    <View testID="meeting-now" style={styles.view}>
      <ScrollBody showsVerticalScrollIndicator={false} style={styles.body}>
        <MeetingHeader
          activity={activity}
          pill={<MeetingStatePill phase="now" label={elapsedLabel(startsAt, now)} />}
          sub={dotted(place, howToFind)}
        />
        <View style={styles.people}>
          {(!roster || !!arrivals) && (
            <KeepRoom until={!!roster}>
              <Text role="heading" level={2} aria-live="polite" style={styles.arrivals}>
                {arrivals ?? ' '}
              </Text>
            </KeepRoom>
          )}
          <DayFaces activity={activity} roster={roster} phase="now" />
          <Text style={styles.hint}>«На месте» — по отметкам самих участников · видно только участникам</Text>
        </View>
        {!!howToFind && <HowToFind text={howToFind} />}
        <View>
          {(trackingEnabled || mySharing) && (
            <LinkRow
              label="Где все"
              onPress={() => router.push({ pathname: '/activity/[id]/live-map', params: { id } })}
            />
          )}
          <ChatRow activity={activity} />
          <LinkRow label="Поделить счёт" onPress={() => router.push(`/bills/${route}`)} />
        </View>
        {children}
        <HostWords activity={activity} />
      </ScrollBody>

      <BottomBar style={styles.bar}>
        <PrimaryAction testID="now-here" size="lg" grow label="Я на месте" loading={isCheckingIn} onPress={sayHere} />
        <SecondaryAction
          testID="now-way"
          size="lg"
          label={onWay === 'sent' ? 'Написали' : 'Я в пути'}
          disabled={isCheckingIn || onWay !== 'untold'}
          onPress={sayOnWay}
          style={styles.onWay}
        />
      </BottomBar>
    </View>
  )
}

/**
 * In the bar the second button starts from 130 and doesn't shrink, so its change of label leaves
 * the width alone; the first one grows into the rest of the row.
 */
const useStyles = themedStyles(theme => ({
  view: { flex: 1 },
  body: { gap: 20 },
  people: { gap: 12 },
  arrivals: TEXT.title(theme),
  hint: TEXT.hint(theme),
  bar: { flexDirection: 'row' },
  onWay: { flexBasis: 130, flexShrink: 0 },
}))
