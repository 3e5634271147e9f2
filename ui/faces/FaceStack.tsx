/** A few small faces that overlap in a row. Whoever draws it adds the count of the others. */
import { View } from 'react-native'

import type { PersonBasics } from '@/lib/records'

import { SHAPE, themedStyles } from '../theme'
import { Avatar, type AvatarTone } from './Avatar'

interface Props {
  people?: PersonBasics[]
  size?: number
  /** How many are drawn. */
  most?: number
  tone?: AvatarTone
}

export function FaceStack({ people = [], size = 28, most = 5, tone }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.row}>
      {people.slice(0, most).map(({ id, name, initials, avatarUrl }, index) => (
        <View key={id} style={[styles.ring, index > 0 && styles.overlap]}>
          <Avatar name={name} initials={initials} avatarUrl={avatarUrl} size={size} tone={tone} />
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
