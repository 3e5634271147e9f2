/*
 * Shows who takes part in an activity, as a heading, a short row of faces and, for larger groups,
 * a search by name. `Roster` decides whether a search is possible and hands the query to `People`,
 * which picks one state to draw: waiting, failed, nobody found, the matches, an invitation to be
 * the first, or the faces. The query itself is kept by the parent. The heading and the link below
 * the faces lead to the same full list of members.
 */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { PeopleSearchField } from '@/features/organising/PeopleSearchField'
import { useMemberSearch } from '@/features/organising/useMemberSearch'
import { MEMBERS_SEARCH_LIMIT } from '@/lib/activities/api'
import type { ActivityView } from '@/lib/activities/rules'
import { openProfile } from '@/lib/people/person'
import type { Activity, PersonBasics } from '@/lib/records'
import { counted, firstNameOf } from '@/lib/text/format'
import { TextLink } from '@/ui/buttons/TextLink'
import { DashedCircle } from '@/ui/faces/DashedCircle'
import { type Face, FaceRow } from '@/ui/faces/FaceRow'
import { freeSeatsFace } from '@/ui/faces/freeSeatsFace'
import { SideScroll } from '@/ui/screen/SideScroll'
import { SearchFailed } from '@/ui/states/SearchFailed'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { FoundMember } from './FoundMember'
import { RosterHead } from './RosterHead'

/**
 * Also the threshold for the search: up to this many people, the faces are enough.
 */
const FACES_SHOWN = 5
const MOST_SEATS = 6

interface Props {
  activity: Activity
  view: ActivityView
  meId?: string
  /** The name that is searched for. */
  query: string
  onQuery: (query: string) => void
}

/** Who comes, or had signed up: a few faces, and a search once there are more of them. */
export function Roster({ activity, view, meId, query, onQuery }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const { id, capacity } = activity
  const { going, isOpen } = view
  // Without a search field the query is passed on as empty, so that text left over from a larger
  // group can't filter a list that offers no way to clear it.
  const canSearch = going > FACES_SHOWN
  const openAll = () => router.push({ pathname: '/activity/[id]/members', params: { id } })
  return (
    <View style={styles.roster}>
      <RosterHead title={isOpen ? 'Кто идёт' : 'Кто записался'} count={going} capacity={capacity} onPress={openAll} />
      {canSearch && <PeopleSearchField value={query} onChange={onQuery} />}
      <People activity={activity} view={view} meId={meId} query={canSearch ? query : ''} onOpenAll={openAll} />
    </View>
  )
}

/**
 * The order of the returns matters. An empty result means "nobody" only once the search is neither
 * running nor failed, and the faces come last, for when there is no result to show at all.
 */
function People({ activity, view, meId, query, onOpenAll }: Omit<Props, 'onQuery'> & { onOpenAll: () => void }) {
  const styles = useStyles()
  const { found, loading: searching, failed, retry } = useMemberSearch(activity.id, query)
  const { host, people = [] } = activity
  // The host always leads and is taken out of the others, since the same person twice would mean
  // two faces with one id. The cut comes last, so the host uses up one of the five places.
  const first = [host, ...people.filter(({ id }) => id !== host.id)].slice(0, FACES_SHOWN)

  // Only an empty result gives way to the spinner; matches already there stay visible while the
  // next search runs.
  if (searching && found?.length === 0) return <Spinner tone="muted" style={styles.waiting} />
  if (failed) return <SearchFailed onRetry={retry} />
  if (found?.length === 0) {
    return (
      <Text aria-live="polite" style={styles.note}>
        Никого с таким именем не нашлось.
      </Text>
    )
  }
  if (found) {
    return (
      <View style={styles.found}>
        {found.map(member => (
          <FoundMember
            key={member.id}
            member={member}
            note={member.id === meId ? (view.isOpen ? '(иду)' : '(вы)') : undefined}
            isHost={member.id === host.id}
          />
        ))}
        {found.length >= MEMBERS_SEARCH_LIMIT && (
          <Text style={styles.note}>Показаны первые {MEMBERS_SEARCH_LIMIT} совпадений — уточните имя.</Text>
        )}
      </View>
    )
  }
  // Needs both signs of emptiness, a count of 0 and no known person besides the host. The host and
  // somebody who was refused get the plain faces, as the invitation is not meant for them.
  if (view.going === 0 && first.length <= 1 && !view.isHost && !view.rejected) return <EmptySeats activity={activity} />
  return <Faces activity={activity} view={view} meId={meId} people={first} onOpenAll={onOpenAll} />
}

