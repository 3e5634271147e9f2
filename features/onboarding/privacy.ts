/** The privacy switches as newcomers and the settings see them. */
import type { Privacy } from '@/lib/records'

/**
 * A field of `Privacy` left out of this list simply gets no switch; the type checks the keys, not
 * that the list is complete.
 */
export const PRIVACY_ROWS: readonly { key: keyof Privacy; title: string; hint: string }[] = [
  { key: 'publicProfile', title: 'Публичный профиль', hint: 'Открыть профиль незнакомым.' },
  { key: 'showDistance', title: 'Показывать расстояние', hint: 'В карточках встреч видно, как далеко вы.' },
  { key: 'invitesFromAll', title: 'Приглашения от всех', hint: 'Разрешить звать вас на встречи незнакомым.' },
]

/**
 * Typed as a whole `Privacy`, so a new required field does not compile without a default.
 */
export const PRIVACY_DEFAULTS: Privacy = { publicProfile: true, showDistance: true, invitesFromAll: false }
