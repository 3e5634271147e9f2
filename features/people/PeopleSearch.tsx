/** Finds somebody to ask into the circle. */
import { useState } from 'react'

import { PersonRow } from '@/features/discovery/PersonRow'
import { usePeopleSearch } from '@/features/discovery/usePeopleSearch'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextField } from '@/ui/fields/TextField'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Spinner } from '@/ui/states/Spinner'
import { FoundCount } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

/**
 * Explains an empty result. `idle` is asked first, so a search that hasn't begun is never
 * described as failed or as having found nobody; only then does a failure go before "nobody
 * found".
 */
function whyNobody({ idle, failed }: { idle: boolean; failed: boolean }): string {
  if (idle) return 'Введите имя, ник или почту — и позовите человека в свой круг.'
  return failed
    ? 'Не удалось выполнить поиск. Проверьте соединение и попробуйте ещё раз.'
    : 'Никого не нашлось. Проверьте написание или спросите у человека его ник.'
}

/**
 * The typed text is the only state kept here. `usePeopleSearch` turns it into people and flags,
 * and `onStateChange` from the same hook lets a row report a change in how its person stands to
 * the circle.
 */
export function PeopleSearch() {
  const styles = useStyles()
  const [text, setText] = useState('')
  // What remains in `search` includes `idle`, `failed` and `retry`: the first two choose the
  // message, and the last serves the retry button.
  const { people, loading, onStateChange, ...search } = usePeopleSearch(text)
  // The field and the count stay mounted while the spinner replaces the results, so typing goes on
  // undisturbed during a search. The message gets the `alert` role only once there has been a
  // search; the opening hint is no alert. A person without a `circle` value is passed on as
  // `none`. The retry button depends on `failed` alone, not on the list being empty.
  return (
    <Screen header={<Header title="Найти человека" />}>
      <TextField
        accessibilityLabel="Имя, ник или почта"
        placeholder="Имя, ник или почта"
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus
        value={text}
        onChangeText={setText}
        containerStyle={styles.field}
      />
      <FoundCount of={people} />
      {loading ? (
        <Spinner fill />
      ) : (
        <ScrollBody>
          {people.map(person => (
            <PersonRow key={person.id} person={person} state={person.circle ?? 'none'} onStateChange={onStateChange} />
          ))}
          {people.length === 0 && (
            <Text role={search.idle ? undefined : 'alert'} style={styles.nobody}>
              {whyNobody(search)}
            </Text>
          )}
          {search.failed && <SecondaryAction label="Повторить" onPress={search.retry} style={styles.retry} />}
        </ScrollBody>
      )}
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  field: { marginTop: 8, marginBottom: 12, marginHorizontal: 20 },
  retry: { alignSelf: 'center', marginTop: 16 },
  nobody: { ...TEXT.note(theme), paddingTop: 40, paddingHorizontal: 20, textAlign: 'center' },
}))
