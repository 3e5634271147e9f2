/** Updates of an Android app that came from our site: is there a newer package, and is it really ours? */
import { untilAppActive } from '@/lib/async/useAppActive'
import { api, path } from '@/lib/client/api'
import {
  CAN_INSTALL_PACKAGES,
  deletePackage,
  downloadPackage,
  installedVersion,
  openInstaller,
  readOwnPackage,
  readPackage,
} from '@/lib/device/app/appPackage'

const PACKAGE_FILE = 'velmora-update.apk'

export interface UpdateOffer {
  versionCode: number
  versionName: string | null
  url: string
  notes: string | null
}

/** 0 when the phone doesn't tell: then nothing is ever newer. */
export function localVersionCode(): number {
  const code = Number(installedVersion())
  return Number.isFinite(code) ? code : 0
}

const textOrNull = (value: unknown): string | null => (typeof value === 'string' ? value : null)

export function pickUpdate(localCode: number, answer: unknown): UpdateOffer | null {
  if (typeof answer !== 'object' || answer === null) return null
  const { versionCode, versionName, url, notes }: Partial<Record<keyof UpdateOffer, unknown>> = answer
  if (typeof versionCode !== 'number' || !Number.isFinite(versionCode)) return null
  if (typeof url !== 'string' || !url.startsWith('https://')) return null
  if (localCode === 0 || versionCode <= localCode) return null
  return { versionCode, versionName: textOrNull(versionName), url, notes: textOrNull(notes) }
}

export async function checkAndroidUpdate(): Promise<UpdateOffer | null> {
  if (!CAN_INSTALL_PACKAGES) return null
  try {
    return pickUpdate(localVersionCode(), await api.get(path`/app/android/latest`))
  } catch {
    return null
  }
}

/** Whether a file is the installed app again, signed by the same people and nobody else. */
async function isOurs(file: string): Promise<boolean> {
  const [found, own] = await Promise.all([readPackage(file), readOwnPackage()])
  if (!found || !own || found.packageName !== own.packageName) return false
  return (
    own.certificates.length > 0 &&
    own.certificates.length === found.certificates.length &&
    own.certificates.every(certificate => found.certificates.includes(certificate))
  )
}

export interface RunningUpdate {
  /** Whether the installer was started; false after a cancellation. */
  done: Promise<boolean>
  cancel: () => void
}

/** The progress goes from 0 to 1; null while the size isn't known. */
export function downloadAndInstall({ url }: UpdateOffer, onProgress: (progress: number | null) => void): RunningUpdate {
  const cancellation = new AbortController()
  const { signal } = cancellation

  const install = async (): Promise<boolean> => {
    if (!CAN_INSTALL_PACKAGES) throw new Error('Эта сборка не умеет открывать установщик')
    const file = await downloadPackage(url, PACKAGE_FILE, {
      signal,
      onProgress: ({ bytesWritten, totalBytes }) =>
        onProgress(totalBytes > 0 ? Math.min(1, bytesWritten / totalBytes) : null),
    })
    if (!(await isOurs(file))) {
      await deletePackage(file)
      throw new Error('The downloaded package is not ours')
    }
    // Android opens nothing for an app in the background, though it answers as if it had.
    await untilAppActive()
    if (signal.aborted) return false
    await openInstaller(file)
    return true
  }
  const done = install().catch(problem => {
    if (signal.aborted) return false
    throw problem
  })
  return { done, cancel: () => cancellation.abort() }
}
