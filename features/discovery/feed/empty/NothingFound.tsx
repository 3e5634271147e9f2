import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { upperFirst } from '@/lib/text/format'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { DashedCard } from '@/ui/cards/DashedCard'
import { EmptyAction } from '@/ui/states/EmptyAction'

import { createOffered, FRIDAY_EVENING } from '../../cards/createOffered'
import { DEFAULT_FEED_FILTERS, hasActiveFilters } from '../feedFilters'
import type { FeedView } from '../useFeed'
import { FeedEmptyActions } from './FeedEmptyActions'
import { FeedTitle } from './FeedTitle'

interface Props extends Pick<FeedView, 'searchText' | 'category' | 'chooseCategory' | 'filters' | 'applyFilters'> {
  /** The search has found people or communities. */
  foundOthers: boolean
  hideDistance: boolean
  onCloseSearch: () => void
}

/** Stands in the full list when it holds no meeting: what leaves it empty decides what is offered. */
export function NothingFound({
  searchText,
  foundOthers,
  category,
  chooseCategory,
  filters,
  applyFilters,
  hideDistance,
  onCloseSearch,
}: Props) {
  const router = useRouter()
  const create = () => router.push('/create')
  const wanted = searchText.trim()
  const resetFilters = () => {
    chooseCategory('all')
    return applyFilters(DEFAULT_FEED_FILTERS)
  }

  // Under other filters there may be what was searched for.
  if (category !== 'all' || hasActiveFilters(filters)) {
    return (
      <EmptyAction
        title={foundOthers ? 'Встреч по запросу нет' : 'Ничего не нашлось'}
        body="С этими фильтрами рядом ничего нет. Сбросьте их или соберите свою встречу."
        primary={{ label: 'Собрать встречу', onPress: create }}
        secondary={{ label: 'Сбросить фильтры', onPress: resetFilters }}
      />
    )
  }
  if (wanted) {
    return (
      <View style={{ gap: 16 }}>
        <FeedTitle>{foundOthers ? 'Встреч по запросу нет' : 'Ничего не нашлось рядом'}</FeedTitle>
        <DashedCard
          eyebrow="Собрать первую"
          title={upperFirst(wanted)}
          hint="пт 19:00 · 6 мест"
          onPress={() => createOffered(upperFirst(wanted), FRIDAY_EVENING)}
        />
        <SecondaryAction label="Все встречи рядом ›" onPress={onCloseSearch} />
      </View>
    )
  }
  return <FeedEmptyActions hideDistance={hideDistance} />
}
