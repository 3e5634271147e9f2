/** The last tab: who is signed in, their next meetings, and the ways to all that belongs to them. */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'

import { LadderStrip } from '@/features/after/LadderStrip'
import { Trophy } from '@/features/after/Trophy'
import { pickTrophyMeeting } from '@/features/after/trophyMeeting'
import { useOrganizerProgress } from '@/features/after/useOrganizerProgress'
import { useAuth } from '@/lib/account/session'
import { useTimeOfDrawing } from '@/lib/async/useTimeOfDrawing'
import { formatWhenDay } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { RowCard } from '@/ui/cards/RowCard'
import { Section } from '@/ui/cards/Section'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { FailedRow } from '@/ui/states/FailedRow'
import { Spinner } from '@/ui/states/Spinner'

import { isPast, nextMeeting, profileMeetings } from './activities/meetings'
import { MyActivityRow } from './activities/MyActivityRow'
import { useMyActivities } from './activities/useMyActivities'
import { Doors } from './tab/Doors'
import { Identity } from './tab/Identity'
import { ProfileCompletionNudge } from './tab/ProfileCompletionNudge'

/**
 * Applied after sorting, so coming meetings take the places first. With one ahead and three
 * behind, the rows are the coming one and the latest past one.
 */
const SHOWN_MEETINGS = 2

export function Profile() {
  const { user } = useAuth()
  const { loaded, tab, guest, host } = useMyActivities()
  const progress = useOrganizerProgress()
  const now = useTimeOfDrawing()
  // This stands below all the hooks, since React needs the same hooks in the same order on every
  // render. A hook added under it would break once the user signs in or out.
  if (!user) return null

  const meetings = profileMeetings(guest, host, now)
  // A meeting under way counts here, because isPast leaves three hours after the end, or after the
  // start when no end is given. One that began an hour ago still fills the section and keeps
  // «Собрать встречу» away.
  const hasUpcoming = meetings.some(meeting => !isPast(meeting, now))
  const trophy = pickTrophyMeeting(host, now)
  // Stricter than hasUpcoming: a hosted meeting that has already begun is passed over, and the
  // strip names the day of the following one, or gets null.
  const nextHosted = nextMeeting(host, now)
  // The side settled here travels in the address, so somebody who only hosts lands on the host's
  // list at once.
  const openAll = () => router.navigate(`/my-activities?tab=${tab}`)

  // The rows come from both sides merged, so they are all drawn with the guest's tab: that way
  // only the owner's past meetings can be repeated. LadderStrip is given progress.data in every
  // state but «failed», and has to cope with its absence.
  return (
    <Screen tab>
      <ScrollBody showsVerticalScrollIndicator={false} style={styles.content}>
        <Identity user={user} />
        {progress.state === 'failed' ? (
          <FailedRow text="Лестница не загрузилась" onRetry={progress.reload} />
        ) : (
          <LadderStrip
            progress={progress.data}
            nextLabel={nextHosted ? formatWhenDay(nextHosted.startsAt, now) : null}
          />
        )}
        <ProfileCompletionNudge user={user} />
        {trophy && <Trophy meeting={trophy} accent={hasUpcoming} />}
        <Section title="Мои встречи" right={<TextLink role="link" label="Все ›" hitSlop={12} onPress={openAll} />}>
          {hasUpcoming ? (
            meetings
              .slice(0, SHOWN_MEETINGS)
              .map(meeting => <MyActivityRow key={meeting.id} activity={meeting} tab="guest" now={now} compact />)
          ) : (
            <>
              <NoneAhead of={loaded} />
              <PrimaryAction size="lg" label="Собрать встречу" onPress={() => router.navigate('/create')} />
            </>
          )}
        </Section>
        <Doors user={user} />
      </ScrollBody>
    </Screen>
  )
}

/**
 * The lists are empty while loading and after a failure, too, so the state is asked before saying
 * that nothing is near. In all three cases the button to create a meeting stays below.
 */
function NoneAhead({ of: { state, retry } }: { of: ReturnType<typeof useMyActivities>['loaded'] }) {
  if (state === 'loading') return <Spinner />
  if (state === 'failed') return <RowCard title="Не удалось загрузить встречи" value="Повторить" onPress={retry} />
  return <RowCard title="Ближайшей нет" value="Найти встречу рядом" onPress={() => router.navigate('/feed')} />
}

const styles = StyleSheet.create({ content: { gap: 16, paddingBottom: 130 } })
