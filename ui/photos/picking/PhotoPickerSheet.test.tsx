/*
 * Drives the whole sheet by its spoken labels, over a mocked media library of four photos.
 * `Picker` plays the parent: it owns `visible` and really hides the sheet on close, while
 * `onPicked` and `onClose` record what came out. Each test opens the sheet through `open`, which
 * waits for the library to be read before anything is pressed.
 */
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native'
import { requestPermissionsAsync } from 'expo-media-library'
import { useState } from 'react'

import { Phone } from '@/test/Phone'

import { PhotoPickerSheet } from './PhotoPickerSheet'

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with `mock`. The array is read when `exe` runs, so tests may change it before
 * opening.
 */
const mockLibrary: { id: string; getUri: () => Promise<string> }[] = []

jest.mock('expo-media-library', () => {
  // Each step returns the query itself, so any chain works; filters, order and limit have no
  // effect here.
  class Query {
    eq = () => this
    orderBy = () => this
    limit = () => this
    exe = async () => mockLibrary
  }
  return {
    Asset: class {},
    AssetField: {},
    MediaType: {},
    Query,
    requestPermissionsAsync: jest.fn(async () => ({ granted: true })),
  }
})

beforeEach(() => {
  // Emptied in place, since the mock holds on to this very array; it also undoes a test that
  // swapped an entry.
  mockLibrary.length = 0
  for (const id of ['1', '2', '3', '4']) mockLibrary.push({ id, getUri: async () => `file:///${id}.jpg` })
})

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

type Props = Partial<Parameters<typeof PhotoPickerSheet>[0]>

const onPicked = jest.fn()
const onClose = jest.fn()
// Clears the recorded calls but keeps the implementations, so access stays granted by default.
afterEach(() => jest.clearAllMocks())

function Picker(props: Props) {
  const [visible, setVisible] = useState(true)
  const close = () => {
    onClose()
    setVisible(false)
  }
  // Answers that no photo came, so the sheet stays open unless a test passes its own source.
  const source = async () => false
  return (
    <PhotoPickerSheet
      visible={visible}
      onClose={close}
      onPicked={onPicked}
      onCamera={source}
      onGallery={source}
      onFiles={source}
      {...props}
    />
  )
}

const open = async (props: Props = {}) => {
  render(<Picker {...props} />, { wrapper: Phone })
  // Lets the pending promises settle: first the list of photos, then each tile's address, without
  // which the tiles are disabled.
  await act(async () => {})
}
const press = (name: string) => userEvent.press(screen.getByLabelText(name))

test('picks a single photo by one tap', async () => {
  await open()
  await press('Фото 2')
  expect(onPicked).toHaveBeenCalledWith(['file:///2.jpg'], undefined)
  expect(onClose).toHaveBeenCalledTimes(1)
})

test('numbers several photos in their order, takes no more than the limit, and sends them with a caption', async () => {
  await open({ limit: 3, withCaption: true })
  // 1, 3 and 2 fill the limit of three, so the press on 4 is ignored.
  for (const photo of ['Фото 1', 'Фото 3', 'Фото 2', 'Фото 4']) await press(photo)
  expect(screen.getByLabelText('Фото 4')).not.toBeChecked()

  // Dropping 1 leaves 3, 2 and makes room; 4 then joins at the end.
  await press('Фото 1')
  await press('Фото 4')
  fireEvent.changeText(screen.getByLabelText('Подпись'), ' У реки ')
  await press('Отправить 3')
  expect(onPicked).toHaveBeenCalledWith(['file:///3.jpg', 'file:///2.jpg', 'file:///4.jpg'], 'У реки')
})

test('keeps the caption while the only photo is changed for another', async () => {
  await open({ limit: 2, withCaption: true })
  await press('Фото 1')
  fireEvent.changeText(screen.getByLabelText('Подпись'), 'У реки')
  // With nothing chosen the caption row disappears, but its text lives in the picker's state and
  // comes back with the next photo.
  await press('Фото 1')
  await press('Фото 2')
  await press('Отправить 1')
  expect(onPicked).toHaveBeenCalledWith(['file:///2.jpg'], 'У реки')
})

test('sends no blank caption', async () => {
  await open({ limit: 2, withCaption: true })
  await press('Фото 1')
  fireEvent.changeText(screen.getByLabelText('Подпись'), '  ')
  await press('Отправить 1')
  expect(onPicked).toHaveBeenCalledWith(['file:///1.jpg'], undefined)
})

test('a photo that cannot be read cannot be picked', async () => {
  mockLibrary[0] = { id: '1', getUri: () => Promise.reject(new Error('gone')) }
  await open()
  expect(screen.getByLabelText('Фото 1')).toBeDisabled()
})

test('without access it still offers the camera, the gallery and files', async () => {
  // Refuses only the next request, so later tests have access again.
  jest.mocked(requestPermissionsAsync).mockResolvedValueOnce({ granted: false } as never)
  await open()
  expect(screen.getByText(/^Нет доступа к галерее/)).toBeOnTheScreen()
  for (const source of ['Камера', 'Галерея', 'Файл']) expect(screen.getByLabelText(source)).toBeEnabled()
})

test('runs one source at a time, and closes only when it got a photo', async () => {
  // Holds the resolvers of the gallery's promises, so the test decides when that source ends.
  const answers: ((gotPhoto: boolean) => void)[] = []
  const onGallery = jest.fn(() => new Promise<boolean>(resolve => answers.push(resolve)))
  const onFiles = jest.fn(async () => true)
  await open({ onGallery, onFiles })

  await press('Все фото')
  await press('Файл')
  expect(onFiles).not.toHaveBeenCalled()

  // A false answer frees the sheet for another source without closing it.
  await act(async () => answers[0]?.(false))
  expect(onClose).not.toHaveBeenCalled()
  await press('Файл')
  expect(onClose).toHaveBeenCalledTimes(1)
})
