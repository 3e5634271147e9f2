/** The fixed choices of the creation form: its steps, categories, access and travel. */
import { CATEGORIES } from '@/ui/theme'

import type { TrackingHours, TravelMode, Visibility } from '../records'

export { CATEGORIES as CREATE_CATEGORIES }

export type StepTitle = 'Основное' | 'О чём' | 'Время' | 'Место' | 'Маршрут' | 'Жильё' | 'Кто идёт' | 'Доступ'

interface FormStep {
  title: StepTitle
}

const steps = (...titles: StepTitle[]): FormStep[] => titles.map(title => ({ title }))

/** Editing a meeting that is no trip. */
export const BASE_STEPS = steps('Основное', 'Время', 'Место', 'Кто идёт', 'Доступ')
export const MEETING_STEPS = steps('Основное', 'О чём', 'Время', 'Место', 'Кто идёт', 'Доступ')
export const TRIP_STEPS = steps('Основное', 'Время', 'Место', 'Маршрут', 'Жильё', 'Кто идёт', 'Доступ')

export const TRAVEL_MODES: { value: TravelMode; label: string }[] = [
  { value: 'foot', label: 'Пешком' },
  { value: 'bike', label: 'На велосипеде' },
  { value: 'car', label: 'На машине' },
]

export const TRACKING_HOURS: TrackingHours[] = [6, 12, 24, 48]

export const DEFAULT_VISIBILITY: Visibility = 'linkOnly'

interface AccessOption {
  value: Visibility
  title: string
  hint: string
}

export const accessOptions = (isTrip: boolean): AccessOption[] => [
  {
    value: 'public',
    title: 'Все в приложении',
    hint: `${isTrip ? 'Поездка' : 'Встреча'} появится в общей ленте рядом`,
  },
  { value: 'linkOnly', title: 'Только по ссылке', hint: 'Не показывать в ленте' },
  { value: 'inviteOnly', title: 'Только приглашённые', hint: isTrip ? 'Закрытая поездка' : 'Закрытая встреча' },
]

/** null for a public meeting: that needs no word. */
export function visibilityLabel(visibility?: Visibility | null): string | null {
  if (visibility === 'linkOnly') return 'По ссылке'
  return visibility === 'inviteOnly' ? 'Приглашённые' : null
}
