/** A whole-screen message in place of content that failed to load or is not available. */
import { View } from 'react-native'

import { Pressable } from '../Pressable'
import { SecondaryAction } from '../buttons/SecondaryAction'
import { Text } from '../Text'
import { DIMMED, Fonts, themedStyles, Type } from '../theme'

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
      {!!body && <Text style={styles.body}>{body}</Text>}
      {!!action && <SecondaryAction size="lg" label={action} onPress={onAction} style={styles.action} />}
      {!!secondary && (
        <Pressable
          label={secondary}
          hitSlop={10}
          onPress={onSecondary}
          style={({ pressed }) => [styles.secondary, pressed && DIMMED]}
        >
          <Text style={styles.secondaryLabel}>{secondary}</Text>
        </Pressable>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  screen: { flex: 1, justifyContent: 'center', gap: 10, paddingHorizontal: 28, paddingBottom: 80 },
  title: { fontFamily: Fonts.black, fontSize: Type.stateTitle, lineHeight: 28, letterSpacing: -0.5, color: theme.ink },
  body: { fontFamily: Fonts.semiBold, fontSize: Type.bodyStrong, lineHeight: 21, color: theme.muted },
  action: { marginTop: 8 },
  secondary: { marginTop: 10, alignSelf: 'center' },
  secondaryLabel: { fontFamily: Fonts.bold, fontSize: Type.bodyStrong, color: theme.ink },
}))
