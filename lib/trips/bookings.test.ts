/*
 * Follows a booking from its stored address to the phone: the link is checked, the name made fit
 * for a file, the copy downloaded and handed to sharing. Files, sharing and link opening are
 * mocked, while the media cache runs for real, so the paths seen here are its own.
 */
import { openURL } from 'expo-linking'

import { deleteFile, deleteFolder, downloadFile } from '../device/files/files'
import { shareFile } from '../device/sharing/shareFile'
import { clearMediaCache } from '../storage/mediaCache'

import { openBooking, safeName, saveBooking } from './bookings'

jest.mock('expo-linking', () => ({ openURL: jest.fn() }))
jest.mock('../device/sharing/shareFile', () => ({ shareFile: jest.fn(async () => true) }))
jest.mock('../device/files/files', () => ({
  CACHE_FOLDER: 'cache/',
  deleteFile: jest.fn(async () => {}),
  deleteFolder: jest.fn(async () => {}),
  downloadFile: jest.fn(async (_url, path) => path),
}))

const TICKET = 'https://tickets.example/7'

// Clears the recorded calls but keeps the implementations given above.
beforeEach(() => jest.clearAllMocks())

// Blanks are trimmed after the replacement, and a name of nothing but dots, or an empty one, gives
// way to «Бронь».
test.each([
  [' ../a\\b:c?.pdf ', '.._a_b_c_.pdf'],
  ['..', 'Бронь'],
  ['  ', 'Бронь'],
  [null, 'Бронь'],
])('a booking named %j is saved as "%s"', (name, safe) => {
  expect(safeName(name)).toBe(safe)
})

test('a booking can’t take the place of the pictures, and goes with the session', async () => {
  await saveBooking(TICKET, 'media')
  expect(jest.mocked(deleteFile).mock.calls).toEqual([['cache/downloads/media']])
  expect(shareFile).toHaveBeenCalledWith('cache/downloads/media', { name: 'media', dialogTitle: 'Сохранить бронь' })

  await clearMediaCache()
  expect(deleteFolder).toHaveBeenCalledWith('cache/downloads/')
})

// The percent sign itself is encoded, so decoding the path once gives back `%2F` and not a slash.
test('an encoded name does not lead out of the folder', async () => {
  await saveBooking(TICKET, '..%2Fmedia#')
  expect(downloadFile).toHaveBeenCalledWith(TICKET, 'cache/downloads/..%252Fmedia%23')
})

// Opening and saving share one check, which throws before either does anything with the address.
test.each(['intent://pay#Intent;end', 'file:///data/token', 'javascript:alert(1)'])(
  '%s is neither opened nor saved',
  async url => {
    await expect(openBooking(url)).rejects.toThrow('Бронь ведёт не на файл в сети')
    await expect(saveBooking(url)).rejects.toThrow('Бронь ведёт не на файл в сети')
    expect(openURL).not.toHaveBeenCalled()
    expect(downloadFile).not.toHaveBeenCalled()
  },
)

test('a save that fails says why', async () => {
  jest.mocked(downloadFile).mockRejectedValueOnce(new Error('download: empty answer'))
  await expect(saveBooking(TICKET)).rejects.toThrow('Файл не скачался — попробуйте ещё раз')
  // The rejection above was meant for one call, so this save downloads its copy and fails only at
  // sharing.
  jest.mocked(shareFile).mockResolvedValueOnce(false)
  await expect(saveBooking(TICKET)).rejects.toThrow('Этот телефон не умеет сохранять файлы')
})
