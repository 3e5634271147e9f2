/*
 * Lays out the page before the meeting: a scrolling body with the place, people and links, and a
 * fixed bar below with the question and its answers. The component holds no answer of its own:
 * `confirmed` and `busy` come from the parent, and a press only calls back. The roster is read
 * here once and shared by the pill and the faces, so both speak of the same people.
 */
import { useRouter } from 'expo-router'
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { LEAVE_LABEL } from '@/lib/activities/texts'
import type { Activity } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { MeetingStatePill } from '@/ui/pills/MeetingStatePill'
import { BottomBar } from '@/ui/screen/BottomBar'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text, useLargeLabels } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { HostWords } from '../introduction/HostWords'
import { HowItWillBeBlock } from '../introduction/HowItWillBeBlock'
import { ChatRow } from './ChatRow'
import { DayFaces } from './DayFaces'
import { eveLabel, eveQuestion } from './dayRules'
import { HowToFind } from './HowToFind'
import { LinkRow } from './LinkRow'
import { MeetingHeader } from './MeetingHeader'
import { OnMapRow } from './OnMapRow'
import { useRoster } from './useRoster'

interface Props {
  activity: Activity
  /**
   * Milliseconds. The pill and the question get the same instant, so their wording can't disagree
   * about how near the start is.
   */
  now: number
  /**
   * Once true, the confirming button goes and leaving remains as the one answer; eveQuestion words
   * the question to match.
   */
  confirmed: boolean
  /** The viewer's answer is on its way. */
  busy: boolean
  /**
   * The result is ignored. What keeps a second press away is `busy`, which turns this button to
   * loading and disables the other.
   */
  onConfirm: () => unknown
  /**
   * Offered both before and after confirming, so the parent must handle leaving from either state.
   */
  onLeave: () => unknown
  /** How to get in and there. */
  children: ReactNode
}

/** A guest's page within a day of the start. It asks one thing: will you come? */
export function MeetingEve({ activity, now, confirmed, busy, onConfirm, onLeave, children }: Props) {
  const styles = useStyles()
  // The bills path is built as a string, so the id is escaped by hand there; the members route
  // takes it as a param instead.
  const router = useRouter()
  // A missing count is taken as zero. With `billsToAct` at 0 the expenses row shows only for a
  // trip; from 1 up it shows for every type. The line about the waiting list needs at least one
  // person waiting.
  const { id, type, startsAt, place, howToFind, billsToAct = 0, waitlistCount = 0 } = activity
  const roster = useRoster(activity)
  // Beside the other answer the longer one would run over the round ends of its button.
  const ownLine = useLargeLabels() && styles.ownLine
  return (
    <View testID="meeting-eve" style={styles.view}>
      <ScrollBody showsVerticalScrollIndicator={false} style={styles.body}>
        <MeetingHeader
          activity={activity}
          pill={<MeetingStatePill phase="eve" label={eveLabel(startsAt, roster, now)} />}
          sub={place}
        />
        <View style={styles.people}>
          <View style={styles.head}>
            <TextLink
              role="link"
              label="Вас ждут ›"
              spoken="Вас ждут"
              hitSlop={8}
              onPress={() => router.navigate({ pathname: '/activity/[id]/members', params: { id } })}
              textStyle={styles.link}
            />
            <Text style={styles.hint}>залитые — подтвердили</Text>
          </View>
          <DayFaces activity={activity} roster={roster} phase="eve" />
        </View>
        {!!howToFind && <HowToFind text={howToFind} />}
        <HowItWillBeBlock activity={activity} isHost={false} />
        {children}
        <View>
          <ChatRow activity={activity} />
          <OnMapRow activity={activity} />
          {(type === 'trip' || billsToAct > 0) && (
            <LinkRow label="Расходы" onPress={() => router.push(`/bills/${encodeURIComponent(id)}`)} />
          )}
        </View>
        <HostWords activity={activity} />
      </ScrollBody>

      <BottomBar>
        <Text aria-live="polite" style={styles.question}>
          {eveQuestion(startsAt, confirmed, now)}
        </Text>
        <View style={styles.answers}>
          {!confirmed && (
            <PrimaryAction
              testID="eve-confirm"
              size="lg"
              label="Приду"
              loading={busy}
              onPress={onConfirm}
              style={[styles.confirm, ownLine]}
            />
          )}
          <SecondaryAction
            testID="eve-leave"
            size="lg"
            grow
            label={LEAVE_LABEL}
            disabled={busy}
            onPress={onLeave}
            style={[styles.leave, ownLine]}
          />
        </View>
        {waitlistCount > 0 && <Text style={styles.queue}>Если не сможете, место займёт тот, кто ждёт</Text>}
      </BottomBar>
    </View>
  )
}

/**
 * `ownLine` works only because `answers` wraps: a basis of 100% pushes each button onto a row of
 * its own. It stands last in the buttons' style lists so that it wins. Otherwise `confirm` keeps
 * at least 120 and doesn't shrink, while the leaving button grows into what is left.
 */
const useStyles = themedStyles(theme => ({
  view: { flex: 1 },
  body: { gap: 20 },
  people: { gap: 12 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', justifyContent: 'space-between', gap: 8 },
  link: TEXT.title(theme),
  hint: TEXT.caption(theme),
  question: TEXT.cardTitle(theme),
  answers: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  confirm: { minWidth: 120, flexShrink: 0 },
  leave: { paddingHorizontal: 8 },
  ownLine: { flexBasis: '100%' },
  queue: { ...TEXT.hint(theme), textAlign: 'center' },
}))
