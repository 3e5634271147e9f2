/*
 * Shows the sheet that sets the meeting's place in one of four ways: typed text, a search result,
 * one of the user's own places, or a point on the map. Typing writes to the form at once, and the
 * results for that text come back in through props, as the search runs outside. The user's own
 * places are loaded here and ranked here against the same text. Picking a place closes the sheet,
 * while text that was merely typed is confirmed with the button in the footer.
 */
import { View } from 'react-native'

import { useLoad } from '@/lib/async/useLoad'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import { listMyPlaces } from '@/lib/places/mine'
import type { MyPlace, Place } from '@/lib/records'
import { folded } from '@/lib/text/folded'
import { ActionField } from '@/ui/fields/ActionField'
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Pressable } from '@/ui/Pressable'
import { SheetFrame } from '@/ui/sheets/SheetFrame'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { Hint } from '../fields/Field'
import { ResultList } from '../fields/ResultList'
import { type Fields, pickedPlace, typedPlace } from '../form/activityForm'
import { PLACE_QUERY_MIN } from '../lookups/usePlaceLookup'
import { Done, type SheetProps } from './sheetParts'

/**
 * Fewer than the lookup may return, which leaves room for the own places and the map below.
 */
const RESULTS_SHOWN = 4
const OWN_SHOWN = 2

interface Props extends SheetProps, Fields<'place'> {
  results: Place[]
  searching: boolean
  onPickPlace: (place: Place) => void
  onMap: () => void
}

/**
 * An empty short address also falls back to the full one, because `||` is used and not `??`.
 */
const wordsOf = ({ name, shortAddress, address }: Place) => ({ title: name, detail: shortAddress || address })

/**
 * Runs of letters and digits in any script; punctuation and spaces separate them. A text with none
 * gives an empty list, as `match` then returns null.
 */
const wordsIn = (text: string): string[] => folded(text).match(/[\p{L}\d]+/gu) ?? []

/** First those that share words with the text: «У меня дома» is «У Маши дома», and no search finds it. */
function ownPlacesFor(text: string, places: MyPlace[]): MyPlace[] {
  const typed = wordsIn(text)
  // Counts whole words, not parts of them. For «У меня дома», the place «У Маши дома» scores 2,
  // for «у» and «дома», and a place named «Дача» scores 0.
  const sharedBy = ({ name }: MyPlace) => wordsIn(name).filter(word => typed.includes(word)).length
  // Sorts a copy, since `sort` would reorder the loaded list itself. Equal scores keep their
  // order, so with an empty text the first two places of the list are shown.
  return [...places].sort((a, b) => sharedBy(b) - sharedBy(a)).slice(0, OWN_SHOWN)
}

export function PlaceSheet({ visible, onClose, place, change, results, searching, onPickPlace, onMap }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Empty until the places have loaded; their number is part of the shield's key because their
  // arrival pushes the map row down.
  const { data: ownPlaces = [] } = useLoad(listMyPlaces, [], { once: true })
  // Trimmed for the checks and the ranking only. The field shows `place` as it is, or a space
  // typed between two words would vanish at once.
  const name = place.trim()
  // Cut before the shield's key is built, so a change among results that are not listed does not
  // set it off.
  const found = results.slice(0, RESULTS_SHOWN)
  // Both answer while a finger is on its way: whoever aims at their home would get a café, or at the map their home.
  const shield = useShieldAfterMove(String([...found.map(({ id }) => id), ownPlaces.length]))
  return (
    <SheetFrame visible={visible} onClose={onClose} title="Где?" footer={<Done disabled={!name} onPress={onClose} />}>
      <ActionField
        accessibilityLabel="Место"
        placeholder="Кафе, парк…"
        returnKeyType="search"
        value={place}
        onChangeText={text => change(typedPlace(text))}
        right={searching && <Spinner />}
      />
      <View style={[styles.choices, shield]}>
        <ResultList
          items={found}
          caption={name.length < PLACE_QUERY_MIN ? 'Рядом' : undefined}
          wordsOf={wordsOf}
          onPick={onPickPlace}
        />
        <ResultList
          items={ownPlacesFor(name, ownPlaces)}
          icon="lock"
          wordsOf={own => ({ title: own.name, detail: own.address ?? undefined })}
          onPick={({ id, name: ownName, lat, lng }) => {
            // An own place is marked by userPlaceId and brings its coordinates along, so it needs
            // no search result behind it.
            change(pickedPlace({ name: ownName, lat, lng, userPlaceId: id }))
            onClose()
          }}
        />
        <Pressable label="Точка на карте" onPress={onMap} style={({ pressed }) => [styles.map, pressed && DIMMED]}>
          <Text style={styles.mapLabel}>Точка на карте</Text>
          <ForwardIcon color={ink} />
        </Pressable>
        {!name && <Hint>Выберите место из списка или напишите своё</Hint>}
      </View>
    </SheetFrame>
  )
}

const useStyles = themedStyles(theme => ({
  choices: { gap: 12 },
  map: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 48,
    paddingHorizontal: 16,
  },
  mapLabel: TEXT.strong(theme),
}))
