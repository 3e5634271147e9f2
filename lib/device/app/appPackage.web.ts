/** A page is always the newest: there is nothing to install. */
import type { DownloadOptions, PackageIdentity } from './appPackageTypes'

const refuse = async (): Promise<never> => {
  throw new Error('Browsers install no packages')
}

export const CAN_INSTALL_PACKAGES = false

export const installedVersion = (): string | null => null

export const downloadPackage = (_url: string, _name: string, _options: DownloadOptions): Promise<string> => refuse()

export const deletePackage = (_uri: string): Promise<void> => refuse()

export const readPackage = (_uri: string): Promise<PackageIdentity | null> => refuse()

export const readOwnPackage = (): Promise<PackageIdentity | null> => refuse()

export const openInstaller = (_uri: string): Promise<void> => refuse()
