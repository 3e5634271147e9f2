/*
 * Draws a line of text with a retry button beside it, as an alert, because it appears together
 * with its words and a polite region might stay silent.
 */
import { SecondaryAction } from '../buttons/SecondaryAction'
import { Text } from '../Text'
import { TEXT, themedStyles, WORDS_AND_BUTTON } from '../theme'
import { LiveRegion } from './LiveRegion'

export const NOT_LOADED = 'Не загрузилось'

/** Stands for a part of the page that could not be read. */
export function FailedRow({ text = NOT_LOADED, onRetry }: { text?: string; onRetry: () => unknown }) {
  const styles = useStyles()
  return (
    <LiveRegion role="alert" style={styles.row}>
      <Text style={styles.text}>{text}</Text>
      <SecondaryAction size="sm" label="Повторить" onPress={onRetry} />
    </LiveRegion>
  )
}

/**
 * Once less than 110 is left for the text, the button wraps beneath it.
 */
const useStyles = themedStyles(theme => ({
  row: { ...WORDS_AND_BUTTON, columnGap: 12, rowGap: 6 },
  text: { ...TEXT.detail(theme), flex: 1, minWidth: 110 },
}))
