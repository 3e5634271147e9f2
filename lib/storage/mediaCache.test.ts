/*
 * Runs the media cache against faked signing requests and a faked download task, while the copies
 * are written through the file API and checked there. The module keeps its links, its remembered
 * files and its once-only trim between calls, so all of that is reset before each test. A picture
 * passes through signing, download and the memo, and the tests break off or repeat that path at
 * different points. The last ones cover what a clearing and a trim leave behind.
 */
import { Directory, File } from 'expo-file-system'

import { fakeRequests } from '@/test/fakeRequests'

import { API_BASE_URL } from '../client/config'
import { CACHE_FOLDER } from '../device/files/files'
import { DAY_MS } from '../durations'
import {
  cachedMedia,
  clearMediaCache,
  clearMediaMemo,
  clearSignedMedia,
  peekMedia,
  signMedia,
  trimMediaCache,
} from './mediaCache'

const FOLDER = `${CACHE_FOLDER}media/`
const FACE = `${API_BASE_URL}/uploads/face.png`
const SIGNED = 'https://files.ru/signed'

let requests: ReturnType<typeof fakeRequests>
/**
 * Queues one signing answer for each link. A test that loads a picture repeatedly often needs just
 * one, because the signed link is remembered.
 */
const sign = (...urls: string[]) => requests.next(...urls.map(url => ({ status: 200, text: JSON.stringify({ url }) })))

/** What the next downloads bring: a text, or a failure. */
const download = jest.fn<Promise<string>, [url: string]>()
const files = () => new Directory(FOLDER).list().map(file => file.uri.replace(FOLDER, ''))

beforeEach(async () => {
  requests = fakeRequests()
  download.mockReset().mockResolvedValue('picture')
  jest.spyOn(File, 'createDownloadTask').mockImplementation((url, target) => {
    const downloadAsync = async () => {
      const file = target as File
      // The partial text is on disk before the download settles, so a failing one leaves something
      // behind that must not pass for a copy.
      file.write('half a pic')
      file.write(await download(url))
      return file
    }
    return { downloadAsync } as ReturnType<typeof File.createDownloadTask>
  })
  // Clearing the cache does not touch the signed links, so they are dropped separately.
  clearSignedMedia()
  await clearMediaCache()
})

test('downloads a picture once for all who show it, and then has it at hand', async () => {
  sign(SIGNED)
  // The first call registers its fetch before it gives up control, so the second finds it and
  // waits for the same one.
  const [first, second] = await Promise.all([cachedMedia(FACE, 96), cachedMedia(FACE, 96)])
  expect(first).toBe(second)
  expect(first).toMatch(/^file:.*\/media\/[\da-f]{1,8}-\d+\.png$/)
  expect(requests.sent.map(({ url }) => url)).toEqual([
    `${API_BASE_URL}/uploads/sign?url=${encodeURIComponent(FACE)}&w=96`,
  ])
  expect(peekMedia(FACE, 96)).toBe(first)
  expect(peekMedia(FACE)).toBeNull()

  // With the memo gone, the answer has to come from the file in the folder, and the download count
  // stays at one.
  clearMediaMemo()
  expect(await cachedMedia(FACE, 96)).toBe(first)
  expect(download.mock.calls).toEqual([[SIGNED]])
})

// The part after the dash is the length of the key, and a width belongs to the key: 17 characters
// and "#96" make 20. An ending counts only at the end of the address or before "?", so ".png#x"
// falls back to jpg.
test.each([
  ['http://a.ru/a.PNG?x=1', undefined, '4b687821-21.png'],
  ['http://a.ru/a.png#x', undefined, '6106b16f-19.jpg'],
  ['http://a.ru/a.png', 96, '9525879e-20.png'],
  ['http://a.ru/a.jpeg', undefined, '968b53c3-18.jpeg'],
])('names the file of %s (%s) by its FNV-1a hash', async (url, width, name) => {
  expect(await cachedMedia(url, width)).toBe(FOLDER + name)
})

test('downloads anew what is empty, or when forced to', async () => {
  sign(SIGNED)
  const path = (await cachedMedia(FACE))!
  new File(path).write('')
  // Otherwise the remembered path would be answered without a look at the emptied file.
  clearMediaMemo()
  await cachedMedia(FACE)
  expect(new File(path).textSync()).toBe('picture')
  download.mockResolvedValue('newer picture')
  await cachedMedia(FACE, undefined, true)
  expect(new File(path).textSync()).toBe('newer picture')
})

