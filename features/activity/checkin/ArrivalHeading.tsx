/*
 * Heads the check-in with the number present, or with a large greeting when somebody has just
 * arrived. The arrival carries its own id and name, and the list of people only adds the picture
 * and the newcomer's mark. A live region wraps it all, so a change is announced by screen readers.
 */
import { View } from 'react-native'

import type { ActivityMember } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf } from '@/lib/text/format'
import { Avatar } from '@/ui/faces/Avatar'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import type { Arrival } from './useCheckin'

interface Props {
  kicker: string
  people: ActivityMember[]
  presentCount: number
  /** Greeted in large, for the host to see at arm's length. */
  arrival?: Arrival
}

/** How many are there, and who has just come. */
export function ArrivalHeading({ kicker, people, presentCount, arrival }: Props) {
  const styles = useStyles()
  // May be undefined, when nobody has arrived or the list lacks that person. The greeting then
  // still works from the arrival's own name.
  const person = people.find(({ id }) => id === arrival?.id)
  // False while the list is empty, so that «0 из 0» never appears. With 3 of 8 present the title
  // reads «На месте 3 из 8»; during a greeting the count moves to a line below.
  const count = people.length > 0 && `${presentCount} из ${people.length}`
  return (
    <LiveRegion style={styles.heading}>
      {arrival && <Avatar {...person} name={arrival.name} size={88} tone="ink" />}
      <View style={styles.words}>
        <Text style={styles.detail}>{dotted(kicker, person?.firstTimer && 'впервые')}</Text>
        <Text role="heading" style={styles.title}>
          {arrival ? `${firstNameOf(arrival.name)} на месте` : `На месте${count ? ` ${count}` : ''}`}
        </Text>
        {arrival && count && <Text style={styles.detail}>{count}</Text>}
      </View>
    </LiveRegion>
  )
}

const useStyles = themedStyles(theme => ({
  heading: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  words: { flex: 1 },
  title: TEXT.headline(theme),
  detail: TEXT.detail(theme),
}))
