/** The user's interests with what gathers around each, and the way to add more. */
import { router } from 'expo-router'
import { useState } from 'react'

import { Button } from '@/ui/buttons/Button'
import { EntryRow, RowGap } from '@/ui/cards/EntryRow'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { useLayout } from '@/ui/screen/layout'
import { ListBesidePane } from '@/ui/screen/ListBesidePane'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { ListState } from '@/ui/states/ListState'
import { Spinner } from '@/ui/states/Spinner'

import { InterestPane } from './InterestPane'
import { AddInterest } from './interests/AddInterest'
import { countsLine } from './interests/interestRules'
import { useMyInterests } from './interests/useMyInterests'
import { openInterest } from './shared/links'

/**
 * On a wide layout a press on a row sets `chosen` and fills the pane beside the list; on a narrow
 * one it opens the interest as a screen of its own and leaves `chosen` alone.
 */
export function Interests() {
  const { wide } = useLayout()
  const interests = useMyInterests()
  // When a load fails without data, the default empty list brings up the list's empty component,
  // and `error` turns that from «Пока ни одного» into the failed state with its retry.
  const { state, data = [], error, retry } = interests.loaded
  // While this is on, the field for a new interest sits at the head of the list and the footer
  // offers only «Готово».
  const [adding, setAdding] = useState(false)
  // The tag serves as the identity of an interest: it is the row's key, what the selected row is
  // matched by, and the key of the pane.
  const [chosen, setChosen] = useState<string>()

  // The typed text lives in useMyInterests and not in the field, so closing the field alone would
  // leave it there for the next time.
  const stopAdding = () => {
    setAdding(false)
    interests.setText('')
  }

  const actions = adding ? (
    <Button variant="secondary" label="Готово" onPress={stopAdding} />
  ) : (
    <>
      <Button label="Добавить новый интерес" onPress={() => setAdding(true)} />
      <Button variant="secondary" label="Изменить интересы" onPress={() => router.push('/profile/edit')} />
    </>
  )

  // The pane is keyed by the tag, so choosing another interest mounts it anew and state held
  // inside it, such as the list's scroll, doesn't carry over. With nothing chosen the hint is
  // there to fill the space.
  return (
    <ListBesidePane hint="Выберите интерес слева" pane={chosen && <InterestPane key={chosen} tag={chosen} asPane />}>
      <Screen header={<Header title="Интересы" noBack={wide} />} footer={<BottomBar>{actions}</BottomBar>}>
        {state === 'loading' ? (
          <Spinner fill />
        ) : (
          <ListBody
            data={data}
            keyExtractor={({ tag }) => tag}
            ItemSeparatorComponent={RowGap}
            ListHeaderComponent={adding ? <AddInterest interests={interests} /> : null}
            ListEmptyComponent={
              <ListState
                failed={!!error}
                onRetry={retry}
                emptyTitle="Пока ни одного"
                emptyHint="Интересы — это то, ради чего вы бы куда-то пошли. По каждому из них видно встречи, людей, места и сообщества."
              />
            }
            renderItem={({ item: { tag, counts } }) => (
              <EntryRow
                title={tag}
                spoken={tag}
                detail={countsLine(counts)}
                detailLines={2}
                mark="forward"
                selected={wide ? tag === chosen : undefined}
                onPress={() => (wide ? setChosen(tag) : openInterest(tag))}
              />
            )}
          />
        )}
      </Screen>
    </ListBesidePane>
  )
}
