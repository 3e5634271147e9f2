import { useState } from 'react'
import { View } from 'react-native'

import { Pressable } from '@/ui/Pressable'
import { useLayout } from '@/ui/screen/layout'
import { SideScroll } from '@/ui/screen/SideScroll'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { Text } from '@/ui/Text'
import { CATEGORIES, Fonts, outlinedPill, themedStyles, Type } from '@/ui/theme'

import { ACCESS_LABELS, type CategoryChoice, DEFAULT_FEED_FILTERS, hasActiveFilters, WHEN_LABELS } from './feedFilters'
import type { FeedView } from './useFeed'

const CATEGORY_OPTIONS: readonly { type: CategoryChoice; label: string }[] = [
  { type: 'all', label: 'Все' },
  ...CATEGORIES,
]

const entriesOf = <Key extends string>(labels: Record<Key, string>) => Object.entries(labels) as [Key, string][]

type Props = Pick<FeedView, 'category' | 'chooseCategory' | 'filters' | 'applyFilters'>

/** Narrows the list: by category on the device, by time and way in through the service. */
export function FilterBar({ category, chooseCategory, filters, applyFilters }: Props) {
  const styles = useStyles()
  const { wide } = useLayout()
  const [sheet, setSheet] = useState<'when' | 'access'>()
  const closeSheet = () => setSheet(undefined)
  const when = WHEN_LABELS[filters.when]
  const access = ACCESS_LABELS[filters.access]

  const categories = CATEGORY_OPTIONS.map(({ type, label }) => (
    <FilterChip
      key={type}
      text={label}
      label={`Фильтр: ${label}`}
      on={type === category}
      onPress={() => chooseCategory(type)}
    />
  ))
  return (
    <View style={styles.bar}>
      {wide ? (
        <View style={styles.wrapping}>{categories}</View>
      ) : (
        <SideScroll style={styles.row}>{categories}</SideScroll>
      )}
      <SideScroll style={styles.row}>
        <FilterChip text={when} label={`Когда: ${when}`} on={filters.when !== 'any'} onPress={() => setSheet('when')} />
        <FilterChip
          text={access}
          label={`Как попасть: ${access}`}
          on={filters.access !== 'any'}
          onPress={() => setSheet('access')}
        />
        {hasActiveFilters(filters) && (
          <FilterChip text="Сбросить" label="Сбросить фильтры" onPress={() => applyFilters(DEFAULT_FEED_FILTERS)} />
        )}
      </SideScroll>
      <ActionSheet
        visible={sheet === 'when'}
        onClose={closeSheet}
        title="Когда"
        options={entriesOf(WHEN_LABELS).map(([key, label]) => ({
          label,
          chosen: key === filters.when,
          onPress: () => applyFilters({ ...filters, when: key }),
        }))}
      />
      <ActionSheet
        visible={sheet === 'access'}
        onClose={closeSheet}
        title="Как попасть"
        options={entriesOf(ACCESS_LABELS).map(([key, label]) => ({
          label,
          chosen: key === filters.access,
          onPress: () => applyFilters({ ...filters, access: key }),
        }))}
      />
    </View>
  )
}

interface FilterChipProps {
  text: string
  /** Spoken in place of the text. */
  label: string
  on?: boolean
  onPress: () => void
}

function FilterChip({ text, label, on = false, onPress }: FilterChipProps) {
  const styles = useStyles()
  return (
    <Pressable
      label={label}
      aria-selected={on}
      hitSlop={{ top: 3, bottom: 3 }}
      onPress={onPress}
      style={({ pressed }) => [styles.chip, on && styles.on, pressed && styles.pressed]}
    >
      <Text style={[styles.text, on && styles.onText]}>{text}</Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  bar: { gap: 8 },
  wrapping: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  row: { gap: 8 },
  chip: {
    ...outlinedPill(theme),
    minHeight: 38,
    justifyContent: 'center',
    paddingVertical: 6,
    paddingHorizontal: 14,
    backgroundColor: theme.surface,
  },
  on: { backgroundColor: theme.ink },
  pressed: { opacity: 0.7 },
  text: { fontFamily: Fonts.semiBold, fontSize: Type.body, color: theme.ink },
  onText: { fontFamily: Fonts.bold, color: theme.bg },
}))
