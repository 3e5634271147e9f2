import { notify } from '@/ui/toast/toast'

/** No page may open the browser's settings: this tells where they are. */
export async function openAppSettings(): Promise<void> {
  notify('Разрешения сайта меняет браузер', 'Нажмите на значок слева от адреса страницы.')
}

/** A browser remembers the first refusal, though Expo reports that it could be asked again. */
export const needsSettings = (_permission: { canAskAgain: boolean }): boolean => true
