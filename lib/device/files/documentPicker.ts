import type { DocumentPickerAsset } from 'expo-document-picker'

import { ReadableError } from '../../client/problems'

/** One file that the person picks from the device's files, copied into the app's cache; null when they back out. */
export async function pickDocument(type: string): Promise<DocumentPickerAsset | null> {
  const { assets } = await loadPicker().getDocumentAsync({ type, base64: false })
  return assets?.[0] ?? null
}

/** Loaded on first use: an installed app without its native part would not even start otherwise. */
function loadPicker(): typeof import('expo-document-picker') {
  try {
    // eslint-disable-next-line @typescript-eslint/no-require-imports
    return require('expo-document-picker')
  } catch {
    throw new ReadableError('Выбор файлов недоступен в этой сборке — обновите приложение')
  }
}
