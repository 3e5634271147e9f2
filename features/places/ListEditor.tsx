/** Makes a list of places, or with an `id` edits one. */
import { View } from 'react-native'

import { useLoad } from '@/lib/async/useLoad'
import { isNotFound } from '@/lib/client/api'
import { getPlaceList } from '@/lib/places/lists'
import type { PlaceList } from '@/lib/records'
import { Button } from '@/ui/buttons/Button'
import { TextLink } from '@/ui/buttons/TextLink'
import { RadioRows } from '@/ui/choices/RadioRows'
import { TextArea } from '@/ui/fields/TextArea'
import { TextField } from '@/ui/fields/TextField'
import { CoverField } from '@/ui/photos/picking/CoverField'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Unloaded } from '@/ui/states/Unloaded'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { Collaborators } from './lists/Collaborators'
import { LIST_GONE, VISIBILITY_OPTIONS } from './lists/listTexts'
import { useListForm } from './lists/useListForm'

const DESCRIPTION_MAX = 2000

/**
 * Without an id the form opens at once, as there is nothing to load. With one, Editing fetches the
 * list first.
 */
export const ListEditor = ({ id }: { id?: string }) => (id ? <Editing id={id} /> : <Form title="Новый список" />)

function Editing({ id }: { id: string }) {
  const title = 'Правка списка'
  const loaded = useLoad(() => getPlaceList(id), [id], { once: true })
  // Covers both waiting and failing. The form must not be mounted before the list is here, because
  // useListForm is given the list to edit from its first call. Only a not-found error passes the
  // LIST_GONE text; for any other error `gone` is false.
  if (!loaded.data) return <Unloaded title={title} of={loaded} gone={isNotFound(loaded.error) && LIST_GONE} />
  return <Form title={title} edited={loaded.data.list} />
}

/**
 * One form for both modes, told apart by `edited`. An existing list also gets its collaborators
 * and the link that deletes it. Both need the list's id, which a new list doesn't have yet, so
 * there a note says that co-authors can be invited later.
 */
function Form({ title, edited }: { title: string; edited?: PlaceList }) {
  const styles = useStyles()
  // The values, the check of the name, the cover and the saving live in useListForm; the fields
  // below only show them. Each field sends its own key alone, as in change({ name }), so `change`
  // has to merge into the form and not replace it. `saving` and `isSent` do different jobs: the
  // first disables the button and changes its words, the second marks the body as busy.
  const { form, change, nameError, cover, saving, isSent, save, remove } = useListForm(edited)
  return (
    <Screen
      header={<Header title={title} />}
      footer={
        <BottomBar>
          <Button label={saving ? 'Сохраняем…' : 'Сохранить'} disabled={saving} onPress={save} />
        </BottomBar>
      }
    >
      <ScrollBody busy={isSent} style={styles.form}>
        <TextField
          label="Название"
          placeholder="Например, «Вкусный Петербург»"
          dictatePrompt="Название списка мест"
          value={form.name}
          onChangeText={name => change({ name })}
          error={nameError}
        />
        <TextArea
          label="О чём он"
          placeholder="Гастрономическая карта города"
          dictatePrompt="О чём этот список мест"
          limit={DESCRIPTION_MAX}
          value={form.description}
          onChange={description => change({ description })}
        />
        <CoverField cover={cover} />
        <View style={styles.field}>
          <Text style={styles.label}>Тип списка</Text>
          <RadioRows
            label="Тип списка"
            options={VISIBILITY_OPTIONS}
            chosen={form.visibility}
            onChoose={visibility => change({ visibility })}
          />
        </View>
        {edited ? (
          <>
            <Collaborators listId={edited.id} />
            <TextLink danger label="Удалить список" onPress={() => remove(edited.id)} style={styles.remove} />
          </>
        ) : (
          <Text style={styles.note}>Соавторов можно позвать после того, как список появится.</Text>
        )}
      </ScrollBody>
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  form: { gap: 20 },
  field: { gap: 8 },
  label: TEXT.strong(theme),
  note: TEXT.hint(theme),
  remove: { alignSelf: 'center' },
}))
