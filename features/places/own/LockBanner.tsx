/*
 * Draws a fixed notice with a lock, the same wherever it is used, as it takes no props and keeps
 * no state.
 */
import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

/** Stands above what only the guests of a meeting will see. */
export function LockBanner() {
  const styles = useStyles()
  const { ink } = useTheme()
  // The words are a promise the banner can't check. It belongs only above fields that are really
  // kept to the guests, and must change if the rules of who sees them do.
  return (
    <View style={styles.banner}>
      <View style={styles.row}>
        <Icon name="lock" size={16} color={ink} />
        <Text style={styles.title}>Только для гостей встречи</Text>
      </View>
      <Text style={styles.note}>
        Это увидят приглашённые и те, кто идёт на встречу. В ленте и на карте остаётся одно название.
      </Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  banner: { gap: 4, padding: 14, borderRadius: SHAPE.radiusCard, backgroundColor: theme.panel },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: TEXT.label(theme),
  note: TEXT.hint(theme),
}))
