/*
 * Runs pictures and faces on fake time with downloads that end only when a test says so. A test
 * usually renders, lets a download through with `finish`, then fires the image's `load` or `error`
 * by hand, as nothing is really drawn here. The count in `started` tells a new download from a
 * picture taken from the cache.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { File } from 'expo-file-system'
import { Image } from 'expo-image'

import { clearMediaCache } from '@/lib/storage/mediaCache'
import { setAppState, setConnected } from '@/test/comings'

import { Avatar } from '../faces/Avatar'
import { RemoteImage } from './RemoteImage'

const PHOTO = 'https://photos.ru/1.jpg'
const OTHER_PHOTO = 'https://photos.ru/2.jpg'

/** Downloads that a test has not let through yet, by address. */
let pending: Record<string, () => void>
const started = jest.fn<void, [url: string]>()

beforeEach(async () => {
  jest.useFakeTimers()
  pending = {}
  started.mockClear()
  // A file left by an earlier test would be drawn without a download, and the counts would be off.
  await clearMediaCache()
  jest.spyOn(File, 'createDownloadTask').mockImplementation((url, target) => {
    started(url)
    const downloadAsync = () =>
      new Promise<File>(resolve => {
        // Keyed by address, so a repeated download of the same picture replaces the entry of the
        // one before.
        pending[url] = () => {
          const file = target as File
          file.write('picture')
          resolve(file)
        }
      })
    return { downloadAsync } as ReturnType<typeof File.createDownloadTask>
  })
})
afterEach(() => jest.useRealTimers())

const settle = () => act(() => jest.advanceTimersByTimeAsync(0))
/**
 * The first `settle` lets the component get as far as asking for the download, or there would be
 * no entry to call; the second brings the file to the screen.
 */
const finish = async (url: string) => {
  await settle()
  pending[url]!()
  await settle()
}
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
const picture = () => screen.UNSAFE_queryByType(Image)
const retry = () => screen.queryByRole('button', { name: 'Повторить загрузку' })

test('fetches a picture that does not appear once more, then offers to try again', async () => {
  const onLoad = jest.fn()
  render(<RemoteImage publicUrl={PHOTO} onLoad={onLoad} />)
  await finish(PHOTO)
  expect(picture()).toBeTruthy()

  // No `load` came within the 12 seconds, so the picture is dropped and fetched by force, which
  // works once per attempt.
  await wait(12_000)
  expect(started).toHaveBeenCalledTimes(2)
  expect(picture()).toBeNull()
  await finish(PHOTO)
  // The clock starts again when the second file is there: one millisecond short of 12 seconds
  // nothing is offered yet.
  await wait(11_999)
  expect(retry()).toBeNull()
  await wait(1)
  expect(started).toHaveBeenCalledTimes(2)

  // A press gives a fresh attempt, with its own automatic refetch.
  fireEvent.press(retry()!)
  await finish(PHOTO)
  expect(started).toHaveBeenCalledTimes(3)
  fireEvent(picture()!, 'load')
  // Once loaded, the picture has no clock running, however long it stays.
  await wait(60_000)
  expect(picture()).toBeTruthy()
  expect(onLoad).toHaveBeenCalledTimes(1)
})

// The new address mounts a new picture, and the answer to the old one is ignored.
test('never draws the picture of before, however late it comes', async () => {
  render(<RemoteImage publicUrl={PHOTO} />)
  await settle()
  screen.rerender(<RemoteImage publicUrl={OTHER_PHOTO} />)
  await finish(PHOTO)
  expect(picture()).toBeNull()
  await finish(OTHER_PHOTO)
  expect(picture()).toBeTruthy()
})

test('a face keeps its letters until the photo is there, and when it fails', async () => {
  render(<Avatar name="Анна" avatarUrl={PHOTO} />)
  const letters = () => screen.queryByText('А', { includeHiddenElements: true })
  expect(letters()).toBeTruthy()
  await finish(PHOTO)
  // The file is known by now but not yet drawn, so the letters still lie under the image.
  expect(letters()).toBeTruthy()
  fireEvent(picture()!, 'load')
  expect(letters()).toBeNull()

  screen.rerender(<Avatar name="Анна" avatarUrl={OTHER_PHOTO} />)
  await finish(OTHER_PHOTO)
  fireEvent(picture()!, 'error')
  expect(letters()).toBeTruthy()
  // With letters to fall back on, a failure shows no button.
  expect(retry()).toBeNull()
})

test.each([
  ['the network', () => [false, true].forEach(setConnected)],
  ['the user', () => (['background', 'active'] as const).forEach(setAppState)],
])('a face that failed to load is loaded again when %s is back', async (_who, comeBack) => {
  render(<Avatar name="Анна" avatarUrl={PHOTO} />)
  await finish(PHOTO)
  fireEvent(picture()!, 'error')
  // Time alone doesn't bring a new attempt; only the return does.
  await wait(60_000)
  expect(started).toHaveBeenCalledTimes(1)
  act(comeBack)
  await finish(PHOTO)
  expect(picture()).toBeTruthy()
})

// Initials go first, cut to two capitals; blank ones give way to the first letter of the trimmed
// name, and a blank name to a question mark.
test.each([
  [{ initials: 'абв', name: 'Вера' }, 'АБ'],
  [{ initials: '', name: '  вера' }, 'В'],
  [{ name: '  ' }, '?'],
  [{}, '?'],
])('%j is shown as %s', (person, letters) => {
  render(<Avatar {...person} />)
  expect(screen.getByText(letters, { includeHiddenElements: true })).toBeTruthy()
})

// The error throws the stored file away, so the second mount has to download again: two starts,
// not one.
test('a face whose stored photo is broken gets it anew when it is shown again', async () => {
  const { unmount } = render(<Avatar name="Анна" avatarUrl={PHOTO} />)
  await finish(PHOTO)
  fireEvent(picture()!, 'error')
  unmount()
  render(<Avatar name="Анна" avatarUrl={PHOTO} />)
  await finish(PHOTO)
  expect(started).toHaveBeenCalledTimes(2)
  expect(picture()).toBeTruthy()
})
