/** What the place is: its name, kind and address, whether it is open, and what people come here for. */
import { type LayoutChangeEvent, View } from 'react-native'

import { distanceMeters } from '@/lib/geo/geometry'
import { lastKnownCoords } from '@/lib/geo/location'
import { openStatus } from '@/lib/places/hours'
import { placeInfoLine } from '@/lib/places/lines'
import type { Coordinates, PlaceDetails, PlaceInterest } from '@/lib/records'
import { formatRating } from '@/lib/text/format'
import { Pill } from '@/ui/pills/Pill'
import { FailedRow, NOT_LOADED } from '@/ui/states/FailedRow'
import { Text } from '@/ui/Text'
import { TextWithSigns } from '@/ui/TextWithSigns'
import { outlinedPill, raisedCard, TEXT, themedStyles } from '@/ui/theme'

import { openInterest } from '../shared/links'
import type { PlaceState } from './usePlace'

/**
 * With five marked interests three pills and «+2» are shown; with exactly three there is no
 * counter.
 */
const CHIPS_SHOWN = 3

interface Props {
  place: PlaceState
  interests?: PlaceInterest[]
  now: number
  onLayout: (event: LayoutChangeEvent) => void
  onNameLayout: (event: LayoutChangeEvent) => void
}

/**
 * Draws whatever is known so far: the title may come from the link alone, the facts join it once
 * there are details, and a failure adds its row beneath. The name reports its layout apart from
 * the card because a layout is measured from the parent, so the name's bottom edge on the page
 * needs both.
 */
export function PoiCard({ place, interests = [], now, onLayout, onNameLayout }: Props) {
  const styles = useStyles()
  const { details, point, title, isNameMissing, retry } = place
  // `failed` names one part only, the first in the order details, meetings, history. The card
  // offers the retry just when the details lead, and `retry` then reloads the other failed parts
  // too.
  const hasFailed = place.failed === 'details'
  const isBlank = hasFailed && isNameMissing
  // Interests that nobody has marked are dropped before the cut, so they take up neither a pill
  // nor a part of the counter.
  const marked = interests.filter(({ count }) => count > 0)
  return (
    <View onLayout={onLayout} style={styles.card}>
      <Text
        role="heading"
        level={2}
        numberOfLines={2}
        onLayout={onNameLayout}
        style={[styles.name, isBlank && styles.muted]}
      >
        {isBlank ? NOT_LOADED : title}
      </Text>
      {details && <Facts details={details} point={point} now={now} />}
      {hasFailed && (
        <FailedRow text={isNameMissing ? 'Откройте место ещё раз' : 'Подробности не загрузились'} onRetry={retry} />
      )}
      {marked.length > 0 && (
        <View style={styles.chips}>
          {marked.slice(0, CHIPS_SHOWN).map(({ tag }) => (
            <Pill key={tag} size="sm" label={tag} onPress={() => openInterest(tag)} />
          ))}
          {marked.length > CHIPS_SHOWN && <Text style={styles.info}>{`+${marked.length - CHIPS_SHOWN}`}</Text>}
        </View>
      )}
    </View>
  )
}

function Facts({ details, point, now }: { details: PlaceDetails; point: Coordinates | null; now: number }) {
  const styles = useStyles()
  // Takes the position that is already there and waits for none, so the distance appears only if
  // one was known at this render.
  const position = lastKnownCoords()
  // Without a position or a point no distance is worked out, and the line is made from the details
  // alone.
  const info = placeInfoLine(details, position && point && distanceMeters(position, point))
  const { kind, label } = openStatus(details, now)
  // The dot has three looks: filled when open, an outline when the status is known but not open,
  // and none when it is unknown, where the label is muted instead. A rating of 0 is left out like
  // a missing one.
  return (
    <>
      {!!info && (
        <Text numberOfLines={2} style={styles.info}>
          {info}
        </Text>
      )}
      <View style={styles.statusRow}>
        <View style={styles.status}>
          {kind !== 'unknown' && <View style={[styles.dot, kind === 'open' && styles.open]} />}
          <Text numberOfLines={2} style={[styles.strong, styles.label, kind === 'unknown' && styles.muted]}>
            {label}
          </Text>
        </View>
        {!!details.rating && <TextWithSigns style={styles.strong}>{`★ ${formatRating(details.rating)}`}</TextWithSigns>}
      </View>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  card: { ...raisedCard(theme), gap: 8, padding: 16 },
  name: TEXT.stateTitle(theme),
  muted: { color: theme.muted },
  info: TEXT.note(theme),
  statusRow: { flexDirection: 'row', gap: 12 },
  strong: TEXT.strong(theme),
  status: { flex: 1, flexDirection: 'row', alignItems: 'baseline', gap: 6 },
  dot: { ...outlinedPill(theme), width: 9, height: 9 },
  open: { backgroundColor: theme.ink },
  label: { flexShrink: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginTop: 4 },
}))
