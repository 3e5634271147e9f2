/** One list of places, with what the viewer's role in it allows. */
import { router } from 'expo-router'
import { useState } from 'react'
import { View } from 'react-native'

import { isNotFound } from '@/lib/client/api'
import { canEditList } from '@/lib/places/lists'
import type { PlaceList } from '@/lib/records'
import { RowGap } from '@/ui/cards/EntryRow'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header, type HeaderAction } from '@/ui/screen/Header'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { ListState } from '@/ui/states/ListState'
import { Unloaded } from '@/ui/states/Unloaded'
import { Text } from '@/ui/Text'
import { coverFrame, TEXT, themedStyles } from '@/ui/theme'

import { MapButton, SaveButton, shareList } from './lists/listActions'
import { ListItemCard } from './lists/ListItemCard'
import { LIST_GONE, listPageLine } from './lists/listTexts'
import { usePlaceList } from './lists/usePlaceList'

/**
 * The role decides the actions. The owner finds sharing and editing in the header, everybody else
 * only sharing. In the footer those who can edit get the map button, and the rest get the button
 * that saves the list, which reloads the page's data after a change.
 */
export function ListPane({ id, asPane = false }: { id: string; asPane?: boolean }) {
  // The rows are drawn from `items` and not from loaded.data, and saveNote and remove come from
  // the same hook. For an empty list items[0] is undefined, and the map button is given just that.
  const { loaded, items, saveNote, remove } = usePlaceList(id)
  // The id of the one item whose note is being written. It is kept here and not in the cards, so
  // opening one note closes the other. A card that stops writing clears the id only if it is still
  // its own: when B opens before A reports that it closed, B stays open.
  const [writingId, setWritingId] = useState<string>()

  const isGone = isNotFound(loaded.error)
  // `isGone` is tested besides missing data because an error can stand next to data from an
  // earlier load, and a list that no longer exists must not stay on the screen. Other errors leave
  // a list that has already loaded in place.
  if (!loaded.data || isGone) return <Unloaded title="Список" of={loaded} gone={isGone && LIST_GONE} noBack={asPane} />

  const { list } = loaded.data
  // This check governs the notes, the removal of items, the hint for an empty list and the footer.
  // The link to the list's own settings asks for the role 'owner' by name instead.
  const canEdit = canEditList(list.myRole)
  const share: HeaderAction = { icon: 'share', label: 'Поделиться списком', onPress: () => shareList(list) }
  const edit: HeaderAction = {
    icon: 'edit',
    label: 'Правка списка',
    onPress: () => router.push({ pathname: '/list/edit', params: { id } }),
  }

  return (
    <Screen
      header={<Header title={list.name} noBack={asPane} right={list.myRole === 'owner' ? [share, edit] : [share]} />}
      footer={
        <BottomBar>
          {canEdit ? <MapButton first={items[0]} /> : <SaveButton list={list} onChanged={loaded.reload} />}
        </BottomBar>
      }
    >
      <ListBody
        data={items}
        keyExtractor={item => item.id}
        ItemSeparatorComponent={RowGap}
        ListHeaderComponent={<ListHead list={list} />}
        ListEmptyComponent={
          <ListState
            emptyTitle="Пока пусто"
            emptyHint={
              canEdit ? 'Места кладутся сюда из карточки места — кнопкой «В список».' : 'Автор пока ничего не добавил.'
            }
          />
        }
        renderItem={({ item }) => (
          <ListItemCard
            item={item}
            canEdit={canEdit}
            writing={item.id === writingId}
            onWriting={writing => setWritingId(now => (writing ? item.id : now === item.id ? undefined : now))}
            onNote={text => saveNote(item.id, text)}
            onRemove={() => remove(item)}
          />
        )}
      />
    </Screen>
  )
}

function ListHead({ list }: { list: PlaceList }) {
  const styles = useStyles()
  // The double negation turns an empty cover address or description into false, which React draws
  // as nothing; a bare string directly inside a View is an error in React Native.
  return (
    <View style={styles.head}>
      {!!list.coverUrl && <RemoteImage publicUrl={list.coverUrl} style={styles.cover} />}
      <Text numberOfLines={2} style={styles.meta}>
        {listPageLine(list)}
      </Text>
      {!!list.description && <Text style={styles.description}>{list.description}</Text>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  head: { gap: 8, paddingBottom: 16 },
  cover: { ...coverFrame(theme), marginBottom: 4 },
  meta: TEXT.meta(theme),
  description: TEXT.paragraph(theme),
}))
