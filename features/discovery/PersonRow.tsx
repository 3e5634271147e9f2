import { memo, type ReactNode } from 'react'
import { View } from 'react-native'

import { circleLabel } from '@/lib/people/circle'
import { handleOf, openProfile } from '@/lib/people/person'
import type { CircleState, Person } from '@/lib/records'
import { PersonLine } from '@/ui/faces/PersonLine'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { outlinedPill, TEXT, themedStyles } from '@/ui/theme'

import { AddToCircle } from './cards/AddToCircle'

interface Props {
  person: Person
  /** The viewer's relation to the person. Without it the row only leads to the profile. */
  state?: CircleState
  onStateChange?: (personId: string, state: CircleState) => void
  /** Stands in the place of the row's own button. */
  right?: ReactNode
}

/** Somebody who was found: leads to their profile, and asks them into the circle. */
export const PersonRow = memo(function PersonRow({ person, state, onStateChange, right }: Props) {
  return (
    <PersonLine
      person={person}
      size={46}
      detail={handleOf(person)}
      onPress={() => openProfile(person.id)}
      wraps
      // Lists reuse their rows: a request under way belongs to its person alone.
      action={right ?? (state && <CircleControl key={person.id} {...{ person, state, onStateChange }} />)}
    />
  )
})

function CircleControl({
  person,
  state,
  onStateChange,
}: Pick<Props, 'person' | 'onStateChange'> & { state: CircleState }) {
  const styles = useStyles()
  return (
    <LiveRegion style={styles.control}>
      {state === 'none' || state === 'incoming' ? (
        <AddToCircle {...{ person, state, onStateChange }} />
      ) : (
        <View style={styles.state}>
          <Text style={styles.stateText}>{circleLabel(state)}</Text>
        </View>
      )}
    </LiveRegion>
  )
}

const useStyles = themedStyles(theme => ({
  control: { pointerEvents: 'box-none' },
  state: {
    ...outlinedPill(theme),
    // A press on it is a press on the row.
    pointerEvents: 'none',
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    backgroundColor: theme.surface,
  },
  stateText: { ...TEXT.label(theme), color: theme.muted },
}))
