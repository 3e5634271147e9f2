import { View } from 'react-native'

import { ActivityCard } from '@/features/discovery/ActivityCard'
import { AllNearby } from '@/features/discovery/cards/week/AllNearby'
import { BlackBanner } from '@/features/discovery/cards/week/BlackBanner'
import { DayPanel } from '@/features/discovery/cards/week/DayPanel'
import { MyMeetingCard } from '@/features/discovery/cards/week/MyMeetingCard'
import { WeekHeader } from '@/features/discovery/cards/week/WeekHeader'
import { WeekSkeleton } from '@/features/discovery/cards/week/WeekSkeleton'
import { CommunityRow } from '@/features/discovery/CommunityRow'
import { PersonRow } from '@/features/discovery/PersonRow'
import { groupWeek, primaryPick } from '@/lib/activities/feed/weekPlan'
import type { Activity, CircleState, Community } from '@/lib/records'

import { GalleryPage, GallerySection } from '../GalleryPage'
import { people, portrait } from '../people'

const LONG =
  'Очень длинное название встречи, которое не помещается ни в одну, ни в две строки даже на самом широком телефоне'
const NOW = Date.now()
const hours = (count: number) => new Date(NOW + count * 3_600_000).toISOString()
const [anya, boris, vera] = people(3)

const meeting = (id: string, fields: Partial<Activity> = {}): Activity => ({
  id,
  type: 'coffee',
  title: 'Кофе и кроссворды',
  interestTags: [],
  startsAt: hours(30),
  place: 'Кофейня «Чёрный кот»',
  placeTbd: false,
  lat: 55.75,
  lng: 37.61,
  requiresApproval: false,
  capacity: 8,
  goingCount: 4,
  people: people(4),
  distanceMeters: 1240,
  host: { ...boris!, name: 'Борис', organizerLevel: 0 },
  trackingEnabled: false,
  ...fields,
})

const CARDS = [
  meeting('plain'),
  meeting('rich', {
    type: 'meeting',
    goingCount: 6,
    community: { name: 'Настольный четверг' },
    reason: 'Вам близко: настолки',
    purpose: 'Познакомиться и отдохнуть от экранов',
    hostLastMeeting: { came: 5, total: 6 },
    circleFriend: { name: 'Аня', more: 2 },
    firstTimersCount: 2,
    host: { ...anya!, name: 'Аня', organizerLevel: 2 },
  }),
  meeting('long', {
    type: 'trip',
    title: LONG,
    startsAt: hours(100),
    endsAt: hours(150),
    place: LONG,
    community: { name: LONG },
    reason: LONG,
    purpose: LONG,
    circleFriend: { name: 'Константин Константинопольский', more: 12 },
    goingCount: 40,
    capacity: 100,
    host: { ...vera!, name: 'Константин Константинопольский', organizerLevel: 1 },
  }),
  meeting('full', { goingCount: 8 }),
  meeting('in', { goingCount: 8, joined: true }),
  meeting('waiting', { goingCount: 8, myMembershipStatus: 'waitlisted' }),
  meeting('endless', { capacity: 0, goingCount: 40, place: '', distanceMeters: undefined }),
  meeting('past', { status: 'completed', joined: true, startsAt: hours(-100) }),
  meeting('cancelled', { status: 'cancelled' }),
]

const WEEK = groupWeek([
  meeting('mine now', { joined: true, startsAt: hours(-1), myRole: 'owner' }),
  meeting('mine soon', {
    joined: true,
    startsAt: hours(12),
    title: LONG,
    place: LONG,
    people: people(12),
    goingCount: 40,
    capacity: 60,
  }),
  meeting('mine later', { joined: true, startsAt: hours(60), people: people(1), goingCount: 1, capacity: 0 }),
  meeting('a', { startsAt: hours(60), circleFriend: { name: 'Аня', more: 0 } }),
  ...['b', 'c', 'd', 'e'].map((id, index) =>
    meeting(id, { startsAt: hours(84), title: index % 2 ? LONG : 'Шахматы', capacity: 4 }),
  ),
  meeting('f', { startsAt: hours(110), title: LONG }),
  meeting('g', { startsAt: hours(110), myMembershipStatus: 'waitlisted' }),
])

const STATES: CircleState[] = ['none', 'linked', 'outgoing', 'incoming', 'declined']

const community = (id: string, fields: Partial<Community> = {}): Community => ({
  id,
  name: 'Книги вслух',
  description: '',
  city: 'Москва',
  coverUrl: portrait(200),
  interestTags: ['книги', 'кофе'],
  requiresApproval: false,
  memberCount: 21,
  owner: null,
  myRole: 'none',
  ...fields,
})

const press = () => {}

export default function MeetingsGallery() {
  return (
    <GalleryPage>
      <GallerySection title="Неделя">
        <WeekHeader dateLabel="Суббота, 26 декабря" count={3} unread={4} onSearch={press} onBell={press} />
        <BlackBanner text="Не удалось обновить — показываем на 19:00" action={{ label: 'Обновить', onPress: press }} />
        {WEEK.mine.map(activity => (
          <MyMeetingCard key={activity.id} activity={activity} now={NOW} onPress={press} />
        ))}
        {WEEK.days.map(day => (
          <DayPanel
            key={day.key}
            day={day}
            now={NOW}
            primaryId={primaryPick(WEEK)}
            hideDistance={false}
            onOpen={press}
            onJoin={press}
          />
        ))}
        <AllNearby count={12} onPress={press} />
        <WeekSkeleton />
      </GallerySection>
      <GallerySection title="Карточки">
        <View>
          {CARDS.map(activity => (
            <ActivityCard
              key={activity.id}
              activity={activity}
              onPress={press}
              onJoin={press}
              onHost={press}
              onMore={press}
            />
          ))}
          <ActivityCard activity={CARDS[3]!} hideDistance onPress={press} />
        </View>
      </GallerySection>
      <GallerySection title="Люди и сообщества">
        {people(5).map((person, index) => (
          <PersonRow
            key={person.id}
            person={{ ...person, name: index ? person.name : LONG, nickname: index % 2 ? null : 'chitatel' }}
            state={STATES[index]}
          />
        ))}
        <CommunityRow community={community('1', { myRole: 'owner' })} onPress={press} />
        <CommunityRow
          community={community('2', {
            name: LONG,
            interestTags: LONG.split(' '),
            coverUrl: null,
            myMembershipStatus: 'pending',
          })}
          onPress={press}
        />
        <CommunityRow selected community={community('3', { myRole: 'organizer' })} onPress={press} />
      </GallerySection>
    </GalleryPage>
  )
}
