/** The user's interests with what gathers around each, and the way to add more. */
import { router } from 'expo-router'
import { useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { useLoad } from '@/lib/async/useLoad'
import { Button } from '@/ui/buttons/Button'
import { EntryRow, RowGap } from '@/ui/cards/EntryRow'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { useLayout } from '@/ui/screen/layout'
import { ListBesidePane } from '@/ui/screen/ListBesidePane'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { ListState } from '@/ui/states/ListState'
import { WhenLoaded } from '@/ui/states/WhenLoaded'

import { InterestPane } from './InterestPane'
import { AddInterest } from './interests/AddInterest'
import { listMyInterests } from './interests/api'
import { countsLine } from './interests/interestRules'
import { openInterest } from './shared/links'

export function Interests() {
  const { wide } = useLayout()
  const { user } = useAuth()
  const interests = useLoad(listMyInterests, [], { onFocus: true })
  const [adding, setAdding] = useState(false)
  const [chosen, setChosen] = useState<string>()
  // An empty list may be one that failed to load: a set built from it would delete all the others.
  const tags = interests.data?.length ? interests.data.map(({ tag }) => tag) : (user?.interestTags ?? [])

  const actions = adding ? (
    <Button variant="secondary" label="Готово" onPress={() => setAdding(false)} />
  ) : (
    <>
      <Button label="Добавить новый интерес" onPress={() => setAdding(true)} />
      <Button variant="secondary" label="Изменить интересы" onPress={() => router.push('/profile/edit')} />
    </>
  )

  return (
    <ListBesidePane hint="Выберите интерес слева" pane={chosen && <InterestPane key={chosen} tag={chosen} asPane />}>
      <Screen header={<Header title="Интересы" noBack={wide} />} footer={<BottomBar>{actions}</BottomBar>}>
        <WhenLoaded of={interests}>
          {items => (
            <ListBody
              data={items}
              keyExtractor={({ tag }) => tag}
              ItemSeparatorComponent={RowGap}
              ListHeaderComponent={adding ? <AddInterest tags={tags} onAdded={interests.reload} /> : null}
              ListEmptyComponent={
                <ListState
                  emptyTitle="Пока ни одного"
                  emptyHint="Интересы — это то, ради чего вы бы куда-то пошли. По каждому из них видно встречи, людей, места и сообщества."
                />
              }
              renderItem={({ item: { tag, counts } }) => (
                <EntryRow
                  title={tag}
                  detail={countsLine(counts)}
                  detailLines={2}
                  mark="forward"
                  selected={wide ? tag === chosen : undefined}
                  onPress={() => (wide ? setChosen(tag) : openInterest(tag))}
                />
              )}
            />
          )}
        </WhenLoaded>
      </Screen>
    </ListBesidePane>
  )
}
