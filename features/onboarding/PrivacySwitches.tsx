import { View } from 'react-native'

import type { Privacy } from '@/lib/records'
import { Toggle } from '@/ui/fields/Toggle'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import { PRIVACY_ROWS } from './privacy'

interface Props {
  privacy: Privacy
  disabled?: boolean
  onChange: (change: Partial<Privacy>) => void
}

export function PrivacySwitches({ privacy, disabled, onChange }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.rows}>
      {PRIVACY_ROWS.map(({ key, title, hint }) => (
        <View key={key} style={styles.card}>
          <View style={styles.words}>
            <Text style={styles.title}>{title}</Text>
            <Text style={styles.hint}>{hint}</Text>
          </View>
          <Toggle
            accessibilityLabel={title}
            value={privacy[key]}
            disabled={disabled}
            onValueChange={value => onChange({ [key]: value })}
          />
        </View>
      ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  rows: { gap: 12 },
  card: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    padding: 16,
    backgroundColor: theme.surface,
  },
  words: { flex: 1, gap: 4 },
  title: { ...TEXT.strong(theme), lineHeight: 20 },
  hint: TEXT.hint(theme),
}))
