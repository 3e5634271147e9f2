/*
 * Lists the people of the meeting, each with a row of stars to rate them by. It keeps no state:
 * ratings come in keyed by user id, and a choice goes out through `onRate` with the id of the
 * person on that card. With nobody to rate, one sentence takes the place of the cards.
 */
import { View } from 'react-native'

import type { PersonBasics } from '@/lib/records'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import { Stars } from '../controls/Stars'
import { StepTitle } from '../controls/StepTitle'

interface Props {
  subtitle: string
  people: PersonBasics[]
  /**
   * A person without an entry counts as unrated, the same as one whose entry is null: `??` turns
   * both into null for the stars, while a number goes through as it is.
   */
  ratings: Record<string, number | null>
  onRate: (userId: string, rating: number | null) => void
}

export function PeopleStep({ subtitle, people, ratings, onRate }: Props) {
  const styles = useStyles()
  return (
    <>
      <View style={styles.head}>
        <StepTitle title="Кто был рядом" />
        <Text numberOfLines={2} style={styles.subtitle}>
          {subtitle}
        </Text>
        <Text style={styles.note}>Любой шаг можно пропустить — просто нажмите «Далее».</Text>
        <Text style={styles.note}>
          Оценка попадает в профиль человека и в его репутацию. Раньше оценить можно было только организатора, и то лишь
          если он отметил, что вы пришли.
        </Text>
      </View>
      {people.length === 0 && <Text style={styles.alone}>Кроме вас никого не было.</Text>}
      {people.map(person => (
        <View key={person.id} role="group" aria-label={person.name} style={styles.card}>
          <PersonLine person={person} size={36} />
          <Stars value={ratings[person.id] ?? null} onChange={rating => onRate(person.id, rating)} />
        </View>
      ))}
    </>
  )
}

const useStyles = themedStyles(theme => ({
  head: { gap: 6 },
  subtitle: TEXT.label(theme),
  note: TEXT.hint(theme),
  alone: TEXT.paragraph(theme),
  card: { ...outlinedCard(theme), gap: 2, paddingTop: 6, paddingBottom: 14, paddingHorizontal: 14 },
}))
