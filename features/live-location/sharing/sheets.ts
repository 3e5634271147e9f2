/** What is said when a start of sharing needs something of the user, and where that can be given. */
import type { TrackingStartResult } from '../tracking'

/**
 * Apart from 'battery', which follows a start that worked, and 'denied', the fallback, these are
 * spelled exactly as in TrackingStartResult: sharingSheetFor finds them by that name.
 */
export type SheetKind = 'battery' | 'services-off' | 'need-background' | 'need-precise' | 'no-source' | 'denied'
/**
 * A new value also needs an opener in remedies.ts, or its Record no longer compiles.
 */
export type Remedy = 'battery' | 'location-settings' | 'app-settings'

export interface SharingSheet {
  title: string
  subtitle: string
  /** Missing where nothing helps. */
  option?: { label: string; remedy: Remedy }
}

const SHEETS: Record<SheetKind, SharingSheet> = {
  battery: {
    title: 'Чтобы показ не выключился сам',
    subtitle: 'Android может усыпить приложение в фоне и остановить показ.',
    option: { label: 'Разрешить работу в фоне', remedy: 'battery' },
  },
  'services-off': {
    title: 'Геолокация выключена',
    subtitle: 'Включите её на телефоне, и участники увидят вас в пути.',
    option: { label: 'Открыть настройки', remedy: 'location-settings' },
  },
  'need-background': {
    title: 'Нужен доступ «всё время»',
    subtitle: 'В настройках выберите «Разрешить всё время», иначе в пути вас не видно.',
    option: { label: 'Открыть настройки', remedy: 'app-settings' },
  },
  'need-precise': {
    title: 'Нужна точная геопозиция',
    subtitle: 'Включите её в настройках: по приблизительной участники вас не найдут.',
    option: { label: 'Открыть настройки', remedy: 'app-settings' },
  },
  'no-source': {
    title: 'Этот телефон не может показывать вас',
    subtitle: 'Положение приходит из сервисов Google Play, а здесь их нет.',
  },
  denied: {
    title: 'Нужен доступ к геопозиции',
    subtitle: 'Разрешите его в настройках приложения.',
    option: { label: 'Открыть настройки', remedy: 'app-settings' },
  },
}

export const sharingSheetContent = (kind: SheetKind): SharingSheet => SHEETS[kind]

/**
 * Gives null when there is nothing to say, since the start worked.
 */
export function sharingSheetFor(result: TrackingStartResult): SheetKind | null {
  if (result === 'started') return null
  // Results without a sheet of their own share one: 'need-foreground', 'foreground-blocked' and
  // 'failed' all become 'denied'. The cast is needed because `in` tests the key at run time but
  // doesn't narrow its type.
  return result in SHEETS ? (result as SheetKind) : 'denied'
}
