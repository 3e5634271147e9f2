/** Pictures of the service: signed links to download them by, and copies in a folder that is kept below 200 MB. */
import { api, path as servicePath, withQuery } from '../client/api'
import { API_BASE_URL } from '../client/config'
import {
  CACHE_FOLDER,
  deleteFile,
  deleteFolder,
  downloadFile,
  folderSize,
  listFolder,
  LOCAL_SCHEME,
  openFile,
} from '../device/files/files'
import { DAY_MS, MINUTE_MS } from '../durations'

type Url = string | null | undefined

const MEDIA_FOLDER = `${CACHE_FOLDER}media/`
/** Saved tickets bear names that other people chose, so downloads lie apart from everything else. */
const DOWNLOADS_FOLDER = `${CACHE_FOLDER}downloads/`
/** Where a phone's pickers, its camera and the shrinking leave their copies of the user's photos and documents. */
const PICKED_FOLDERS = ['ImagePicker', 'DocumentPicker', 'Camera', 'ImageManipulator'].map(
  name => `${CACHE_FOLDER}${name}/`,
)
const MAX_FOLDER_BYTES = 200 * 1024 * 1024
const LINK_LIFE_MS = 45 * MINUTE_MS

// A sign-out puts new maps in their place: an answer that comes after it is remembered nowhere.
let signedLinks = new Map<string, { url: string; at: number }>()
let localFiles = new Map<string, string>()
let runningFetches = new Map<string, Promise<string | null>>()
let trimmed = false

/** One picture in one size; without a width it is the full picture. */
export const mediaKey = (url: string, width?: number): string => (width ? `${url}#${width}` : url)

function pathOf(url: string, width?: number): string {
  const key = mediaKey(url, width)
  let hash = 2_166_136_261
  for (let index = 0; index < key.length; index += 1) hash = Math.imul(hash ^ key.charCodeAt(index), 16_777_619)
  const extension = /\.(jpe?g|png|webp|hei[cf]|gif)(?=$|\?)/i.exec(url)?.[1]?.toLowerCase() ?? 'jpg'
  return `${MEDIA_FOLDER}${(hash >>> 0).toString(16)}-${key.length}.${extension}`
}

/** A link that anybody can download from; the service's own are good for a while. null when there is none to be had. */
export async function signMedia(url: Url, width?: number): Promise<string | null> {
  if (!url) return null
  if (!url.startsWith(API_BASE_URL)) return url
  const links = signedLinks
  const key = mediaKey(url, width)
  const known = links.get(key)
  if (known && Date.now() - known.at < LINK_LIFE_MS) return known.url
  try {
    const answer = await api.get<{ url?: string } | undefined>(
      withQuery(servicePath`/uploads/sign`, { url, w: width || null }),
    )
    if (!answer?.url) return null
    links.set(key, { url: answer.url, at: Date.now() })
    return answer.url
  } catch {
    return null
  }
}

export const clearSignedMedia = (): void => {
  signedLinks = new Map()
}

/** The local file of a picture that this process has already shown. */
export const peekMedia = (url: Url, width?: number): string | null =>
  (url && localFiles.get(mediaKey(url, width))) || null

export const rememberMedia = (url: string, width: number | undefined, file: string): void => {
  if (file.startsWith(LOCAL_SCHEME)) localFiles.set(mediaKey(url, width), file)
}

const forgetMedia = (url: Url, width?: number): void => {
  if (url) localFiles.delete(mediaKey(url, width))
}

/** For a copy that can't be drawn: left in its folder, it would be found again by every later showing. */
export async function discardMedia(url: Url, width?: number): Promise<void> {
  forgetMedia(url, width)
  if (url) await deleteFile(pathOf(url, width)).catch(() => {})
}

export const forgetMediaPath = (file: string): void => {
  for (const [key, remembered] of localFiles) if (remembered === file) localFiles.delete(key)
}

export const clearMediaMemo = (): void => {
  localFiles = new Map()
}

async function findOrDownload(url: string, width: number | undefined, path: string): Promise<string | null> {
  const kept = await openFile(path)
  if (kept) return kept
  const signed = await signMedia(url, width)
  // Without a copy the picture is shown from the network this time.
  return signed && downloadFile(signed, path).catch(() => signed)
}

async function fetchMedia(url: string, width: number | undefined, path: string, force: boolean) {
  const fetches = runningFetches
  if (force) await deleteFile(path).catch(() => {})
  const answer = await findOrDownload(url, width, path).catch(() => signMedia(url, width))
  const isCleared = fetches !== runningFetches
  // Its user has signed out meanwhile. The file stays only where the next user has loaded the same picture.
  if (isCleared && !peekMedia(url, width)) await deleteFile(path).catch(() => {})
  if (!isCleared && answer) rememberMedia(url, width, answer)
  fetches.delete(path)
  return answer
}

/**
 * What an image view can show for a picture: its local copy, a remote link when there is no copy, or null.
 * `force` downloads the picture again.
 */
export async function cachedMedia(url: Url, width?: number, force = false): Promise<string | null> {
  if (!url) return null
  if (!/^https?:\/\//i.test(url)) return url
  if (force) forgetMedia(url, width)
  const known = peekMedia(url, width)
  if (known) return known

  const path = pathOf(url, width)
  const running = runningFetches.get(path) ?? fetchMedia(url, width, path, force)
  runningFetches.set(path, running)
  return running
}

/** Downloads a file that is to be handed to another app. It stays until the sign-out, and fails when that comes first. */
export async function downloadCopy(link: string, name: string): Promise<string> {
  const fetches = runningFetches
  // A phone reads the path as a URL: there "..%2F" in a name would lead out of the folder.
  const path = DOWNLOADS_FOLDER + encodeURIComponent(name)
  await deleteFile(path).catch(() => {})
  const copy = await downloadFile(link, path)
  if (fetches === runningFetches) return copy
  await deleteFile(path)
  throw new Error('download: the session has ended')
}

/** Deletes what was picked over a day ago, and the oldest pictures while there are too many. Runs once per process. */
export async function trimMediaCache(): Promise<void> {
  if (trimmed) return
  trimmed = true
  for (const folder of PICKED_FOLDERS) {
    for (const { path, modifiedAt } of await listFolder(folder).catch(() => [])) {
      if (Date.now() - modifiedAt > DAY_MS) await deleteFile(path).catch(() => {})
    }
  }
  try {
    let total = await folderSize(MEDIA_FOLDER)
    if (total <= MAX_FOLDER_BYTES) return
    const oldestFirst = (await listFolder(MEDIA_FOLDER)).sort((a, b) => a.modifiedAt - b.modifiedAt)
    for (const { path, size } of oldestFirst) {
      if (total <= MAX_FOLDER_BYTES) return
      forgetMediaPath((await openFile(path)) ?? path)
      await deleteFile(path).catch(() => {})
      total -= size
    }
  } catch {}
}

export async function clearMediaCache(): Promise<void> {
  runningFetches = new Map()
  clearMediaMemo()
  trimmed = false
  for (const folder of [MEDIA_FOLDER, DOWNLOADS_FOLDER, ...PICKED_FOLDERS]) await deleteFolder(folder).catch(() => {})
}
