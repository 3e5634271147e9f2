/** Files that the app keeps in the phone's cache folder, and the way of whole files to and from the network. */
import { Directory, File, Paths } from 'expo-file-system'

import type { StoredFile, UploadAnswer } from './storedFile'

/** Ends with "/". A file's path is this, its folders and its name. */
export const CACHE_FOLDER = Paths.cache.uri.replace(/\/*$/, '/')

/** How the address of a local file begins. */
export const LOCAL_SCHEME = 'file://'

/** The address under which pictures, uploads and other apps take a kept file; null when it is missing or empty. */
export const openFile = async (path: string): Promise<string | null> => (new File(path).size > 0 ? path : null)

/** Left to itself, an iPhone hands files to a slow service that waits for a network instead of failing. */
const FAILING_AT_ONCE = { sessionType: 'foreground' } as const

/** Downloads into the path, with any missing folder. The file appears there once it is whole. */
export async function downloadFile(url: string, path: string): Promise<string> {
  const partial = new File(`${path}.part`)
  partial.parentDirectory.create({ intermediates: true, idempotent: true })
  try {
    // As a task: the module's plain download holds up the phone's other modules until the last byte.
    await File.createDownloadTask(url, partial, FAILING_AT_ONCE).downloadAsync()
    if (!partial.size) throw new Error('download: empty answer')
    await partial.move(new File(path), { overwrite: true })
    return path
  } catch (error) {
    if (partial.exists) partial.delete()
    throw error
  }
}

export const deleteFile = async (path: string): Promise<void> => new File(path).delete()

/** With everything in it. */
export const deleteFolder = async (folder: string): Promise<void> => new Directory(folder).delete()

export const folderSize = async (folder: string): Promise<number> => new Directory(folder).size ?? 0

export const listFolder = async (folder: string): Promise<StoredFile[]> =>
  new Directory(folder)
    .list()
    .filter(entry => entry instanceof File)
    .map(file => ({ path: folder + file.name, size: file.size, modifiedAt: file.lastModified ?? 0 }))

/** A name that tells by its ending what a picked file is. */
export const fileNameOf = async (uri: string): Promise<string> => uri

/** Posts the file's bytes as the whole body. */
export const uploadFile = (uri: string, url: string, headers: Record<string, string>): Promise<UploadAnswer> =>
  new File(uri).upload(url, { headers, ...FAILING_AT_ONCE })
