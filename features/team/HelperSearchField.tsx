/*
 * Draws the name field and, beneath it, how the search went: the count, a retry after a failure,
 * or a hint when nobody matched. The text and the search belong to the parent, which also lists
 * the people found.
 */
import type { Search } from '@/lib/async/search'
import { TextField } from '@/ui/fields/TextField'
import { Icon } from '@/ui/icons/Icon'
import { SearchFailed } from '@/ui/states/SearchFailed'
import { FoundCount } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  placeholder: string
  value: string
  onChange: (value: string) => void
  /** What the text is looked for with. */
  search: Pick<Search<unknown>, 'found' | 'failed' | 'retry'>
}

/** Looks for somebody among all users. */
export function HelperSearchField({ placeholder, value, onChange, search }: Props) {
  const styles = useStyles()
  const { muted } = useTheme()
  // A failure goes before the empty result, so the two don't stand together. While found has no
  // value its length is undefined, not 0, so the hint waits for a list that really came back
  // empty.
  return (
    <>
      <TextField
        accessibilityLabel="Найти по имени"
        placeholder={placeholder}
        value={value}
        onChangeText={onChange}
        autoCapitalize="none"
        returnKeyType="done"
        left={<Icon name="userPlus" size={20} color={muted} />}
      />
      <FoundCount of={search.found} />
      {search.failed ? (
        <SearchFailed onRetry={search.retry} />
      ) : (
        search.found?.length === 0 && (
          <Text aria-live="polite" style={styles.nobody}>
            Никого не нашлось. Попробуйте никнейм.
          </Text>
        )
      )}
    </>
  )
}

const useStyles = themedStyles(theme => ({ nobody: TEXT.hint(theme) }))
