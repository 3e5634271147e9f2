/** Tickets and reservations that hang on a trip's legs. Failures reach the caller, who names them in a toast. */
import { ReadableError } from '../client/problems'
import { uploadImage } from '../client/upload'
import { pickDocument } from '../device/files/documentPicker'
import { isWebLink, openLink } from '../device/links/openLink'
import { shareFile } from '../device/sharing/shareFile'
import { downloadCopy, signMedia } from '../storage/mediaCache'

export interface BookingFile {
  url: string
  name: string
  mime: string
}

/** Stands for a booking whose file has no name. */
export const UNNAMED_BOOKING = 'Бронь'

/** Stands wherever a file is attached: a ticket may name a passport. */
export const BOOKING_HINT = 'Файл смогут открыть все участники поездки.'

/** Lets the person pick a file and uploads it; null when they back out. */
export async function pickBooking(): Promise<BookingFile | null> {
  const file = await pickDocument('*/*')
  if (!file) return null
  return {
    url: await uploadImage(file.uri, 'document'),
    name: file.name || UNNAMED_BOOKING,
    mime: file.mimeType || 'application/octet-stream',
  }
}

async function downloadLink(url: string): Promise<string> {
  const link = await signMedia(url)
  if (!link) throw new ReadableError('Не удалось получить файл — проверьте связь')
  // Another participant has stored the address: it could name a file of this phone, or another app.
  if (!isWebLink(link)) throw new ReadableError('Бронь ведёт не на файл в сети')
  return link
}

export const openBooking = async (url: string): Promise<void> => openLink(await downloadLink(url))

/** Without what no file may be called. */
export function safeName(name?: string | null): string {
  const safe = (name ?? '').replace(/[\\/:*?"<>|]/g, '_').trim()
  return /^\.*$/.test(safe) ? UNNAMED_BOOKING : safe
}

/** Downloads the booking and offers it to the phone's folders and other apps. */
export async function saveBooking(url: string, bookingName?: string | null): Promise<void> {
  const link = await downloadLink(url)
  const name = safeName(bookingName)
  const copy = await downloadCopy(link, name).catch(() => null)
  if (!copy) throw new ReadableError('Файл не скачался — попробуйте ещё раз')
  const isShared = await shareFile(copy, { name, dialogTitle: 'Сохранить бронь' })
  if (!isShared) throw new ReadableError('Этот телефон не умеет сохранять файлы')
}