test('shows the picture from the network when there is no copy, and tries again next time', async () => {
  sign(SIGNED)
  // The first download fails and the second brings an empty file. Both times the remote link is
  // shown but not remembered, so the third call downloads again and gets the default picture.
  download.mockRejectedValueOnce(new Error('HTTP 404')).mockResolvedValueOnce('')
  expect(await cachedMedia(FACE)).toBe(SIGNED)
  expect(await cachedMedia(FACE)).toBe(SIGNED)
  expect(files()).toEqual([])
  expect(await cachedMedia(FACE)).toMatch(/^file:/)
})

test('leaves addresses alone that need no copy or no signature', async () => {
  expect(await cachedMedia('file:///photo.jpg')).toBe('file:///photo.jpg')
  expect(await cachedMedia('')).toBeNull()
  expect(await signMedia('https://b.ru/1.jpg')).toBe('https://b.ru/1.jpg')
  expect(requests.sent).toHaveLength(0)
})

test('signs a link again after 45 minutes', async () => {
  jest.useFakeTimers()
  sign('1', '2')
  expect([await signMedia(FACE), await signMedia(FACE)]).toEqual(['1', '1'])
  // 2,700,000 ms are exactly 45 minutes. A link is good only while it is younger than that, so it
  // has just run out.
  jest.setSystemTime(Date.now() + 2_700_000)
  expect(await signMedia(FACE)).toBe('2')
  jest.useRealTimers()
})

test('has nothing to show when the service signs nothing', async () => {
  // A refusal and an answer without a link both give null. Nothing is remembered of either, so the
  // second call asks again.
  requests.next({ status: 404 }, { status: 200, text: '{}' })
  expect([await cachedMedia(FACE), await cachedMedia(FACE)]).toEqual([null, null])
})

/**
 * Clears the cache while a download is under way, and answers a function that lets the picture
 * arrive and waits until the load has dealt with it.
 */
async function clearWhileLoading() {
  sign(SIGNED)
  let arrive = (_picture: string) => {}
  download.mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
  const loading = cachedMedia(FACE)
  // The clearing has to fall after the download's start, so this yields until the download has
  // been asked for.
  while (download.mock.calls.length === 0) await Promise.resolve()
  await clearMediaCache()
  return async () => {
    arrive('picture')
    await loading
  }
}

test('keeps nothing that arrives after everything was cleared', async () => {
  const arrive = await clearWhileLoading()
  // The late picture gets a folder to land in, so the empty list below shows that it was deleted.
  new Directory(FOLDER).create()
  await arrive()
  expect(files()).toEqual([])
  expect(peekMedia(FACE)).toBeNull()
})

test('what arrives late leaves the next user’s copy alone', async () => {
  const arrive = await clearWhileLoading()
  // The clearing put a new map of fetches in place, so this starts a download of its own to the
  // same path. Its remembered file is what keeps the late fetch from deleting it.
  const path = (await cachedMedia(FACE))!
  await arrive()
  expect(new File(path).textSync()).toBe('picture')
})

test('deletes the copies of what was picked more than a day ago', async () => {
  const [old, recent] = ['ImageManipulator/a.jpg', 'ImagePicker/b.jpg'].map(name => new File(CACHE_FOLDER + name))
  for (const file of [old!, recent!]) file.create({ intermediates: true })
  // The recent file is exactly a day old and stays, as only more than a day counts. The other was
  // created before it.
  const now = jest.spyOn(Date, 'now').mockReturnValue(recent!.lastModified! + DAY_MS)
  await trimMediaCache()
  now.mockRestore()
  expect([old!.exists, recent!.exists]).toEqual([false, true])
})

test('deletes the oldest pictures above 200 MB, once per process', async () => {
  const oldest = (await cachedMedia('https://b.ru/old.jpg'))!
  const add = (name: string, megabytes: number) =>
    new File(FOLDER + name).write(new Uint8Array(megabytes * 1024 * 1024))
  // With the few bytes of the old picture this is just over 250 MB. Deleting that picture and
  // 1.jpg leaves exactly 200 MB, which is allowed, so the trim stops there.
  add('1.jpg', 50)
  add('2.jpg', 100)
  add('3.jpg', 100)
  await trimMediaCache()
  expect(files()).toEqual(['2.jpg', '3.jpg'])
  expect(peekMedia('https://b.ru/old.jpg')).toBeNull()
  expect(new File(oldest).exists).toBe(false)

  // 210 MB are too many again, but this process has already trimmed.
  add('4.jpg', 10)
  await trimMediaCache()
  expect(files()).toHaveLength(3)
})
