/** Brings photos and documents to the service. */
import { watchSession } from '../account/deviceWipe'
import { fileNameOf, uploadFile } from '../device/files/files'
import { copyAsJpeg } from '../device/pictures/images'
import { API_BASE_URL } from './config'
import { getToken, noteRefusedToken } from './token'

/** What a file is for, with the longest side in pixels above which a photo is shrunk. */
const LONGEST_SIDE = { avatar: 512, activity: 2048, message: 2048, document: 2048 }
const JPEG_QUALITY = 0.82

export type UploadKind = keyof typeof LONGEST_SIDE

interface Upload {
  uri: string
  contentType: string
}

async function prepare(uri: string, kind: UploadKind): Promise<Upload> {
  const name = (await fileNameOf(uri)).toLowerCase()
  if (name.endsWith('.pdf')) return { uri, contentType: 'application/pdf' }
  if (!/\.(jpe?g|png|webp|hei[cf])$/.test(name)) return { uri, contentType: 'application/octet-stream' }

  // Whoever sees a photo can download it, and read in its metadata where it was taken: somebody's home, perhaps.
  // Cameras make no PNGs.
  const isPng = name.endsWith('.png')
  const copy = await copyAsJpeg(uri, LONGEST_SIDE[kind], JPEG_QUALITY, isPng).catch(() => null)
  if (copy) return { uri: copy, contentType: 'image/jpeg' }
  return { uri, contentType: isPng ? 'image/png' : 'image/jpeg' }
}

async function send(uri: string, kind: UploadKind): Promise<string> {
  const token = await getToken()
  const file = await prepare(uri, kind)
  const { status, body } = await uploadFile(file.uri, `${API_BASE_URL}/uploads/direct?kind=${kind}`, {
    'Content-Type': file.contentType,
    ...(token && { Authorization: `Bearer ${token}` }),
  })
  if (token && status === 401) noteRefusedToken(token)
  if (status < 200 || status > 299) throw new Error(`upload failed: HTTP ${status}`)

  const answer: { publicUrl?: string; url?: string } | null = JSON.parse(body)
  const url = answer?.publicUrl ?? answer?.url
  if (!url) throw new Error('upload: no url in response')
  return url
}

/**
 * Sends a picked or taken file, photos without their metadata and large ones made smaller, and answers its public URL.
 * An upload has no time limit. One that outlasts the session never settles: its form would save in the next user's name,
 * or tell them of a failure.
 */
export function uploadImage(uri: string, kind: UploadKind = 'document'): Promise<string> {
  const isSameSession = watchSession()
  return send(uri, kind).finally(() => (isSameSession() ? undefined : new Promise(() => {})))
}