/** Makes it easier to be the first. */
function EmptySeats({ activity: { capacity = 0, rules = [] } }: { activity: Activity }) {
  const styles = useStyles()
  // At least one circle, to hold "Вы?", and at most six: a capacity of 0 gives 1, 4 gives 4 and 20
  // gives 6.
  const seats = Math.min(Math.max(capacity, 1), MOST_SEATS)
  // Looks for the stem, so that different endings of the word match; the rules are lowercased for
  // it.
  const welcomesNewcomers = rules.some(rule => rule.toLowerCase().includes('новичк'))
  return (
    <>
      <View style={styles.seats}>
        {Array.from({ length: seats }, (_, seat) => (
          <DashedCircle key={seat} size={44}>
            {seat === 0 && <Text style={styles.seatLabel}>Вы?</Text>}
          </DashedCircle>
        ))}
      </View>
      <Text style={styles.note}>
        {welcomesNewcomers
          ? 'Первым идти проще, чем кажется: новичков здесь знакомят первыми.'
          : 'Первым идти проще, чем кажется.'}
      </Text>
    </>
  )
}

interface FacesProps {
  activity: Activity
  view: ActivityView
  meId?: string
  people: PersonBasics[]
  onOpenAll: () => void
}

function Faces({ activity, view, meId, people, onOpenAll }: FacesProps) {
  const styles = useStyles()
  const { going, left, joined, rejected, isHost, isOpen } = view
  // Offered only to somebody who could still take it, and not at all for a trip.
  const hasFreeSeat = !joined && !rejected && !isHost && left > 0 && isOpen && activity.type !== 'trip'
  const faces: Face[] = people.map(person => ({
    id: person.id,
    name: firstNameOf(person.name),
    initials: person.initials,
    avatarUrl: person.avatarUrl,
    role: roleOf(person, activity, meId),
  }))
  if (hasFreeSeat) {
    // `slot` marks this face as a seat and not a person, which is how `open` below tells them
    // apart.
    faces.push({ ...freeSeatsFace(left), slot: 'Вы?' })
  }
  // The free seat has no profile behind it, so a press on it does nothing.
  const open = ({ id, slot }: Face) => {
    if (slot === undefined) openProfile(id)
  }
  // Counted against the faces of people, without the free seat: with 12 going and 5 shown, 7 are
  // left. It can drop to 0 or below, and the link is then left out.
  const others = going - people.length
  const othersText = `и ещё ${counted(others, 'человек', 'человека', 'человек')}`
  return (
    <>
      <SideScroll style={styles.grow}>
        <View style={styles.grow}>
          <FaceRow faces={faces} onPress={open} />
        </View>
      </SideScroll>
      {others > 0 && (
        <TextLink
          label={`${othersText} — показать всех`}
          spoken={`Показать всех участников, ещё ${others}`}
          onPress={onOpenAll}
        />
      )}
    </>
  )
}

/**
 * The first match wins, so a host who is looking at their own activity is "ведёт" and not "вы".
 */
function roleOf({ id, name }: PersonBasics, { host, circleFriend }: Activity, meId?: string): string | undefined {
  if (id === host.id) return 'ведёт'
  if (id === meId) return 'вы'
  return circleFriend?.name && name.startsWith(circleFriend.name) ? 'ваш круг' : undefined
}

const useStyles = themedStyles(theme => ({
  roster: { gap: 12, marginTop: 10 },
  waiting: { alignSelf: 'flex-start' },
  found: { gap: 4 },
  note: TEXT.note(theme),
  seats: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  seatLabel: TEXT.smallLabel(theme),
  grow: { flexGrow: 1 },
}))
