/** Who writes in a list beside its owner. Changes are sent at once, not with the form. */
import { View } from 'react-native'

import { PeoplePicker } from '@/features/team/PeoplePicker'
import { changeAtOnce } from '@/lib/async/changeAtOnce'
import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import { addCollaborator, listCollaborators, removeCollaborator } from '@/lib/places/lists'
import type { PersonBasics } from '@/lib/records'
import { WhenLoaded } from '@/ui/states/WhenLoaded'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

export function Collaborators({ listId }: { listId: string }) {
  const styles = useStyles()
  const collaborators = useLoad(() => listCollaborators(listId), [listId])

  // `from` is taken to be the opposite of `to`, so an invitation goes from false to true and a
  // removal from true to false. The record key joins list and person, which keeps changes to
  // different people apart.
  const change = (person: PersonBasics, writes: boolean) =>
    changeAtOnce({
      record: `collaborator:${listId}:${person.id}`,
      from: !writes,
      to: writes,
      // Sets the shown membership to `isIn` instead of toggling it, so showing the same value
      // twice does no harm and a change can be taken back by the same function.
      show: isIn =>
        collaborators.update(people => {
          if (!isIn) return people.filter(({ id }) => id !== person.id)
          // Someone already in the list leaves the array untouched. Otherwise a second invitation
          // would show the person twice.
          return people.some(({ id }) => id === person.id) ? people : [...people, person]
        }),
      // The direction is fixed by `writes` when the change is made, not read from the list as it
      // looks at sending time.
      send: () => (writes ? addCollaborator : removeCollaborator)(listId, person.id),
    })

  // Answers true at once, before the request has ended. A failure therefore can't reach the picker
  // through the result and is told in a toast.
  const invite = (person: PersonBasics) => {
    change(person, true).catch(() => notify('Не получилось пригласить', 'Проверьте связь.'))
    return true
  }
  // Unlike `invite`, this hands back the promise, which settles once the removal has succeeded or
  // its failure has been told.
  const uninvite = (person: PersonBasics) => change(person, false).catch(error => notifyFailure('Не получилось', error))

  return (
    <View style={styles.block}>
      <Text style={styles.label}>Соавторы</Text>
      <Text style={styles.note}>
        Могут добавлять и убирать места, менять заметки. Удалять список и звать других — только вы.
      </Text>
      <WhenLoaded of={collaborators} errorTitle="Не удалось загрузить соавторов">
        {people => <PeoplePicker chosen={people.map(person => ({ person }))} onAdd={invite} onRemove={uninvite} />}
      </WhenLoaded>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  block: { gap: 8 },
  label: TEXT.strong(theme),
  note: TEXT.hint(theme),
}))
