/** The four steps of an own place's editor. */
import { router } from 'expo-router'
import { View } from 'react-native'

import { HelpersField } from '@/features/team/HelpersField'
import { coordinatesText } from '@/lib/geo/geometry'
import { EntryRow } from '@/ui/cards/EntryRow'
import { Editable } from '@/ui/fields/Editable'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { TextArea } from '@/ui/fields/TextArea'
import { TextField } from '@/ui/fields/TextField'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { LockBanner } from './LockBanner'
import { PhotoTiles } from './PhotoTiles'
import { ENTRY_DETAILS, OWN_PLACE_TEXT_MAX } from './placeForm'
import type { PlaceForm } from './usePlaceForm'

/**
 * The form counts its steps from 0 and goes back to 0 when the name or the point is missing, so
 * the step that shows those two errors has to stay first. The components are function declarations
 * further down, which are hoisted and can be named here already.
 */
export const STEPS = [
  { title: 'Основное', Fields: Basics },
  { title: 'Как войти', Fields: Entry },
  { title: 'Приметы', Fields: Landmarks },
  { title: 'Доверие', Fields: Trust },
]

/**
 * The one step with required fields. Both errors are worked out by the form and stay undefined
 * until somebody tries to go on or to save without a name or a point.
 */
function Basics({ texts, change, point, pointName, nameError, pointError, saving }: PlaceForm) {
  const styles = useStyles()
  // Without a point the spread adds nothing, and the map gets no coordinates to start from. The
  // form does not wait for a result of this route: it reads the new point from the pending picks.
  const pickPoint = () =>
    router.push({
      pathname: '/pick-point',
      params: { next: 'my-place', ...(point && { lat: point.lat, lng: point.lng }) },
    })
  // `||` matters in the row's title, because `pointName` is an empty string when the pick has no
  // name and no address is known; the coordinates stand in then.
  return (
    <>
      <TextField
        label="Название"
        hint="Видно всем"
        placeholder="Например, «Квартира 427»"
        dictatePrompt="Как называется место"
        value={texts.name}
        onChangeText={name => change({ name })}
        error={nameError}
      />
      {/* The form may have gone, without the new point, by the time somebody is back from the map. */}
      <Editable busy={saving} style={styles.field}>
        <EntryRow
          icon="pin"
          title={point ? pointName || coordinatesText(point) : 'Указать точку на карте'}
          mark="edit"
          onPress={pickPoint}
        />
        {!!pointError && <ErrorLine>{pointError}</ErrorLine>}
      </Editable>
      <Text style={styles.note}>
        Название и точка нужны, чтобы встречу можно было найти. Всё остальное — на следующих шагах, и это увидят только
        гости.
      </Text>
    </>
  )
}

/**
 * The address field shows the form's `address`, not `texts.address`, which is null as long as the
 * picked point's name serves. Typing stores a string, and so does clearing: '' is not null, so the
 * point's name does not come back, and `placeBody` saves null.
 */
function Entry({ texts, change, address }: PlaceForm) {
  const styles = useStyles()
  // The keys of `ENTRY_DETAILS` are keys of the form's texts as well, so one loop serves them all.
  // A new detail needs its line in `textsOf` and in `placeBody` too.
  return (
    <>
      <LockBanner />
      <TextField
        label="Адрес"
        placeholder="Улица и дом"
        dictatePrompt="Адрес места"
        value={address}
        onChangeText={text => change({ address: text })}
      />
      <View style={styles.pairs}>
        {ENTRY_DETAILS.map(({ key, label }) => (
          <TextField
            key={key}
            label={label}
            value={texts[key]}
            onChangeText={text => change({ [key]: text })}
            containerStyle={styles.half}
          />
        ))}
      </View>
    </>
  )
}

/**
 * `placeBody` only trims the description, so the limit reaches the text through this field alone.
 */
function Landmarks({ texts, change, photos, addPhoto }: PlaceForm) {
  const styles = useStyles()
  return (
    <>
      <LockBanner />
      <TextArea
        counted
        label="Как найти"
        placeholder="Синяя дверь во дворе, код от калитки 1234"
        dictatePrompt="Как найти это место"
        limit={OWN_PLACE_TEXT_MAX}
        value={texts.description}
        onChange={description => change({ description })}
      />
      <View style={styles.field}>
        <Text style={styles.label}>Фотографии</Text>
        <Text style={styles.note}>
          Подъезд, дверь, вид со двора — то, что не объяснить словами. Их тоже увидят только гости.
        </Text>
        <PhotoTiles photos={photos} addPhoto={addPhoto} />
      </View>
    </>
  )
}

/**
 * The draft lives in the form, so it outlasts this step. It is written after the place itself, as
 * part of the form's save.
 */
function Trust({ helpers }: PlaceForm) {
  return <HelpersField draft={helpers} what="место" />
}

/**
 * Two halves take 80% of the row, and growing shares out what the gap leaves; a third would not
 * fit, so the four details stand in two rows.
 */
const useStyles = themedStyles(theme => ({
  field: { gap: 8 },
  label: TEXT.strong(theme),
  note: TEXT.hint(theme),
  pairs: { flexDirection: 'row', flexWrap: 'wrap', gap: 16 },
  half: { flexGrow: 1, width: '40%' },
}))
