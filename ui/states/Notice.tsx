import { View } from 'react-native'

import { SecondaryAction } from '../buttons/SecondaryAction'
import { Text } from '../Text'
import { TEXT, themedStyles } from '../theme'

interface Props {
  text: string
  /** Takes the free height and stands in its middle. */
  fill?: boolean
  onRefresh?: () => unknown
}

/** A quiet sentence in place of what is empty, gone or out of reach. */
export function Notice({ text, fill = false, onRefresh }: Props) {
  const styles = useStyles()
  return (
    <View style={[styles.notice, fill && styles.fill]}>
      <Text balanced style={styles.text}>
        {text}
      </Text>
      {onRefresh && <SecondaryAction label="Обновить" onPress={onRefresh} />}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  notice: { alignItems: 'center', justifyContent: 'center', gap: 16, padding: 28 },
  fill: { flex: 1 },
  text: { ...TEXT.lead(theme), textAlign: 'center' },
}))
