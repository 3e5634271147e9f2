/** Newer packages of the app itself: fetching one, telling whose it is, and handing it to the system's installer. */
import { requireOptionalNativeModule } from 'expo'
import { nativeBuildVersion } from 'expo-application'
import { File, Paths } from 'expo-file-system'
import { startActivityAsync } from 'expo-intent-launcher'

import type { DownloadOptions, PackageIdentity } from './appPackageTypes'

const FLAG_GRANT_READ_URI_PERMISSION = 1

interface PackageIdentityModule {
  readFile: (uri: string) => Promise<PackageIdentity | null>
  readOwn: () => Promise<PackageIdentity>
}

// Part of our own Android builds.
const identities = requireOptionalNativeModule<PackageIdentityModule>('PackageIdentity')

export const CAN_INSTALL_PACKAGES = identities !== null

/** The number that grows with every build; null when the system doesn't tell. */
export const installedVersion = (): string | null => nativeBuildVersion

/** Replaces the package that was fetched before. Gives its address. */
export async function downloadPackage(url: string, name: string, options: DownloadOptions): Promise<string> {
  const file = new File(Paths.cache, name)
  try {
    file.delete()
  } catch {}
  await File.createDownloadTask(url, file, options).downloadAsync()
  return file.uri
}

export const deletePackage = async (uri: string): Promise<void> => new File(uri).delete()

/** Null when the file is no package. */
export const readPackage = async (uri: string): Promise<PackageIdentity | null> => identities?.readFile(uri) ?? null

export const readOwnPackage = async (): Promise<PackageIdentity | null> => identities?.readOwn() ?? null

/** Ends when the person has left the installer. */
export async function openInstaller(uri: string): Promise<void> {
  await startActivityAsync('android.intent.action.VIEW', {
    data: new File(uri).contentUri,
    type: 'application/vnd.android.package-archive',
    flags: FLAG_GRANT_READ_URI_PERMISSION,
  })
}
