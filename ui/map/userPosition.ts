/** The user on a map: whether their dot is drawn, and where a "locate" button leads. */
import {
  getLocationChoice,
  showsUserDot,
  useLocationChoice,
  useLocationChoiceLoaded,
  userCoordsOrNull,
} from '@/lib/geo/locationChoice'
import type { Coordinates } from '@/lib/records'

import { notify } from '../toast/toast'

export const useShowsUserDot = (): boolean => showsUserDot(useLocationChoice(), useLocationChoiceLoaded())

/** The user's position; without one, a toast tells them how to give it. */
export async function locateUser(): Promise<Coordinates | null> {
  const position = await userCoordsOrNull()
  if (position) return position
  notify(
    'Мы не знаем, где вы',
    getLocationChoice() === 'manual'
      ? 'Геолокация выключена: ищем по району. Включить — Настройки → Геолокация.'
      : 'Разрешите приложению доступ к геопозиции.',
  )
  return null
}
