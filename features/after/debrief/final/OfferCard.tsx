import { View } from 'react-native'

import { clockLabel } from '@/lib/activities/phases'
import { longDate } from '@/lib/activities/roster'
import { seatsPhrase } from '@/lib/create/createDefaults'
import type { Activity, PersonBasics } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf } from '@/lib/text/format'
import { PaperCard } from '@/ui/cards/PaperCard'
import { Avatar } from '@/ui/faces/Avatar'
import { Text } from '@/ui/Text'
import { SHAPE, TEXT, themedStyles } from '@/ui/theme'

const MOST_FACES = 5

interface Props {
  people: PersonBasics[]
  date?: Date
  meeting?: Pick<Activity, 'place' | 'capacity'>
}

/** Who would be gathered again, and when. */
export function OfferCard({ people, date, meeting }: Props) {
  const styles = useStyles()
  const seats = meeting?.capacity ? seatsPhrase(meeting.capacity) : null
  return (
    <PaperCard>
      <View style={styles.faces}>
        {people.slice(0, MOST_FACES).map(person => (
          <View key={person.id} style={styles.face}>
            <Avatar {...person} size={40} tone="ink" />
            <Text numberOfLines={1} style={styles.name}>
              {firstNameOf(person.name)}
            </Text>
          </View>
        ))}
      </View>
      {date && (
        <View style={styles.when}>
          <Text style={styles.date}>{longDate(date)}</Text>
          <Text style={styles.facts}>{dotted(clockLabel(date), meeting?.place, seats)}</Text>
        </View>
      )}
    </PaperCard>
  )
}

const useStyles = themedStyles(theme => ({
  faces: { flexDirection: 'row' },
  face: { width: `${100 / MOST_FACES}%`, alignItems: 'center', gap: 4 },
  name: { ...TEXT.badge(theme), maxWidth: '100%' },
  when: { gap: 2, marginTop: 6, paddingTop: 12, borderTopWidth: SHAPE.borderWidth, borderTopColor: theme.line },
  date: TEXT.stateTitle(theme),
  facts: TEXT.note(theme),
}))
