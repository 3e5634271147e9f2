/**
 * Links that lead out of the app, which stays as it is. They come from other people and from the service, so only web
 * links open unless the caller expects another scheme. Each way rejects when the link or the system is not willing.
 */
import { Platform } from 'react-native'

import { openAboveApp, openOutside, openRemoteFile } from './outside'

export const isWebLink = (url: string): boolean => /^https?:\/\//i.test(url)

function checked(url: string, scheme?: string): string {
  const isExpected = scheme ? url.toLowerCase().startsWith(`${scheme}:`) : isWebLink(url)
  if (!isExpected) throw new Error('link: unexpected scheme')
  return url
}

/** In the app that the system has for the link; in a browser, in a new tab. `scheme` is "tel", "mailto" and the like. */
export const openLink = async (url: string, { scheme }: { scheme?: string } = {}): Promise<void> =>
  openOutside(checked(url, scheme))

/**
 * In another app by a link that we wrote in its own scheme, else at its web link. A browser isn't told that the app
 * is missing, so there the web link opens at once.
 */
export const openAppLink = (appLink: string, webLink: string): Promise<void> =>
  Platform.OS === 'web' ? openLink(webLink) : openOutside(appLink).catch(() => openLink(webLink))

/** A page to read and come back from: above the app on a phone, in a new tab in a browser. */
export const openInAppBrowser = async (url: string): Promise<void> => openAboveApp(checked(url))

/** A file for another app; a browser puts it into its downloads under the name. */
export const openFileLink = async (url: string, name: string): Promise<void> => openRemoteFile(checked(url), name)
