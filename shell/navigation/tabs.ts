/** The four tabs as the bar and the side navigation show them. */
import type { IconName } from '@/ui/icons/Icon'

interface Destination {
  label: string
  icon: IconName
}

export const TABS = {
  feed: { label: 'Лента', icon: 'notebook' },
  map: { label: 'Карта', icon: 'map' },
  chat: { label: 'Чаты', icon: 'chatBubble' },
  profile: { label: 'Профиль', icon: 'user' },
} as const satisfies Record<string, Destination>

export type TabName = keyof typeof TABS

export const isTab = (name: string): name is TabName => Object.hasOwn(TABS, name)
