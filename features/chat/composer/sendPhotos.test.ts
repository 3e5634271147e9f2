import { sendPhotos } from './sendPhotos'

jest.mock('@/lib/client/upload', () => ({
  uploadImage: async (uri: string) => (uri === 'broken' ? Promise.reject(new Error('upload failed')) : `/${uri}`),
}))

test('the caption goes with the first photo only, and a failure stops the rest', async () => {
  const sendMessage = jest.fn()
  await expect(sendPhotos(sendMessage, ['a', 'b', 'broken', 'c'], 'Закат')).rejects.toThrow()
  expect(sendMessage.mock.calls.map(([text, url]) => [text, url])).toEqual([
    ['Закат', '/a'],
    ['', '/b'],
  ])
})
