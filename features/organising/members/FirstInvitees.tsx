import { useState } from 'react'
import { View } from 'react-native'

import { inviteCandidates, inviteInChat } from '@/lib/activities/invitations'
import { useLoad } from '@/lib/async/useLoad'
import type { Activity, InviteCandidate } from '@/lib/records'
import { firstNameOf } from '@/lib/text/format'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { PersonLine } from '@/ui/faces/PersonLine'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

const OFFERED = 3

export function Nobody() {
  const styles = useStyles()
  return <Text style={styles.nobody}>Пока никто не присоединился.</Text>
}

/** While nobody has joined: a few people of the viewer's circle to begin with. */
export function FirstInvitees({ activity }: { activity: Activity }) {
  const styles = useStyles()
  const { state, data: candidates = [] } = useLoad(() => inviteCandidates(activity.id), [activity.id])
  const [invitedIds, setInvitedIds] = useState<string[]>([])
  if (state === 'loading') return <Spinner fill />

  const offered = candidates.filter(({ source }) => source === 'circle').slice(0, OFFERED)
  if (offered.length === 0) return <Nobody />

  const invite = async (person: InviteCandidate) => {
    if (await inviteInChat(activity.id, person)) setInvitedIds(ids => [...ids, person.id])
  }

  return (
    <ScrollBody style={styles.body}>
      <View style={styles.head}>
        <Text role="heading" level={2} style={styles.title}>
          Позовите первых
        </Text>
        <Text style={styles.lead}>Из вашего круга — одним нажатием.</Text>
      </View>
      {offered.map(person => {
        const isInvited = person.invited || invitedIds.includes(person.id)
        return (
          <PersonLine
            key={person.id}
            person={{ ...person, name: firstNameOf(person.name) }}
            tone="ink"
            detail="ваш круг"
            action={
              <SecondaryAction
                size="sm"
                label={isInvited ? 'Позвали' : 'Позвать'}
                disabled={isInvited}
                onPress={() => invite(person)}
              />
            }
          />
        )
      })}
    </ScrollBody>
  )
}

const useStyles = themedStyles(theme => ({
  nobody: { ...TEXT.lead(theme), flex: 1, paddingTop: 60, paddingHorizontal: 20, textAlign: 'center' },
  body: { paddingTop: 16 },
  head: { gap: 6, marginBottom: 12 },
  title: TEXT.stateTitle(theme),
  lead: TEXT.lead(theme),
}))
