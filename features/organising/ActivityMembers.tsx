/** Everybody who goes to an activity, for any viewer of it. */
import { useState } from 'react'
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { getActivity, MEMBERS_SEARCH_LIMIT } from '@/lib/activities/api'
import { loadRoster } from '@/lib/activities/roster'
import { opensByLink } from '@/lib/activities/rules'
import { GONE_TITLE } from '@/lib/activities/texts'
import { useLoad } from '@/lib/async/useLoad'
import { isGoneOrClosed } from '@/lib/client/api'
import type { Activity, ActivityMember } from '@/lib/records'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { SearchFailed } from '@/ui/states/SearchFailed'
import { Spinner } from '@/ui/states/Spinner'
import { Unloaded } from '@/ui/states/Unloaded'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { FirstInvitees, Nobody } from './members/FirstInvitees'
import { GridFaces } from './members/GridFaces'
import { copyLink, MembersDock } from './members/MembersDock'
import { membersView } from './members/membersRules'
import { ReminderBox } from './members/ReminderBox'
import { PeopleSearchField } from './PeopleSearchField'
import { useMemberSearch } from './useMemberSearch'

export function ActivityMembers({ id }: { id: string }) {
  const activity = useLoad(() => getActivity(id), [id], { onFocus: true, hears: ['gap'] })
  const members = useLoad(() => loadRoster(id), [id], { onFocus: true, hears: ['gap'] })
  const isGone = isGoneOrClosed(activity.error)
  if (!isGone && (activity.data || (activity.state === 'failed' && members.data))) {
    return <Members id={id} activity={activity.data} members={members.data} />
  }
  const awaited = activity.state === 'loading' ? activity : members
  const retry = () => Promise.all([activity.retry(), members.retry()])
  return <Unloaded title="Кто идёт" of={{ ...awaited, retry }} gone={isGone && GONE_TITLE} />
}

/** Shows as much as has come: without the members, the activity names the first of them. */
function Members({ id, activity, members }: { id: string; activity?: Activity; members?: ActivityMember[] }) {
  const styles = useStyles()
  const meId = useAuth().user?.id
  const [query, setQuery] = useState('')
  const { found, loading: searching, failed, retry } = useMemberSearch(id, query)
  const view = membersView({ activity, members, found, meId })

  const frame = {
    header: <Header title={view.title} />,
    footer: activity && view.dock && <MembersDock activity={activity} {...view.dock} />,
  }
  if (view.empty) {
    return <Screen {...frame}>{activity && view.canInvite ? <FirstInvitees activity={activity} /> : <Nobody />}</Screen>
  }

  const above = (
    <View style={styles.above}>
      {view.statusKnown && <Text style={styles.legend}>залитые — подтвердили</Text>}
      {view.canSearch && <PeopleSearchField value={query} onChange={setQuery} />}
      {searching && <Spinner />}
      {failed && <SearchFailed onRetry={retry} />}
      {!searching && !failed && found?.length === 0 && (
        <>
          <Text aria-live="polite" style={styles.notFound}>
            Никого с именем «{query.trim()}»
          </Text>
          {activity && opensByLink(activity) && (
            <SecondaryAction label="Позвать по ссылке ›" onPress={() => copyLink(id)} />
          )}
        </>
      )}
    </View>
  )
  const below = (
    <View style={styles.below}>
      {activity && view.unconfirmed.length > 0 && <ReminderBox activity={activity} unconfirmed={view.unconfirmed} />}
      {found && found.length >= MEMBERS_SEARCH_LIMIT && (
        <Text style={styles.note}>Показаны первые {MEMBERS_SEARCH_LIMIT} совпадений — уточните имя.</Text>
      )}
      {view.more > 0 && <Text style={styles.note}>и ещё {view.more}</Text>}
    </View>
  )
  return (
    <Screen {...frame}>
      <GridFaces faces={searching ? [] : view.faces} above={above} below={below} />
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  above: { gap: 14, paddingBottom: 18 },
  legend: { ...TEXT.hint(theme), textAlign: 'center' },
  notFound: TEXT.stateTitle(theme),
  below: { gap: 14 },
  note: { ...TEXT.note(theme), textAlign: 'center' },
}))
