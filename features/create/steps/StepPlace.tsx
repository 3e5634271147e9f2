/*
 * Chooses where the activity takes place: by typed text, a search result, a point on the map or a
 * place of the host's own. Typing patches the form through typedPlace, while the search results
 * and their progress come from the parent. The other ways open separate routes, and a place to be
 * saved is handed over through the pending picks. The field that tells newcomers how to find the
 * group is exported separately.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'

import { HOW_TO_FIND_MAX } from '@/lib/activities/limits'
import type { Place } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { metersLabel } from '@/lib/text/format'
import { usePending } from '@/shell/PendingPicks'
import { ActionRow } from '@/ui/buttons/ActionRow'
import { IconButton } from '@/ui/buttons/IconButton'
import { ActionField } from '@/ui/fields/ActionField'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { TextArea } from '@/ui/fields/TextArea'
import { Icon } from '@/ui/icons/Icon'
import { Spinner } from '@/ui/states/Spinner'
import { useTheme } from '@/ui/theme'

import { Field, Hint, OPTIONAL } from '../fields/Field'
import { ResultList } from '../fields/ResultList'
import { type Fields, typedPlace } from '../form/activityForm'
import { nearbyFor, PLACES_SHOWN } from '../lookups/usePlaceLookup'

interface Props extends Fields<'type' | 'place' | 'placeCoords' | 'userPlaceId' | 'wasTbd'> {
  showErrors: boolean
  results: Place[]
  searching: boolean
  /**
   * Shown as a hint under the input; null leaves the line out.
   */
  closedNote: string | null
}

const wordsOf = ({ name, distanceMeters, address }: Place) => ({
  title: name,
  detail: dotted(metersLabel(distanceMeters), address),
})

/** A result is picked on its own page, where the host sees what kind of place it is. */
const openPlace = ({ id, name, lat, lng }: Place) =>
  router.push({ pathname: '/poi/[placeId]', params: { placeId: id, pick: 1, name, lat, lng } })

export function StepPlace(props: Props) {
  const { type, place, placeCoords, userPlaceId, wasTbd, showErrors, results, searching, closedNote, change } = props
  const { ink } = useTheme()
  const { setPoint } = usePending()
  // Trimmed for the checks and for the saved point, while the input keeps the raw text. A place of
  // two spaces therefore still offers the clear button, but counts as missing and gives the
  // results their nearby caption.
  const name = place.trim()

  // The point is set before the push so that it is already pending when the edit route opens. The
  // row that calls this is shown only with coordinates and without a userPlaceId, so a place that
  // is already the host's own isn't offered for saving again.
  const saveAsOwn = () => {
    setPoint(placeCoords && { name, ...placeCoords })
    router.push('/my-place/edit?pick=1')
  }

  // A blank place raises the error only when `showErrors` is set and `wasTbd` is not. The clear
  // button goes through typedPlace('') just as typing does, so whatever that function resets
  // beside the text is reset in both cases. The list is cut to PLACES_SHOWN, however many results
  // arrive.
  return (
    <Field label="Место">
      <ActionField
        accessibilityLabel="Место"
        placeholder="Кафе, парк, начало маршрута…"
        returnKeyType="next"
        value={place}
        onChangeText={text => change(typedPlace(text))}
        left={<Icon name="pin" size={18} color={ink} />}
        right={
          place !== '' && (
            <IconButton size={18} icon="close" label="Очистить место" onPress={() => change(typedPlace(''))} />
          )
        }
      />
      {showErrors && !name && !wasTbd && <ErrorLine>Укажите место</ErrorLine>}
      {!!closedNote && <Hint>{closedNote}</Hint>}
      <View>
        <ActionRow icon="pin" label="Выбрать точку на карте" onPress={() => router.push('/pick-point')} />
        {placeCoords && !userPlaceId && <ActionRow icon="plus" label="Сохранить как своё место" onPress={saveAsOwn} />}
        <ActionRow icon="lock" label="Своё место" onPress={() => router.push('/my-places?pick=1')} />
      </View>
      {(searching || results.length > 0) && <View style={styles.searching}>{searching && <Spinner />}</View>}
      <ResultList
        items={results.slice(0, PLACES_SHOWN)}
        caption={name ? undefined : nearbyFor(type).label}
        icon="pin"
        wordsOf={wordsOf}
        onPick={openPlace}
      />
    </Field>
  )
}

/**
 * Needs nothing but `howToFind`, so it can be placed apart from the rest of the place step.
 */
export function HowToFindField({ howToFind, change }: Fields<'howToFind'>) {
  return (
    <Field label="Как нас узнать" note={OPTIONAL} hint="Придёт в напоминании за час — новичку так проще найти своих.">
      <TextArea
        counted
        accessibilityLabel="Как нас узнать"
        placeholder="Столик у окна, я в зелёном свитере"
        limit={HOW_TO_FIND_MAX}
        value={howToFind}
        onChange={text => change({ howToFind: text })}
      />
    </Field>
  )
}

const styles = StyleSheet.create({
  // Stays when the search is over: the places below would move from under the finger.
  searching: { height: 20, marginVertical: -6 },
})
