/** The people whom the user has shut out, and the way to let each back in. */
import { View } from 'react-native'

import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import { listBlocked, unblockPerson } from '@/lib/people/api'
import { notifyUnblocked, openProfile } from '@/lib/people/person'
import type { PersonBasics } from '@/lib/records'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { ListState } from '@/ui/states/ListState'
import { Spinner } from '@/ui/states/Spinner'
import { outlinedCard, themedStyles } from '@/ui/theme'

/**
 * Loads the list and then keeps it up to date by itself: a card that was unblocked is taken out of
 * the loaded data, without asking the service for the list again.
 */
export function BlockedList() {
  const styles = useStyles()
  // `people` falls back to an empty array while there is no data, so the code below can map it and
  // read its length in every state.
  const { state, data: people = [], error, reload, update } = useLoad(listBlocked, [])
  // Filters the list that `update` hands over, not the `people` of this render. Two cards
  // finishing close together therefore don't bring each other back.
  const remove = (personId: string) => update(listed => listed.filter(({ id }) => id !== personId))

  // Stands in for the cards when there are none. An empty array alone doesn't say why, so the
  // error decides: a failed load offers another try, and only a load without an error may claim
  // that nobody is blocked.
  const nobody = error ? (
    <View style={styles.failure}>
      <ListState emptyTitle="Не удалось загрузить список." />
      <SecondaryAction label="Обновить" onPress={reload} />
    </View>
  ) : (
    <ListState emptyTitle="Вы никого не блокировали." emptyHint="Заблокировать можно из профиля человека." />
  )

  return (
    <Screen header={<Header title="Заблокированные" />}>
      {state === 'loading' ? (
        <Spinner fill />
      ) : (
        <ScrollBody style={styles.list}>
          {people.map(person => (
            <BlockedCard key={person.id} person={person} onUnblocked={() => remove(person.id)} />
          ))}
          {people.length === 0 && nobody}
        </ScrollBody>
      )}
    </Screen>
  )
}

/**
 * Each card has its own busy state, so waiting for one person leaves the buttons of the others
 * usable.
 */
function BlockedCard({ person, onUnblocked }: { person: PersonBasics; onUnblocked: () => void }) {
  const styles = useStyles()
  const [busy, whileBusy] = useBusy()

  const unblock = () =>
    whileBusy(async () => {
      // The card goes only after the service has agreed. If the call fails, `onUnblocked` is never
      // reached: the person stays listed, and the button can be pressed again once the work has
      // ended.
      try {
        await unblockPerson(person.id)
        onUnblocked()
        notifyUnblocked(person.name)
      } catch {
        notifyFailure('Не удалось разблокировать')
      }
    })

  return (
    <View style={styles.card}>
      <PersonLine person={person} onPress={() => openProfile(person.id)} />
      <SecondaryAction
        size="sm"
        label="Разблокировать"
        accessibilityLabel={`Разблокировать: ${person.name}`}
        disabled={busy}
        onPress={unblock}
        style={styles.unblock}
      />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  list: { gap: 12 },
  failure: { alignItems: 'center', gap: 20 },
  card: { ...outlinedCard(theme), gap: 4, paddingTop: 6, paddingBottom: 16, paddingHorizontal: 14 },
  // The largest type needs the width on a narrow phone.
  unblock: { paddingHorizontal: 6 },
}))
