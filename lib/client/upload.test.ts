import { File, type UploadOptions } from 'expo-file-system'

import { wipeDevice } from '../account/deviceWipe'
import { API_BASE_URL } from './config'
import { clearToken, setToken } from './token'
import { uploadImage, type UploadKind } from './upload'

/** Pictures have their size in their name: "4000x3000.jpg". Others can't be opened. */
jest.mock('expo-image-manipulator', () => ({
  SaveFormat: { JPEG: 'jpeg' },
  ImageManipulator: {
    manipulate(uri: string) {
      // A name without a size leaves the width undefined. Rendering then throws, which is how
      // "broken.webp" comes to be sent as it is.
      let [width, height] = /(\d+)x(\d+)/.exec(uri)?.slice(1).map(Number) ?? []
      return {
        resize(wanted: { width?: number; height?: number }) {
          // The other side follows in proportion: 4000x3000 with a wanted width of 512 gives a
          // scale of 0.128, and so a height of 384.
          const scale = wanted.width ? wanted.width / width! : wanted.height! / height!
          ;[width, height] = [width! * scale, height! * scale]
        },
        async renderAsync() {
          if (!width) throw new Error('not a picture')
          const saveAsync = async ({ compress }: { compress: number }) => ({ uri: `${width}x${height}@${compress}` })
          return { width, height, saveAsync }
        },
      }
    },
  },
}))

const send = jest.fn<{ status: number; body: string }, [file: string, url: string, headers: object]>()

beforeEach(async () => {
  jest.spyOn(File.prototype, 'upload').mockImplementation(async function (
    this: File,
    url: string,
    options?: UploadOptions,
  ) {
    return { ...send(this.uri.replace(/^.*\//, ''), url, options!.headers!), headers: {} }
  })
  // Both fields are filled, so the expected link also proves that `publicUrl` goes before `url`.
  send.mockReset().mockReturnValue({ status: 200, body: '{"publicUrl":"https://a.ru/1","url":"old"}' })
  await setToken('secret')
})

// A PNG within its limit keeps its file, while a JPEG or HEIC is rewritten even when it needs no
// shrinking. Files that aren't photos pass untouched, whatever size their name tells.
test.each<[string, UploadKind | undefined, string, string]>([
  ['4000x3000.jpg', 'avatar', '512x384@0.82', 'image/jpeg'],
  ['3000x4000.png', 'message', '1536x2048@0.82', 'image/jpeg'],
  ['2048x1000.PNG', 'activity', '2048x1000.PNG', 'image/png'],
  ['800x600.heic', 'activity', '800x600@0.82', 'image/jpeg'],
  ['512x512.jpeg', 'avatar', '512x512@0.82', 'image/jpeg'],
  ['800x600.webp', 'message', '800x600@0.82', 'image/jpeg'],
  ['broken.webp', 'activity', 'broken.webp', 'image/jpeg'],
  ['ticket.PDF', undefined, 'ticket.PDF', 'application/pdf'],
  ['9000x9000.docx', undefined, '9000x9000.docx', 'application/octet-stream'],
])('sends %s for %s as %s, %s', async (file, kind, sentFile, contentType) => {
  expect(await uploadImage(`file:///cache/${file}`, kind)).toBe('https://a.ru/1')
  expect(send).toHaveBeenCalledWith(sentFile, `${API_BASE_URL}/uploads/direct?kind=${kind ?? 'document'}`, {
    'Content-Type': contentType,
    Authorization: 'Bearer secret',
  })
})

test('sends no token when there is none, and reads the older answer', async () => {
  await clearToken()
  send.mockReturnValue({ status: 201, body: '{"url":"https://a.ru/2"}' })
  expect(await uploadImage('file:///cache/a.pdf')).toBe('https://a.ru/2')
  expect(send.mock.calls[0]![2]).toEqual({ 'Content-Type': 'application/pdf' })
})

test.each([
  [413, '{"error":{}}', 'upload failed: HTTP 413'],
  [200, '{}', 'upload: no url in response'],
  [200, '<html>', 'JSON'],
])('an answer %d %s fails', async (status, body, message) => {
  send.mockReturnValue({ status, body })
  await expect(uploadImage('file:///cache/a.pdf')).rejects.toThrow(message)
})

test.each([200, 401])('an upload that outlasts the session gives neither a link nor a failure: %i', async status => {
  send.mockReturnValueOnce({ status, body: '{"url":"/former"}' })
  const settled = jest.fn()
  // One mock takes both outcomes, so a single check covers the link and the failure.
  uploadImage('file:///ticket.pdf').then(settled, settled)
  await wipeDevice()
  // Waiting for a second upload gives the first one time to settle, if it were going to.
  await uploadImage('file:///next.pdf')
  expect(send).toHaveBeenCalledTimes(2)
  expect(settled).not.toHaveBeenCalled()
})
