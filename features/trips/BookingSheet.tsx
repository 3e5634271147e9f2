/*
 * Offers to open or to save a leg's booking file, and turns a failure of either into a notice. The
 * two booking fields are taken out of the props, and the rest goes to the sheet as it came.
 */
import { notifyFailure } from '@/lib/client/problems'
import type { TripLeg } from '@/lib/records'
import { openBooking, saveBooking, UNNAMED_BOOKING } from '@/lib/trips/bookings'
import { ActionSheet } from '@/ui/sheets/ActionSheet'

interface Props {
  visible: boolean
  leg: Pick<TripLeg, 'bookingUrl' | 'bookingName'>
  subtitle?: string
  onClose: () => void
}

/** What can be done with the booking of a leg. */
export function BookingSheet({ leg: { bookingUrl, bookingName }, ...sheet }: Props) {
  // Without a URL nothing is drawn, even while `visible` is true.
  if (!bookingUrl) return null
  const open = () => openBooking(bookingUrl).catch(error => notifyFailure('Не удалось открыть', error))
  const save = () => saveBooking(bookingUrl, bookingName).catch(error => notifyFailure('Не удалось сохранить', error))
  return (
    <ActionSheet
      {...sheet}
      title={bookingName || UNNAMED_BOOKING}
      options={[
        { icon: 'eye', label: 'Открыть', onPress: open },
        { icon: 'download', label: 'Сохранить файл', onPress: save },
      ]}
    />
  )
}
