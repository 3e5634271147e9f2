/*
 * Shows a stepper for the number of seats, with the count and a note between two buttons. Each
 * button writes straight to the form through `change`, so the button at the bottom only closes the
 * sheet.
 */
import { View } from 'react-native'

import { seatsNote } from '@/lib/activities/seats'
import { SheetFrame } from '@/ui/sheets/SheetFrame'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { SeatsButton } from '../fields/SeatsButton'
import type { Fields } from '../form/activityForm'
import { NO_SEAT_LIMIT } from '../form/choices'
import { Done, type SheetProps } from './sheetParts'

/**
 * A capacity of null or 0 means no limit here: it shows «∞» and NO_SEAT_LIMIT instead of a number.
 * The step buttons are not told the capacity, so no bounds are checked in this sheet.
 */
export function SeatsSheet({ visible, onClose, capacity, change }: SheetProps & Fields<'capacity'>) {
  const styles = useStyles()
  return (
    <SheetFrame visible={visible} onClose={onClose} title="Сколько мест?">
      <View style={styles.stepper}>
        <SeatsButton step={-1} size={58} change={change} />
        <LiveRegion style={styles.seats}>
          <Text style={styles.count}>{capacity || '∞'}</Text>
          <Text style={styles.note}>{capacity ? seatsNote(capacity) : NO_SEAT_LIMIT}</Text>
        </LiveRegion>
        <SeatsButton step={1} size={58} change={change} />
      </View>
      <Text style={styles.note}>Позвать лично или по номеру телефона можно сразу после создания</Text>
      <Done onPress={onClose} />
    </SheetFrame>
  )
}

/**
 * The fixed width keeps the buttons from moving under the finger as the text between them changes.
 */
const useStyles = themedStyles(theme => ({
  stepper: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 12 },
  seats: { width: 160, flexShrink: 1, alignItems: 'center' },
  count: { ...TEXT.hero(theme), fontSize: 56 },
  note: { ...TEXT.note(theme), textAlign: 'center' },
}))
