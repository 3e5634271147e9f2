/** A whole-screen message in place of content that failed to load or is not available. */
import { View } from 'react-native'

import { SecondaryAction } from '../buttons/SecondaryAction'
import { TextLink } from '../buttons/TextLink'
import { Text } from '../Text'
import { TEXT, themedStyles } from '../theme'

interface BigStateProps {
  title: string
  body?: string
  /** Label of the button. */
  action?: string
  onAction?: () => void
  /** Label of the link under the button. */
  secondary?: string
  onSecondary?: () => void
}

export function BigState({ title, body, action, onAction, secondary, onSecondary }: BigStateProps) {
  const styles = useStyles()
  return (
    <View style={styles.screen}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {!!body && (
        <Text balanced style={styles.body}>
          {body}
        </Text>
      )}
      {!!action && <SecondaryAction size="lg" label={action} onPress={onAction} style={styles.action} />}
      {!!secondary && <TextLink label={secondary} onPress={onSecondary} style={styles.secondary} />}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  screen: { flex: 1, justifyContent: 'center', gap: 10, paddingHorizontal: 28, paddingBottom: 80 },
  title: TEXT.stateTitle(theme),
  body: TEXT.lead(theme),
  action: { marginTop: 8 },
  secondary: { marginTop: 10, alignSelf: 'center' },
}))
