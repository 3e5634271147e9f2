import { useRouter } from 'expo-router'
import { type ReactNode, useRef, useState } from 'react'
import { type ScrollView, View } from 'react-native'
import { useReducedMotion } from 'react-native-reanimated'

import { type HostMode, HostModeSwitch } from '@/features/organising/HostModeSwitch'
import { meetingPhase } from '@/lib/activities/phases'
import { READY } from '@/lib/ready'
import type { Activity, ActivityMember } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text } from '@/ui/Text'
import { Fonts, themedStyles, Type } from '@/ui/theme'
import { useScrolledEdge } from '@/ui/screen/useScrolledEdge'

import { type ActivityView, nounsOf } from '../activityRules'
import { HostCard } from '../blocks/HostCard'
import { HowItWillBeBlock } from '../blocks/HowItWillBeBlock'
import { JoinedActions } from '../blocks/JoinedActions'
import { WhyBlock } from '../blocks/WhyBlock'
import { PrivatePlaceCard, RequestCard, SecretCard } from './AccessCards'
import { ActivityTopics } from './ActivityTopics'
import { AttendanceList } from './AttendanceList'
import { BigButton } from './BigButton'
import { CancelledBlock } from './CancelledBlock'
import { DebriefCard } from './DebriefCard'
import { Dock } from './Dock'
import { LiveMapCard } from './LiveMapCard'
import { NoteCard } from './NoteCard'
import { PageHead } from './PageHead'
import { PhotoStrip } from './PhotoStrip'
import { Roster } from './Roster'
import { Section } from '@/ui/cards/Section'
import { TopBar } from './TopBar'
import type { Membership } from './useMembership'
import type { Photos } from './usePhotos'

interface Props {
  activity: Activity
  view: ActivityView
  /** The moment that the page speaks of. */
  now: number
  meId?: string
  attendees: ActivityMember[]
  photos: Photos
  membership: Membership
  mode: HostMode
  asPane: boolean
  banner?: ReactNode
  onMode: (mode: HostMode) => void
  onOpenPhoto: (url: string) => void
  onShare: () => void
  onMore?: () => void
  /** Something on the page has changed the activity. */
  onChanged: () => void
}

/** The whole activity in one column, with the dock at the bottom. */
export function GeneralView(props: Props) {
  const { activity, view, now, meId, attendees, photos, membership, mode, asPane, banner, onMore } = props
  const styles = useStyles()
  const router = useRouter()
  const { scrolled, onScroll } = useScrolledEdge()
  const reducedMotion = useReducedMotion()
  const column = useRef<ScrollView>(null)
  const topicsY = useRef(0)
  const [query, setQuery] = useState('')
  const [isProposing, setIsProposing] = useState(false)

  const { id, type, purpose, description, pendingCount = 0 } = activity
  const { isHost, isActingHost, canInvite, joined, confirmed, finished, cancelled } = view
  const nouns = nounsOf(type)
  const phase = meetingPhase(activity.startsAt, activity.endsAt, now)
  const isTrip = type === 'trip'
  const isOpen = !finished && !cancelled
  const isInside = joined || isHost
  /** The host's own view leaves out what is meant for guests. */
  const explains = !(isHost && isOpen && mode === 'me')

  const scrollToTopics = () =>
    column.current?.scrollTo({ y: Math.max(0, topicsY.current - 24), animated: !reducedMotion })

  return (
    <Screen
      header={
        <TopBar
          asPane={asPane}
          edge={scrolled}
          onShare={props.onShare}
          shareLabel={`Поделиться ${nouns.instrumental}`}
          onMore={onMore}
          moreLabel={canInvite ? `Управление ${nouns.instrumental}` : `Действия ${nouns.withIt}`}
          moreIcon="more"
        />
      }
    >
      <ScrollBody
        ref={column}
        onScroll={onScroll}
        scrollEventThrottle={32}
        style={[styles.column, { paddingBottom: isInside ? 200 : 130 }]}
      >
        {banner && <View style={styles.banner}>{banner}</View>}
        <PageHead activity={activity} now={now} canSetPlace={isHost && isOpen} />
        {!isTrip && (
          <HostCard
            host={activity.host}
            onPress={READY.profiles ? () => router.push(`/user/${encodeURIComponent(activity.host.id)}`) : undefined}
          />
        )}
        {isHost && isOpen && <HostModeSwitch value={mode} onChange={props.onMode} />}
        {explains && <WhyBlock activity={activity} />}
        {explains && <HowItWillBeBlock activity={activity} isHost={isActingHost} />}
        {(joined || isActingHost) && isOpen && (
          <JoinedActions activity={activity} isHost={isActingHost} onChanged={props.onChanged} />
        )}
        <SecretCard activity={activity} />
        {activity.userPlace && <PrivatePlaceCard place={activity.userPlace} />}
        {cancelled && <CancelledBlock activity={activity} isHost={isHost} asPane={asPane} />}
        {isOpen && <RequestCard activity={activity} view={view} />}
        <Roster activity={activity} view={view} meId={meId} query={query} onQuery={setQuery} />
        {READY.joinRequests && isHost && activity.requiresApproval && (
          <BigButton
            icon="user"
            label={pendingCount > 0 ? `Заявки · ${pendingCount}` : 'Заявки'}
            onPress={() => router.push(`/activity/${encodeURIComponent(id)}/requests`)}
          />
        )}
        {!!description && (
          <Section title={purpose ? 'Описание' : 'О встрече'}>
            <Text selectable style={styles.text}>
              {description}
            </Text>
          </Section>
        )}
        {!isTrip && (
          <View onLayout={({ nativeEvent }) => (topicsY.current = nativeEvent.layout.y)}>
            <ActivityTopics
              activityId={id}
              canAdd={isInside && !finished}
              isHost={isHost}
              meId={meId}
              openAdd={isProposing}
              onAddClosed={() => setIsProposing(false)}
              activityType={type}
              onFormOpen={scrollToTopics}
            />
          </View>
        )}
        {READY.liveMap && activity.trackingEnabled && isInside && isOpen && <LiveMapCard activity={activity} />}
        {joined && !confirmed && isOpen && (
          <NoteCard title="Вы точно идёте?">
            <PrimaryAction label="Подтвердить участие" disabled={membership.busy} onPress={membership.confirm} />
          </NoteCard>
        )}
        {finished && isHost && (
          <AttendanceList activity={activity} attendees={attendees} query={query} onQuery={setQuery} />
        )}
        {READY.debrief && finished && isInside && <DebriefCard activity={activity} />}
        {(phase === 'now' || phase === 'after' || finished || photos.list.length > 0) && (
          <PhotoStrip photos={photos} type={type} canAdd={isInside} onOpen={props.onOpenPhoto} />
        )}
      </ScrollBody>
      <Dock
        activity={activity}
        view={view}
        phase={phase}
        membership={membership}
        onJoined={() => setIsProposing(true)}
      />
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  // It brings its own distance to the edges.
  banner: { marginHorizontal: -20, marginBottom: 6 },
  column: { gap: 14, paddingTop: 8 },
  text: { fontFamily: Fonts.medium, fontSize: Type.bodyStrong, lineHeight: 22, color: theme.ink },
}))
