/** Who runs an activity together with its owner. The owner gives and takes rights here; others only look. */
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { GONE_TITLE } from '@/lib/activities/texts'
import { isGoneOrClosed } from '@/lib/client/api'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import { dotted } from '@/lib/text/dotted'
import { TextLink } from '@/ui/buttons/TextLink'
import { PersonLine } from '@/ui/faces/PersonLine'
import { BackBar } from '@/ui/screen/BackBar'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { FailedRow } from '@/ui/states/FailedRow'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Notice } from '@/ui/states/Notice'
import { Spinner } from '@/ui/states/Spinner'
import { WhenLoaded } from '@/ui/states/WhenLoaded'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { Recruiting, RecruitLine } from './organizers/Recruiting'
import { type TeamState, useTeam } from './organizers/useTeam'

export function Organizers({ id }: { id: string }) {
  const team = useTeam(id)
  usePageTitle('Ведём вместе')
  // The order matters. The spinner stays until none of the three loads is loading, then an
  // activity that is gone or closed gets its own notice, and other failures are left to
  // WhenLoaded. TeamPage takes the whole team instead of the loaded value, because it also needs
  // the roster and the actions.
  const renderBody = () => {
    if (team.loading) return <Spinner fill />
    if (isGoneOrClosed(team.team.error)) return <Notice fill text={GONE_TITLE} />
    return <WhenLoaded of={team.team}>{() => <TeamPage team={team} />}</WhenLoaded>
  }
  return <Screen header={<BackBar />}>{renderBody()}</Screen>
}

/**
 * One layout serves both audiences: the owner gets the search in the header and the candidates as
 * rows, others get an empty list with just the header and the footer.
 */
function TeamPage({ team }: { team: TeamState }) {
  const styles = useStyles()
  const meId = useAuth().user?.id
  // The owner is null until the team is known, hence the first check. A viewer without a session
  // has an undefined id and matches no owner.
  const isOwner = !!team.owner && team.owner.id === meId
  // Only the owner can be alone. Others who open a team without helpers still see the owner's
  // line.
  const isAlone = isOwner && team.helpers.length === 0
  const { members, candidates, nouns, busy, appoint } = team

  const head = (
    <View style={styles.head}>
      <View>
        <Text role="heading" style={styles.title}>
          {isAlone ? 'Пока вы одни' : 'Ведём вместе'}
        </Text>
        {!!team.title && (
          <Text numberOfLines={1} style={styles.subtitle}>
            {team.title}
          </Text>
        )}
      </View>
      <LiveRegion>
        {isAlone ? (
          <Text style={styles.lead}>Помощник зовёт своих и отмечает, кто пришёл</Text>
        ) : (
          <TeamList team={team} isOwner={isOwner} />
        )}
      </LiveRegion>
      {isOwner && <Recruiting team={team} />}
    </View>
  )
  // The roster has its own retry, so its failure costs the owner the candidates but not the page.
  // The hint that there is nobody to call also needs members.data, since candidates is an empty
  // array while the roster is unread.
  const foot = (
    <View style={styles.foot}>
      {isOwner && members.state === 'failed' && <FailedRow onRetry={members.reload} />}
      {isOwner && members.data && candidates.length === 0 && (
        <Text style={styles.nobody}>Пока некого звать: помощником становится тот, кто уже идёт или приглашён.</Text>
      )}
      <Text style={styles.note}>
        {isAlone
          ? 'Помощник получает права только на этой встрече. Снять его можно в любой момент — он получит спокойное уведомление.'
          : 'Помощник зовёт своих и отмечает, кто пришёл. Снять его можно в любой момент — он получит спокойное уведомление.'}
      </Text>
    </View>
  )
  // The accent goes to the first candidate while there are no helpers. Once there is one, isAlone
  // is false and no row stands out.
  return (
    <ListBody
      data={isOwner ? candidates : []}
      keyExtractor={({ id }) => id}
      renderItem={({ item, index }) => (
        <RecruitLine
          person={item}
          detail={`идёт на ${nouns.accusative}`}
          accent={isAlone && index === 0}
          disabled={busy}
          onRecruit={appoint}
        />
      )}
      ListHeaderComponent={head}
      ListFooterComponent={foot}
    />
  )
}

/**
 * Marks such as «вы» and «помощник» are joined to the name in a copy, so the loaded people stay as
 * they are. Only the owner gets the links for taking rights away, and busy disables them all
 * together. They look alike on every row, so the spoken label adds the name.
 */
function TeamList({ team, isOwner }: { team: TeamState; isOwner: boolean }) {
  const { owner, helpers, nouns, abilities, busy, dismiss } = team
  return (
    <View>
      {owner && (
        <PersonLine
          person={{ ...owner, name: dotted(owner.name, isOwner && 'вы') }}
          nameLines={2}
          tone="ink"
          detail={`владелец ${nouns.genitive}`}
        />
      )}
      {helpers.map(({ user, role }) => (
        <PersonLine
          key={user.id}
          person={{ ...user, name: dotted(user.name, 'помощник') }}
          nameLines={2}
          tone="ink"
          detail={abilities[role]}
          detailLines={2}
          action={
            isOwner && (
              <TextLink label="Снять" spoken={`Снять ${user.name}`} disabled={busy} onPress={() => dismiss(user)} />
            )
          }
        />
      ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  head: { gap: 14, paddingBottom: 14 },
  foot: { gap: 14, paddingTop: 8 },
  title: TEXT.headline(theme),
  subtitle: TEXT.lead(theme),
  lead: TEXT.paragraph(theme),
  nobody: TEXT.note(theme),
  note: TEXT.hint(theme),
}))
