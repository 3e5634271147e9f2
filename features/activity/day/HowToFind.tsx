import { View } from 'react-native'

import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

/** How to tell the group from everybody else on the spot. */
export function HowToFind({ text }: { text: string }) {
  const styles = useStyles()
  return (
    <View style={styles.card}>
      <Text style={styles.kicker}>Как нас узнать</Text>
      <Text style={styles.text}>{text}</Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: { ...outlinedCard(theme), gap: 4, padding: 16 },
  kicker: TEXT.hint(theme),
  text: TEXT.paragraph(theme),
}))
