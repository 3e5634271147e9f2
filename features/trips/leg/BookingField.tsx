/*
 * Shows the booking in a picker field whose press depends on whether there is one: without a
 * booking it starts attaching, with one it opens the sheet. The file itself belongs to the parent,
 * which learns of changes through `onAttach` and `onDrop`; only the sheet's being open is kept
 * here.
 */
import { useState } from 'react'

import { UNNAMED_BOOKING } from '@/lib/trips/bookings'
import type { Booking } from '@/lib/trips/plan'
import { TextLink } from '@/ui/buttons/TextLink'
import { PickerField } from '@/ui/fields/PickerField'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Spoken } from '@/ui/states/Spoken'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { BookingSheet } from '../BookingSheet'

interface Props {
  booking: Booking
  attaching: boolean
  /**
   * The result is ignored, so an async function fits; it has to handle its own failures.
   */
  onAttach: () => unknown
  onDrop: () => void
}

/** The leg's ticket: attached, looked at, replaced or dropped. */
export function BookingField({ booking, attaching, onAttach, onDrop }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const [isSheetOpen, setIsSheetOpen] = useState(false)
  // Doubles as the sign that a file is attached: a booking without a name still gets
  // `UNNAMED_BOOKING`, and only a missing URL gives undefined. While a replacement uploads, this
  // is still the old file, which the sheet goes on offering.
  const name = booking.bookingUrl ? booking.bookingName || UNNAMED_BOOKING : undefined
  return (
    <>
      <PickerField
        label="Бронь"
        icon="paperclip"
        value={attaching ? 'Прикладываем…' : name}
        placeholder="Приложить PDF, снимок или письмо"
        spoken={name ? `Что сделать с бронью ${name}` : 'Приложить файл брони'}
        onPress={name ? () => setIsSheetOpen(true) : onAttach}
        tool={
          name && (
            <Pressable label="Убрать файл брони" hitSlop={10} onPress={onDrop}>
              <Icon name="close" size={18} color={ink} />
            </Pressable>
          )
        }
      />
      <Spoken>{attaching ? 'Прикладываем…' : name}</Spoken>
      {!!name && (
        <TextLink label="Приложить другой файл" onPress={onAttach} style={styles.other} textStyle={styles.otherText} />
      )}
      <BookingSheet visible={isSheetOpen} leg={booking} onClose={() => setIsSheetOpen(false)} />
    </>
  )
}

const useStyles = themedStyles(theme => ({
  other: { alignSelf: 'flex-start' },
  otherText: TEXT.smallLabel(theme),
}))
