import { notify } from '@/ui/toast/toast'

import { copyText } from './copyText'

/** Opens the system's share sheet; closing it without sharing is no failure. Browsers without one copy the text. */
export async function shareText(message: string): Promise<void> {
  if (!navigator.share) {
    if (!(await copyText(message))) throw new Error('share: the browser copied nothing')
    notify('Скопировано', 'Вставьте текст в сообщение.')
    return
  }
  try {
    await navigator.share({ text: message })
  } catch (error) {
    if (!(error instanceof DOMException && error.name === 'AbortError')) throw error
  }
}
