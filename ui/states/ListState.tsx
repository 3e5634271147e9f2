import { View } from 'react-native'

import { Button } from '../buttons/Button'
import { Text } from '../Text'
import { Fonts, TEXT, themedStyles, Type } from '../theme'
import { LiveRegion } from './LiveRegion'

interface Props {
  /** Show the failure instead of the empty message. */
  failed?: boolean
  onRetry?: () => unknown
  emptyTitle?: string
  emptyHint?: string
  errorTitle?: string
}

/** Stands in a list in place of its rows: it is empty, or it failed to load. */
export function ListState({
  failed = false,
  onRetry,
  emptyTitle,
  emptyHint,
  errorTitle = 'Не удалось загрузить',
}: Props) {
  const styles = useStyles()
  if (failed) {
    return (
      <LiveRegion style={styles.block}>
        <Text style={styles.title}>{errorTitle}</Text>
        <Text style={styles.hint}>Проверьте соединение и попробуйте ещё раз.</Text>
        <Button variant="secondary" label="Повторить" onPress={onRetry} style={styles.retry} />
      </LiveRegion>
    )
  }
  return (
    <View style={styles.block}>
      <Text style={styles.title}>{emptyTitle}</Text>
      {!!emptyHint && <Text style={styles.hint}>{emptyHint}</Text>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  // Where it stands for a whole body, the footer stays at the bottom.
  block: { flexGrow: 1, gap: 6, paddingTop: 60, paddingHorizontal: 30 },
  title: { ...TEXT.strong(theme), textAlign: 'center' },
  hint: { textAlign: 'center', fontFamily: Fonts.regular, fontSize: Type.body, color: theme.muted },
  retry: { marginTop: 14 },
}))
