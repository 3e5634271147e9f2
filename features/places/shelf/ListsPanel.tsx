/*
 * Offers the user's lists as rows and adds the place to the one pressed. A list that holds the
 * place already has a tick and cannot be pressed. Below the rows a link leads to the page of all
 * lists, worded differently when there are none.
 */
import { router } from 'expo-router'
import { View } from 'react-native'

import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'
import { addToList } from '@/lib/places/lists'
import type { PlaceMarks, PlacePoint } from '@/lib/records'
import { TextLink } from '@/ui/buttons/TextLink'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  place: PlacePoint & { placeId: string }
  /**
   * Undefined means not read yet and shows the spinner. An empty array is an answer, and leaves
   * just the link for making a list.
   */
  lists?: PlaceMarks['items']
  onDone: () => void
}

/** Puts the place into one of the user's lists. It is taken out on the list's own page. */
export function ListsPanel({ place, lists, onDone }: Props) {
  const styles = useStyles()
  const { ink, muted } = useTheme()
  // The flag covers the whole panel: while one list is being written, the rows of all the others
  // are disabled too.
  const [adding, whileAdding] = useBusy()

  // onDone waits for the service. After a failure it is skipped, so the rows remain for another
  // try.
  const put = async (listId: string) => {
    try {
      await whileAdding(() => addToList(listId, place))
      onDone()
    } catch (error) {
      notifyFailure('Не получилось', error)
    }
  }

  if (!lists) return <Spinner />
  return (
    <View style={styles.panel}>
      {lists.map(({ id, name, contains }) => (
        <Pressable
          key={id}
          label={contains ? `${name}, уже в списке` : name}
          disabled={contains || adding}
          onPress={() => put(id)}
          style={({ pressed }) => [styles.row, pressed && DIMMED]}
        >
          <Icon name={contains ? 'check' : 'plus'} size={18} color={contains ? muted : ink} />
          <Text numberOfLines={1} style={[styles.name, contains && { color: muted }]}>
            {name}
          </Text>
        </Pressable>
      ))}
      <TextLink
        underlined
        role="link"
        label={lists.length > 0 ? 'Все списки' : 'Списков пока нет — завести'}
        hitSlop={0}
        onPress={() => router.push('/lists')}
        style={styles.row}
      />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  panel: { ...outlinedCard(theme), paddingVertical: 4, paddingHorizontal: 14 },
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { ...TEXT.plain(theme), flex: 1 },
}))
