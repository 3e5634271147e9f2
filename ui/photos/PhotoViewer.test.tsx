/*
 * Opens the viewer and checks where it starts, what taps do and how saving ends. Photos are plain
 * addresses, the gallery is a mock, and downloads go through a replaced `createDownloadTask` whose
 * end each saving test decides. Gestures are fired by test id, and results are read from the
 * counter, the list's props, the mocks' calls and the toasts.
 */
import 'react-native-gesture-handler/jestSetup'

import { act, render, screen, userEvent } from '@testing-library/react-native'
import { File } from 'expo-file-system'
import { Asset, requestPermissionsAsync } from 'expo-media-library'
import { FlatList } from 'react-native'
import { State } from 'react-native-gesture-handler'
import { fireGestureHandler, getByGestureTestId } from 'react-native-gesture-handler/jest-utils'

import { Phone } from '@/test/Phone'
import { toasts } from '@/test/steps'

import { PhotoViewer } from './PhotoViewer'

jest.mock('expo-media-library', () => ({
  Asset: { create: jest.fn(async () => ({})) },
  requestPermissionsAsync: jest.fn(async () => ({ granted: true })),
}))

const PHOTO = 'file:///1.jpg'
const PHOTOS = Array.from({ length: 15 }, (_, index) => `file:///${index + 1}.jpg`)
const onClose = jest.fn()

// Forgets the calls but keeps what the mocks answer, so access stays granted from one test to the
// next.
beforeEach(() => jest.clearAllMocks())

/**
 * The empty `act` lets promises started by the first render settle before a test looks at the
 * screen.
 */
const open = async (props: Partial<Parameters<typeof PhotoViewer>[0]>) => {
  render(<PhotoViewer visible onClose={onClose} {...props} />, { wrapper: Phone })
  await act(async () => {})
}

// Blank addresses are dropped before counting: the second row has 16 entries but 15 photos, and an
// unknown address falls back to index 0.
test.each([
  ['the pressed one', { urls: PHOTOS, publicUrl: PHOTOS[12] }, '13 / 15'],
  ['the first when the pressed one is not among them', { urls: ['', ...PHOTOS], publicUrl: 'file:///x.jpg' }, '1 / 15'],
  ['a single one without a counter', { urls: [''], publicUrl: PHOTO }, null],
])('opens at %s', async (_name, props, counter) => {
  await open(props)
  // The counter's children are an array such as 13, " / ", 15, hence the join; without a counter
  // the result is null.
  expect(screen.queryByText(/ \/ /)?.props.children.join('') ?? null).toBe(counter)
})

describe('a tap', () => {
  const tap = async (gesture: string) => {
    fireGestureHandler(getByGestureTestId(gesture), [
      { state: State.BEGAN },
      { state: State.ACTIVE },
      { state: State.END },
    ])
    await act(() => jest.advanceTimersByTimeAsync(1000))
  }
  const canSwipe = () => screen.UNSAFE_getByType(FlatList).props.scrollEnabled

  beforeEach(() => jest.useFakeTimers())
  afterEach(() => jest.useRealTimers())

  // The first double tap zooms in, which stops both closing and paging; the second zooms out and
  // brings both back.
  test('closes the viewer only while the photo is not zoomed', async () => {
    await open({ publicUrl: PHOTO })
    await tap('photo-double-tap')
    await tap('photo-tap')
    expect(onClose).not.toHaveBeenCalled()
    expect(canSwipe()).toBe(false)

    await tap('photo-double-tap')
    expect(canSwipe()).toBe(true)
    await tap('photo-tap')
    expect(onClose).toHaveBeenCalledTimes(1)
  })
})

describe('saving', () => {
  /** How the download ends. */
  const download = jest.fn<Promise<void>, []>()
  // Found by test id, since the label changes while saving runs.
  const save = () => userEvent.press(screen.getByTestId('photo-save'))

  beforeEach(async () => {
    download.mockResolvedValue()
    jest.spyOn(File, 'createDownloadTask').mockImplementation((_url, target) => {
      const downloadAsync = async () => {
        await download()
        const file = target as File
        file.write('picture')
        return file
      }
      return { downloadAsync } as ReturnType<typeof File.createDownloadTask>
    })
    await open({ publicUrl: 'https://photos.ru/1.jpg' })
    // Drops the calls made while the viewer opened, so the tests count only downloads begun by the
    // button; the answer set above remains.
    download.mockClear()
  })

  test('puts the photo into the gallery, once for impatient presses', async () => {
    let finish = () => {}
    // Holds the download open until `finish` is called, so the second press falls into a save
    // still running.
    download.mockReturnValue(new Promise(resolve => (finish = resolve)))
    await save()
    expect(screen.getByText('Сохраняем…')).toBeOnTheScreen()
    await save()
    await act(async () => finish())
    expect(jest.mocked(Asset.create).mock.calls).toEqual([[expect.stringMatching(/\/vl-photo-\d+\.jpg$/)]])
    expect(toasts()).toEqual(['Сохранено в галерею'])
    expect(screen.getByText('Сохранить')).toBeOnTheScreen()
  })

  test('saves nothing when the service refuses the photo', async () => {
    download.mockRejectedValue(new Error('HTTP 404'))
    await save()
    expect(Asset.create).not.toHaveBeenCalled()
    expect(toasts()).toEqual(['Не удалось сохранить. Проверьте связь или нажмите «Поделиться».'])
  })

  test('downloads nothing without access to the gallery', async () => {
    // Refuses once only: later calls get the granted answer again.
    jest.mocked(requestPermissionsAsync).mockResolvedValueOnce({ granted: false } as never)
    await save()
    expect(download).not.toHaveBeenCalled()
    expect(toasts()).toEqual([
      'Нет доступа к галерее. Разрешите сохранение фото в настройках или нажмите «Поделиться».',
    ])
  })
})
