/*
 * Previews the offered meeting: a row of faces and, when a date is known, the day, time, place and
 * seats under it. Place and capacity come from the past meeting, so without a date they aren't
 * shown either.
 */
import { View } from 'react-native'

import { clockLabel } from '@/lib/activities/phases'
import { seatsPhrase } from '@/lib/activities/seats'
import type { Activity, PersonBasics } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf, longDate } from '@/lib/text/format'
import { PaperCard } from '@/ui/cards/PaperCard'
import { FaceRow } from '@/ui/faces/FaceRow'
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
  // A missing meeting, a missing capacity and a capacity of 0 all end as null, so no phrase about
  // zero seats is built.
  const seats = meeting?.capacity ? seatsPhrase(meeting.capacity) : null
  // The first five people are taken in the order given. Each is copied with the name shortened and
  // confirmed set to true, which leaves the caller's objects unchanged.
  const faces = people
    .slice(0, MOST_FACES)
    .map(person => ({ ...person, name: firstNameOf(person.name), confirmed: true }))
  return (
    <PaperCard>
      <FaceRow faces={faces} size={40} />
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
  when: { gap: 2, marginTop: 6, paddingTop: 12, borderTopWidth: SHAPE.borderWidth, borderTopColor: theme.line },
  date: TEXT.stateTitle(theme),
  facts: TEXT.note(theme),
}))
