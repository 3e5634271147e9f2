import type { ReactNode } from 'react'
import { View } from 'react-native'

import { loadRoster, wasThere, withHost } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import type { Activity } from '@/lib/records'
import { counted, firstNameOf } from '@/lib/text/format'
import { FaceRow } from '@/ui/faces/FaceRow'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { ActivityTopics } from '../topics/ActivityTopics'
import { IntroRound } from './IntroRound'

/** What the host needs to open a meeting: why, who is here, who is new, a round of introductions, the topics. */
export function StartSheet({ activity, meId }: { activity: Activity; meId?: string }) {
  const styles = useStyles()
  const { id, type, purpose, host, people = [] } = activity
  const roster = useLoad(() => loadRoster(id), [id]).data
  const present = withHost(roster ?? [], host).filter(member => wasThere(member, host.id))
  const newcomers = people.filter(person => person.id !== host.id && person.happenedCount === 0)
  const headCount = counted(present.length, 'человек', 'человека', 'человек')
  return (
    <>
      {!!purpose && (
        <Block label="Зачем собрались">
          <Text style={styles.purpose}>{purpose}</Text>
        </Block>
      )}
      <Block label={roster ? `Кто здесь · ${headCount}` : 'Кто здесь'}>
        <FaceRow
          size={36}
          align="start"
          faces={present.map(person => ({ ...person, name: firstNameOf(person.name) }))}
        />
        {newcomers.length > 0 && (
          <Text style={styles.newcomers}>
            Впервые: {newcomers.map(({ name }) => firstNameOf(name)).join(', ')} — познакомьте их первыми.
          </Text>
        )}
      </Block>
      <Block label="Круг знакомства — по минуте на человека">
        <IntroRound people={present.length >= 2 ? present : people} />
      </Block>
      {type !== 'trip' && <ActivityTopics activityId={id} canAdd={false} isHost meId={meId} activityType={type} />}
    </>
  )
}

function Block({ label, children }: { label: string; children: ReactNode }) {
  const styles = useStyles()
  return (
    <View style={styles.block}>
      <Text role="heading" level={2} style={styles.label}>
        {label}
      </Text>
      {children}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  block: { gap: 8 },
  label: { ...TEXT.smallLabel(theme), color: theme.muted },
  purpose: TEXT.cardTitle(theme),
  newcomers: TEXT.paragraph(theme),
}))
