/** What is said when a start of sharing needs something of the user, and where that can be given. */
import type { TrackingStartResult } from '../tracking'

export type SheetKind = 'battery' | 'services-off' | 'need-background' | 'denied'
export type Remedy = 'battery' | 'location-settings' | 'app-settings'

export interface SharingSheet {
  title: string
  subtitle: string
  label: string
  action: Remedy
}

const SHEETS: Record<SheetKind, SharingSheet> = {
  battery: {
    title: 'Чтобы показ не выключился сам',
    subtitle: 'Android может усыпить приложение в фоне и остановить показ.',
    label: 'Разрешить работу в фоне',
    action: 'battery',
  },
  'services-off': {
    title: 'Геолокация выключена',
    subtitle: 'Включите её на телефоне, и участники увидят вас в пути.',
    label: 'Открыть настройки',
    action: 'location-settings',
  },
  'need-background': {
    title: 'Нужен доступ «всё время»',
    subtitle: 'В настройках выберите «Разрешить всё время», иначе в пути вас не видно.',
    label: 'Открыть настройки',
    action: 'app-settings',
  },
  denied: {
    title: 'Нужен доступ к геопозиции',
    subtitle: 'Разрешите его в настройках приложения.',
    label: 'Открыть настройки',
    action: 'app-settings',
  },
}

export const sharingSheetContent = (kind: SheetKind): SharingSheet => SHEETS[kind]

export function sharingSheetFor(result: TrackingStartResult): SheetKind | null {
  if (result === 'started') return null
  return result === 'services-off' || result === 'need-background' ? result : 'denied'
}
