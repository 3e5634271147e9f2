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
  const hint = failed ? 'Проверьте соединение и попробуйте ещё раз.' : emptyHint
  return (
    <LiveRegion role={failed ? 'alert' : undefined} style={styles.block}>
      <Text style={styles.title}>{failed ? errorTitle : emptyTitle}</Text>
      {!!hint && (
        <Text balanced style={styles.hint}>
          {hint}
        </Text>
      )}
      {failed && <Button variant="secondary" label="Повторить" onPress={onRetry} style={styles.retry} />}
    </LiveRegion>
  )
}

const useStyles = themedStyles(theme => ({
  // Where it stands for a whole body, the footer stays at the bottom.
  block: { flexGrow: 1, gap: 6, paddingTop: 60, paddingHorizontal: 30 },
  title: { ...TEXT.strong(theme), textAlign: 'center' },
  hint: { textAlign: 'center', fontFamily: Fonts.regular, fontSize: Type.body, color: theme.muted },
  retry: { marginTop: 14 },
}))
