/** Files that the app keeps in the browser's store for answers, and the way of whole files to and from the network. */
import type { StoredFile, UploadAnswer } from './storedFile'

/** Ends with "/". A file's path is this, its folders and its name. */
export const CACHE_FOLDER = '/cache/'

/** How the address of a local file begins. */
export const LOCAL_SCHEME = 'blob:'

/** Kept files by path, under the address that the page gave them. */
const opened = new Map<string, string>()

const openStore = (): Promise<Cache> => caches.open('files')

/** Names hold any character; the store knows its entries by URL. */
const keyOf = (path: string): string => `/${encodeURIComponent(path)}`
const pathOf = (key: Request): string => decodeURIComponent(new URL(key.url).pathname.slice(1))

const open = (path: string, file: Blob): string => {
  const address = opened.get(path) ?? URL.createObjectURL(file)
  opened.set(path, address)
  return address
}

/** The address under which pictures, uploads and other apps take a kept file; null when it is missing or empty. */
export async function openFile(path: string): Promise<string | null> {
  const kept = await (await openStore()).match(keyOf(path))
  return kept ? open(path, await kept.blob()) : null
}

/**
 * Downloads into the path. The file appears there once it is whole. Where the store is full, or closed as on a page
 * without encryption, its address is good for as long as the page is open.
 */
export async function downloadFile(url: string, path: string): Promise<string> {
  const answer = await fetch(url)
  if (!answer.ok) throw new Error(`download: HTTP ${answer.status}`)
  const file = await answer.blob()
  if (file.size === 0) throw new Error('download: empty answer')

  await keepFile(path, file).catch(() => {})
  return open(path, file)
}

async function keepFile(path: string, file: Blob): Promise<void> {
  await deleteFile(path)
  const headers = { 'Content-Length': String(file.size), 'Last-Modified': new Date().toUTCString() }
  await (await openStore()).put(keyOf(path), new Response(file, { headers }))
}

export async function deleteFile(path: string): Promise<void> {
  URL.revokeObjectURL(opened.get(path) ?? '')
  opened.delete(path)
  await (await openStore()).delete(keyOf(path))
}

/** With everything in it. */
export async function deleteFolder(folder: string): Promise<void> {
  for (const { path } of await listFolder(folder)) await deleteFile(path)
}

export const folderSize = async (folder: string): Promise<number> =>
  (await listFolder(folder)).reduce((total, { size }) => total + size, 0)

export async function listFolder(folder: string): Promise<StoredFile[]> {
  const store = await openStore()
  const paths = (await store.keys()).map(pathOf).filter(path => path.startsWith(folder))
  return Promise.all(
    paths.map(async path => {
      const headers = (await store.match(keyOf(path)))?.headers
      return {
        path,
        size: Number(headers?.get('Content-Length') ?? 0),
        modifiedAt: Date.parse(headers?.get('Last-Modified') ?? '') || 0,
      }
    }),
  )
}

/** A name that tells by its ending what a picked file is. The browser gives files no names, but types: "image/png". */
export async function fileNameOf(uri: string): Promise<string> {
  const { type } = await (await fetch(uri)).blob()
  return type.replace(/^.*\//, '.')
}

/** Posts the file's bytes as the whole body. */
export async function uploadFile(uri: string, url: string, headers: Record<string, string>): Promise<UploadAnswer> {
  const body = await (await fetch(uri)).blob()
  const answer = await fetch(url, { method: 'POST', headers, body })
  return { status: answer.status, body: await answer.text() }
}
