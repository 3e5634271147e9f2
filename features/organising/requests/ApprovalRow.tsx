import { View } from 'react-native'

import { Toggle } from '@/ui/fields/Toggle'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

interface Props {
  title: string
  hint: string
  value: boolean
  disabled?: boolean
  onChange: (value: boolean) => void
}

/** The switch that decides whether people have to ask, between two rules. */
export function ApprovalRow({ title, hint, value, disabled, onChange }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.row}>
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.hint}>{hint}</Text>
      </View>
      <Toggle accessibilityLabel={title} value={value} disabled={disabled} onValueChange={onChange} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: theme.line,
  },
  words: { flex: 1 },
  title: TEXT.strong(theme),
  hint: TEXT.hint(theme),
}))
