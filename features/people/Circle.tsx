/** The user's people: who asks to join the circle, who is in it, and who was met. Ticked ones can be gathered again. */
import { router } from 'expo-router'
import { useState } from 'react'

import { TourHint } from '@/features/onboarding/TourHint'
import { circleCount } from '@/lib/people/circle'
import { gatherPeople } from '@/lib/people/person'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { toggled } from '@/ui/choices/toggled'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { ListState } from '@/ui/states/ListState'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { type CircleRow, circleRows } from './circle/circleRules'
import { EmptyCircle } from './circle/EmptyCircle'
import { MemberRow, RequestRow } from './circle/Rows'
import { useCircle } from './circle/useCircle'

const HINT =
  'Отметьте людей — внизу появится «Собрать этих же снова». «+» вверху — найти человека или позвать по ссылке'

/**
 * The rows, the count and the footer are all derived from `lists` on each render. Only the ticks
 * and the open sheet are kept as state here.
 */
export function Circle() {
  const styles = useStyles()
  const { circle, lists, answer, ask } = useCircle()
  // Holds ids, not people, and isn't cleaned up when the lists change. Whatever acts on the
  // selection has to use `chosen`, which drops ids without a row.
  const [ticked, setTicked] = useState<string[]>([])
  const [isAdding, setAdding] = useState(false)
  // Until there are lists, the screen has no rows and a count of 0, which also keeps the number
  // out of the title.
  const rows = lists ? circleRows(lists) : []
  const count = lists ? circleCount(lists) : 0
  // Asks for `ready` on purpose: after a failed load there are no rows either, but then the list
  // has to be rendered, because its empty state carries the retry button.
  const isEmpty = circle.state === 'ready' && rows.length === 0
  // A ticked person may have been blocked since.
  const chosen = ticked.filter(id => rows.some(row => row.kind === 'person' && row.person.id === id))

  // `kind` selects the row and narrows its type, so each branch can read only the fields which
  // that kind has. The list also gets `kind` as the item type, so it reuses a row's view only for
  // a row of the same kind.
  const renderRow = ({ item: row }: { item: CircleRow }) => {
    switch (row.kind) {
      case 'heading':
        return (
          <Text role="heading" level={2} style={styles.heading}>
            {row.title}
          </Text>
        )
      case 'request':
        return (
          <RequestRow person={row.request.user} onAnswer={accepts => void answer({ request: row.request, accepts })} />
        )
      // Ticks go by the person's id, not by the row's key. Somebody listed twice, as in the circle
      // and among those met, is therefore ticked in both rows and counted once.
      case 'person':
        return (
          <MemberRow
            person={row.person}
            standing={row.standing}
            isTicked={ticked.includes(row.person.id)}
            onTick={() => setTicked(ids => toggled(ids, row.person.id))}
            onAsk={() => ask(row.person)}
          />
        )
    }
  }

  const header = (
    <Header
      title={count > 0 ? `Круг · ${count}` : 'Круг'}
      right={[{ icon: 'plus', label: 'Добавить в круг', onPress: () => setAdding(true) }]}
    />
  )
  // With three ids ticked, one of whom no longer has a row, the label says 2 and `gatherPeople`
  // gets the same two ids. With nobody left the footer is false, and no bar is shown.
  const footer = chosen.length > 0 && (
    <BottomBar>
      <PrimaryAction
        size="lg"
        label={`Собрать этих же снова · ${chosen.length}`}
        onPress={() => gatherPeople(chosen)}
      />
    </BottomBar>
  )

  // Exactly one of the three bodies is shown: the spinner while loading, the invitation for a
  // circle that is really empty, and the list for everything else, a failed load included. The
  // sheet and the tour hint stand beside them in every state.
  return (
    <Screen header={header} footer={footer}>
      {circle.state === 'loading' && <Spinner fill />}
      {isEmpty && <EmptyCircle />}
      {circle.state !== 'loading' && !isEmpty && (
        <ListBody
          data={rows}
          keyExtractor={({ key }) => key}
          getItemType={({ kind }) => kind}
          renderItem={renderRow}
          // Also once somebody is ticked: the rows would move from under the finger.
          ListHeaderComponent={<Text style={styles.hint}>{HINT}</Text>}
          ListEmptyComponent={<ListState failed errorTitle="Не удалось загрузить круг" onRetry={circle.retry} />}
        />
      )}
      <ActionSheet
        visible={isAdding}
        onClose={() => setAdding(false)}
        title="Добавить в круг"
        options={[
          { icon: 'search', label: 'Найти по имени, нику или почте', onPress: () => router.push('/people-search') },
          { icon: 'share', label: 'Позвать по ссылке', onPress: () => router.push('/invite') },
        ]}
      />
      <TourHint spot="circle" />
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  hint: TEXT.hint(theme),
  heading: { ...TEXT.cardTitle(theme), paddingTop: 16, paddingBottom: 4 },
}))
