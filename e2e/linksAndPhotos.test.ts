/*
 * Checks what crosses the border between the page and the browser: a messenger's tab, a calendar
 * download, mouse and keys on photos, and a photo picked from the device. Outside answers are
 * replaced by routes where a test needs them, and the uploaded photo is fetched back from the
 * service to look at its bytes.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { meetingId } from '@/service/activities/sample/meetings'

import { useBrowser, WIDE } from './browser'
import { pageOf } from './support/addresses'
import { read } from './support/pastTheApp'
import { press, see } from './support/steps'

const openApp = useBrowser()

const path = pageOf('kofe')

test('a messenger opens in a tab of its own', async () => {
  const { page, origin } = await openApp({ path, as: 'masha' })
  // The route is set on the context because one set on the page would miss the first request of a
  // tab that the page opens.
  await page.context().route('https://t.me/**', route => route.fulfill({ body: 'Telegram' }))
  await page.getByRole('button', { name: 'Поделиться встречей' }).click()
  const opening = page.waitForEvent('popup')
  await page.getByRole('button', { name: 'Telegram' }).click()
  const tab = await opening
  await tab.waitForURL(/^https:\/\/t\.me\//)
  // A null opener means that the new tab has no hold on the page it came from.
  assert.equal(await tab.evaluate('window.opener'), null)
  assert.equal(page.url(), origin + path)
})

test('the calendar file is downloaded, and its failure is told on the page', async () => {
  const { page } = await openApp({ path, as: 'masha' })
  const addToCalendar = async () => {
    await page.getByRole('button', { name: 'Управление встречей' }).click()
    await page.getByRole('dialog').getByRole('button', { name: 'В календарь' }).click()
  }
  const downloading = page.waitForEvent('download')
  await addToCalendar()
  assert.match((await downloading).suggestedFilename(), /\.ics$/)

  // Set only after the first download, so that the same steps meet a real answer first and a
  // failure second.
  await page.route(/\.ics/, route => route.fulfill({ status: 404, json: {} }))
  await addToCalendar()
  await see(page, /^Не получилось добавить в календарь/)
})

test('a mouse and the keys turn the photos', async () => {
  const { page } = await openApp({ path: pageOf('obed'), as: 'masha', viewport: WIDE })
  // Not by a click: what loads above the photos may still push them down.
  await page.getByRole('button', { name: 'Открыть фото' }).first().press('Enter')
  await page.getByRole('button', { name: 'Следующее фото' }).click()
  await see(page, '2 / 2')
  await page.keyboard.press('ArrowLeft')
  await see(page, '1 / 2')
})

test('a small photo does not tell where it was taken', async () => {
  const app = await openApp({ path: `/bill-new/${meetingId('obed')}`, as: 'masha' })
  const { page, origin } = app
  // An untouched canvas is enough for a valid JPEG; the bytes follow the comma of the data URL in
  // base64.
  const picture = await page.evaluate(() => document.createElement('canvas').toDataURL('image/jpeg'))
  const bytes = Buffer.from(picture.split(',')[1]!, 'base64')
  // The segment's length field counts itself: 2 bytes of length, 4 of `Exif`, 2 zeros and 4 of
  // `HOME` make 12, or 0x0C. It goes in right after the two bytes that open a JPEG. With `latin1`
  // each character becomes one byte.
  const place = Buffer.from('\xFF\xE1\0\x0CExif\0\0HOME', 'latin1')
  const buffer = Buffer.concat([bytes.subarray(0, 2), place, bytes.subarray(2)])

  const uploading = page.waitForResponse(/\/uploads\/direct/)
  const choosing = page.waitForEvent('filechooser')
  await press(page, 'Из галереи')
  await (await choosing).setFiles({ name: 'home.jpg', mimeType: 'image/jpeg', buffer })
  const { publicUrl } = (await (await uploading).json()) as { publicUrl: string }
  const { url } = await read<{ url: string }>(app, `/uploads/sign?url=${publicUrl}`)
  const stored = Buffer.from(await (await fetch(new URL(url, origin))).arrayBuffer())
  assert.equal(stored.includes('Exif'), false)
  // Guards the check above, which an empty or failed answer would pass as well: the stored file
  // must still be a JPEG.
  assert.equal(stored.includes('JFIF'), true)
})
