import { View } from 'react-native'

import type { Activity } from '@/lib/records'
import { firstNameOf } from '@/lib/text/format'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { PersonLine } from '@/ui/faces/PersonLine'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { FailedRow } from '@/ui/states/FailedRow'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { useCandidates } from '../invite/useCandidates'

const OFFERED = 3

export function Nobody() {
  const styles = useStyles()
  return <Text style={styles.nobody}>Пока никто не присоединился.</Text>
}

/** While nobody has joined: a few people of the viewer's circle to begin with. */
export function FirstInvitees({ activity }: { activity: Activity }) {
  const styles = useStyles()
  const { isLoading, hasFailed, retry, candidates, invite } = useCandidates(activity)
  if (isLoading) return <Spinner fill />

  const offered = candidates.filter(({ source }) => source === 'circle').slice(0, OFFERED)
  if (offered.length === 0 && !hasFailed) return <Nobody />

  return (
    <ScrollBody>
      <View style={styles.head}>
        <Text role="heading" level={2} style={styles.title}>
          Позовите первых
        </Text>
        <Text style={styles.lead}>Из вашего круга — одним нажатием.</Text>
      </View>
      {hasFailed && <FailedRow onRetry={retry} />}
      {offered.map(person => {
        const label = person.invited ? 'Позвали' : 'Позвать'
        return (
          <PersonLine
            key={person.id}
            person={{ ...person, name: firstNameOf(person.name) }}
            tone="ink"
            detail="ваш круг"
            action={
              <SecondaryAction
                size="sm"
                label={label}
                accessibilityLabel={`${label}: ${person.name}`}
                disabled={person.invited}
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
  head: { gap: 6, marginBottom: 12 },
  title: TEXT.stateTitle(theme),
  lead: TEXT.lead(theme),
}))
