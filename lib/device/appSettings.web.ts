import { notify } from '@/ui/toast'

/** No page may open the browser's settings: this tells where they are. */
export async function openAppSettings(): Promise<void> {
  notify('Разрешения сайта меняет браузер', 'Нажмите на значок слева от адреса страницы.')
}
