/*
 * Lists a tour card's points, each with a check mark beside it.
 */
import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

/** The short points of a tour card. */
export function CardBullets({ bullets }: { bullets: readonly string[] }) {
  const styles = useStyles()
  const theme = useTheme()
  return (
    <View style={styles.bullets}>
      {bullets.map(bullet => (
        <View key={bullet} style={styles.row}>
          <Icon name="check" size={18} color={theme.successDot} />
          <Text style={styles.text}>{bullet}</Text>
        </View>
      ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  bullets: { gap: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  text: { ...TEXT.paragraph(theme), flex: 1 },
}))
