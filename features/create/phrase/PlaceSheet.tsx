import { View } from 'react-native'

import type { Place } from '@/lib/records'
import { ActionField } from '@/ui/fields/ActionField'
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Pressable } from '@/ui/Pressable'
import { SheetFrame } from '@/ui/sheets/SheetFrame'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { Hint } from '../fields/Field'
import { ResultList } from '../fields/ResultList'
import { type Fields, typedPlace } from '../form/activityForm'
import { PLACE_QUERY_MIN } from '../lookups/usePlaceLookup'
import { Done, type SheetProps } from './sheetParts'

const RESULTS_SHOWN = 4

interface Props extends SheetProps, Fields<'place'> {
  results: Place[]
  searching: boolean
  onPickPlace: (place: Place) => void
  onMap: () => void
}

const wordsOf = ({ name, shortAddress, address }: Place) => ({ title: name, detail: shortAddress || address })

export function PlaceSheet({ visible, onClose, place, change, results, searching, onPickPlace, onMap }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const name = place.trim()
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
      <View style={styles.choices}>
        <ResultList
          items={results.slice(0, RESULTS_SHOWN)}
          caption={name.length < PLACE_QUERY_MIN ? 'Рядом' : undefined}
          wordsOf={wordsOf}
          onPick={onPickPlace}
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
