/*
 * Checks what `pickImageFile` gives for a picked image, for a cancelled pick and for a picker
 * module that fails to load.
 */
import { getDocumentAsync } from 'expo-document-picker'

import { pickImageFile } from './pickImageFile'

jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }))

test('gives the copy of the picked image, and nothing when the person backs out', async () => {
  jest.mocked(getDocumentAsync).mockResolvedValue({
    canceled: false,
    assets: [{ uri: 'file:///cache/cat.jpg', name: 'cat.jpg', lastModified: 0 }],
  })
  await expect(pickImageFile()).resolves.toBe('file:///cache/cat.jpg')

  jest.mocked(getDocumentAsync).mockResolvedValue({ canceled: true, assets: null })
  await expect(pickImageFile()).resolves.toBeNull()
})

test('says so when the installed app cannot pick files', async () => {
  // Drops the module loaded earlier. `doMock` isn't hoisted as `jest.mock` is, so its throwing
  // factory reaches just what is required from here on.
  jest.resetModules()
  jest.doMock('expo-document-picker', () => {
    throw new Error('no native module')
  })
  await expect(pickImageFile()).rejects.toThrow('Выбор файлов недоступен в этой сборке — обновите приложение')
})
