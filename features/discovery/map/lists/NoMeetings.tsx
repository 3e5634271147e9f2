/** Stands in the sheet when it lists no meeting: why there is none decides what is offered. */
import { CHECK_CONNECTION } from '@/lib/client/problems'
import { looksLikeStreetAddress } from '@/lib/places/api'
import { upperFirst } from '@/lib/text/format'
import { DashedCard } from '@/ui/cards/DashedCard'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { EmptyAction } from '@/ui/states/EmptyAction'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { createOffered, FRIDAY_EVENING } from '../../cards/createOffered'
import { createMeeting } from '../links'
import type { MapSearch } from '../search/useMapSearch'
import { allowLocation, EmptyLine } from './notices'
import type { SheetContentProps } from './sheetContent'

/**
 * The order of the checks matters. Loading comes first, then a failed load, because an empty list
 * proves nothing until the meetings have arrived. Only then does the query decide between "nothing
 * found" and "nothing nearby". The address row is independent of that choice: it goes below
 * whichever of the three is shown, once a submitted text looks like a street address and the place
 * search has not failed.
 */
export function NoMeetings({ search, meetings, focusSearch }: SheetContentProps) {
  const styles = useStyles()
  const { q, submitted, searchFor, placesFailed } = search
  // Returns before the address row too, so nothing but the spinner shows while meetings load.
  if (meetings.loading) return <Spinner style={styles.waiting} />
  return (
    <>
      {meetings.retry ? (
        <EmptyAction
          title="Встречи не загрузились"
          body={CHECK_CONNECTION}
          primary={{ label: 'Повторить', onPress: meetings.retry }}
        />
      ) : q.trim() ? (
        <NothingFound {...search} />
      ) : (
        <SheetEmpty meetings={meetings} focusSearch={focusSearch} />
      )}
      {submitted && !placesFailed && looksLikeStreetAddress(searchFor) && <AddressRow {...search} />}
    </>
  )
}

/**
 * Says no more than is known. If the place search failed, only meetings are reported missing; if
 * people were found, only places and meetings are; before the query is submitted, only meetings
 * are. The offer to create a meeting is left for a submitted query that passes all three checks.
 */
function NothingFound({ q, submitted, people, placesFailed }: MapSearch) {
  if (placesFailed) return <EmptyLine>Встреч по запросу тоже не нашлось.</EmptyLine>
  if (people.length > 0) return <EmptyLine>Мест и встреч по запросу нет.</EmptyLine>
  if (!submitted) return <EmptyLine>Встреч с таким названием рядом нет.</EmptyLine>
  // The query is trimmed for the title and also capitalised for the new meeting: " кино " is
  // offered as «кино» and created as «Кино».
  return (
    <EmptyAction title="Ничего не нашлось — ни мест, ни встреч">
      <DashedCard
        eyebrow="Собрать первую"
        title={`Собрать «${q.trim()}»`}
        hint="пт 19:00 · 6 мест"
        onPress={() => createOffered(upperFirst(q.trim()), FRIDAY_EVENING)}
      />
    </EmptyAction>
  )
}

/**
 * With a known position the area itself is empty, so the offers are to create a meeting or widen
 * the search. Without one there is nowhere to look yet, so the user is asked for permission or
 * sent to the search field.
 */
function SheetEmpty({ meetings, focusSearch }: Pick<SheetContentProps, 'meetings' | 'focusSearch'>) {
  return meetings.me ? (
    <EmptyAction
      title="Рядом никто не собирается"
      primary={{ label: 'Собрать встречу', onPress: createMeeting, testID: 'map-empty-create' }}
      secondary={{ label: 'Показать в 5 км', onPress: meetings.showFiveKm, testID: 'map-show-5km' }}
    />
  ) : (
    <EmptyAction
      title="Где искать?"
      primary={{ label: 'Разрешить геолокацию', onPress: allowLocation, testID: 'map-allow-geo' }}
      secondary={{ label: 'Указать район', onPress: focusSearch, testID: 'map-pick-area' }}
    />
  )
}

/**
 * While the address is being looked up the row is disabled and a spinner replaces the words; the
 * label stays on the pressable, so a screen reader still knows what is busy.
 */
function AddressRow({ searchFor, geocoding, findAddress }: MapSearch) {
  const styles = useStyles()
  const { ink } = useTheme()
  const label = `Найти адрес «${searchFor}» на карте`
  return (
    <Pressable
      label={label}
      disabled={geocoding}
      aria-busy={geocoding}
      onPress={findAddress}
      style={({ pressed }) => [styles.address, pressed && DIMMED]}
    >
      {geocoding ? (
        <Spinner />
      ) : (
        <>
          <Icon name="pin" size={18} color={ink} />
          <Text numberOfLines={2} style={styles.addressText}>
            {label}
          </Text>
        </>
      )}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  waiting: { marginVertical: 40 },
  address: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    marginTop: 16,
    paddingVertical: 14,
    paddingHorizontal: 16,
  },
  addressText: { ...TEXT.smallLabel(theme), flexShrink: 1 },
}))
