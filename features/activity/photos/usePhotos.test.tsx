/*
 * Checks when adding a photo counts as a failure and what the list holds afterwards. The hook runs
 * against the test service, while the picker and the file upload are replaced by mocks that
 * succeed unless a test says otherwise. Between picking and showing lie three requests, the
 * upload, the post and a read of the list, and the tests break one or the other.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'
import { File } from 'expo-file-system'
import { launchImageLibraryAsync, requestMediaLibraryPermissionsAsync } from 'expo-image-picker'
import { ToastAndroid } from 'react-native'

import { API_BASE_URL } from '@/lib/client/config'
import { activityOf } from '@/test/activity'
import { meetingId, useTestService } from '@/test/service'

import { usePhotos } from './usePhotos'

jest.mock('expo-image-picker', () => ({
  requestMediaLibraryPermissionsAsync: jest.fn(async () => ({ granted: true })),
  launchImageLibraryAsync: jest.fn(async () => ({ assets: [{ uri: 'file:///photo.png' }] })),
}))

const service = useTestService()
const url = `${API_BASE_URL}/uploads/photo.png`
const activity = activityOf({ id: meetingId('sad'), status: 'completed' })

/**
 * Waits for the first read, so that a refusal set up afterwards hits only the later ones.
 */
async function openPhotos() {
  const { result } = renderHook(() => usePhotos(activity))
  await waitFor(() => expect(result.current.state).toBe('ready'))
  return result
}

beforeEach(async () => {
  jest.mocked(ToastAndroid.show).mockClear()
  jest
    .spyOn(File.prototype, 'upload')
    .mockResolvedValue({ status: 200, body: JSON.stringify({ publicUrl: url }), headers: {} })
  await service.signInAs('masha')
})

// The post goes through, so the new photo has to be put into the list without reading it again.
test('an added photo is no failure when only the list can’t be read', async () => {
  const photos = await openPhotos()
  service.refuse('GET /activities/*/photos', { status: 503 })
  await act(() => photos.current.add())
  expect(photos.current.list.at(-1)?.url).toBe(url)
  expect(photos.current.adding).toBe(false)
  expect(ToastAndroid.show).not.toHaveBeenCalled()
})

test('what others have added meanwhile stays, though the list can’t be read again', async () => {
  // Becomes the function that ends the upload once that has begun, which lets the test change
  // things in between.
  let arrive = () => {}
  jest.spyOn(File.prototype, 'upload').mockImplementationOnce(async () => {
    await new Promise<void>(resolve => (arrive = resolve))
    return { status: 200, body: JSON.stringify({ publicUrl: url }), headers: {} }
  })
  const { result, rerender } = renderHook(usePhotos, { initialProps: activity })
  act(() => void result.current.add())
  await waitFor(() => expect(result.current.adding).toBe(true))
  await service.act('anya', `POST /activities/${activity.id}/photos`, { url: '/uploads/scene-park.png' })
  // A copy with the same content is still a new record to the hook, which makes it read the list
  // again and find the photo from anya.
  rerender({ ...activity })
  await waitFor(() => expect(result.current.list).toHaveLength(1))
  service.refuse('GET /activities/*/photos', { status: 503 })
  // The upload ends only now, with the list refused. The result must be added to the one photo
  // read meanwhile, not to the empty list from when the upload began, hence 2.
  await act(async () => arrive())
  await waitFor(() => expect(result.current.adding).toBe(false))
  expect(result.current.list).toHaveLength(2)
})

test('nor is one whose answer got lost', async () => {
  const photos = await openPhotos()
  // The service has stored the photo but its answer is cut off. The hook then looks for the
  // address in the list, and must neither report a failure nor show the photo twice.
  service.refuse('POST /activities/*/photos', { cut: 'answer' })
  await act(() => photos.current.add())
  expect(photos.current.list.filter(photo => photo.url === url)).toHaveLength(1)
  expect(ToastAndroid.show).not.toHaveBeenCalled()
})

test('a photo that did not arrive is one', async () => {
  const photos = await openPhotos()
  service.refuse('POST /activities/*/photos', { status: 503 })
  await act(() => photos.current.add())
  expect(photos.current.list.map(photo => photo.url)).not.toContain(url)
  expect(ToastAndroid.show).toHaveBeenCalledWith('Не удалось добавить фото. Попробуйте ещё раз.', 0)
})

// The picker's earlier calls are cleared first, as the mock is shared with the tests above.
test('without permission nothing happens', async () => {
  jest.mocked(requestMediaLibraryPermissionsAsync).mockResolvedValueOnce({ granted: false } as never)
  jest.mocked(launchImageLibraryAsync).mockClear()
  const photos = await openPhotos()
  await act(() => photos.current.add())
  expect(launchImageLibraryAsync).not.toHaveBeenCalled()
  expect(ToastAndroid.show).not.toHaveBeenCalled()
})
