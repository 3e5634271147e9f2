/** The fixed choices of the access step. */
import type { TravelMode, Visibility } from '@/lib/records'

export const TRAVEL_MODE_OPTIONS: { value: TravelMode; label: string }[] = [
  { value: 'foot', label: 'Пешком' },
  { value: 'bike', label: 'На велосипеде' },
  { value: 'car', label: 'На машине' },
]

/**
 * A blank form starts with this, so a new activity stays out of the feed until the host chooses
 * otherwise.
 */
export const DEFAULT_VISIBILITY: Visibility = 'linkOnly'

interface AccessOption {
  value: Visibility
  title: string
  hint: string
}

/**
 * The flags change words only, never the values or their order. inCommunity adds to the "linkOnly"
 * hint alone; isTrip rewords the other two.
 */
export const accessOptions = (isTrip: boolean, inCommunity = false): AccessOption[] => [
  {
    value: 'public',
    title: 'Все в приложении',
    hint: `${isTrip ? 'Поездка' : 'Встреча'} появится в общей ленте рядом`,
  },
  {
    value: 'linkOnly',
    title: 'Только по ссылке',
    hint: inCommunity ? 'Не показывать в ленте. Участники сообщества могут увидеть' : 'Не показывать в ленте',
  },
  { value: 'inviteOnly', title: 'Только приглашённые', hint: isTrip ? 'Закрытая поездка' : 'Закрытая встреча' },
]
