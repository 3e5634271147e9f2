/** Up to five small faces that overlap in a row. Whoever draws it adds the count of the others. */
import { View } from 'react-native'

import type { PersonBasics } from '@/lib/records'

import { Avatar } from './Avatar'
import { SHAPE, themedStyles } from '../theme'

const MOST_SHOWN = 5

export function FaceStack({ people = [], size = 28 }: { people?: PersonBasics[]; size?: number }) {
  const styles = useStyles()
  return (
    <View style={styles.row}>
      {people.slice(0, MOST_SHOWN).map(({ id, name, initials, avatarUrl }, index) => (
        <View key={id} style={[styles.ring, index > 0 && styles.overlap]}>
          <Avatar name={name} initials={initials} avatarUrl={avatarUrl} size={size} />
        </View>
      ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row' },
  // Cuts the outline of a face out of the one before it.
  ring: { borderRadius: SHAPE.radiusPill, borderWidth: 2, borderColor: theme.bg },
  overlap: { marginLeft: -6 },
}))
