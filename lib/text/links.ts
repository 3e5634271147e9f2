/** Public links to what the app shares, links inside texts, and the share data that the service prepares. */
import type { Href } from 'expo-router'

import { api, path } from '../client/api'
import { WEB_BASE_URL } from '../client/config'
import { inTimeToShare } from '../device/sharing/inTimeToShare'
import type { Activity, ShareData } from '../records'
import { scrubUrl } from '../telemetry/scrub'

const publicLink =
  (segment: string) =>
  (id: string, ref?: string): string => {
    const query = new URLSearchParams({ utm_source: 'other', utm_medium: 'share', ...(ref && { ref }) })
    return `${WEB_BASE_URL.replace(/\/+$/, '')}/${segment}/${id}?${query}`
  }

export const activityLink = publicLink('a')
export const userLink = publicLink('u')
export const communityLink = publicLink('c')
export const placeListLink = publicLink('list')

export const isUuid = (value: unknown): value is string =>
  typeof value === 'string' && /^[\da-f]{8}-([\da-f]{4}-){3}[\da-f]{12}$/i.test(value)

/** vl-app://bill/42 opens /bill/42. A link may name any address: one that the app lacks opens "not found". */
export function routeFromDeepLink(link: unknown): (Href & string) | null {
  if (typeof link !== 'string') return null
  const rest = /^vl-app:\/\/(.+)$/.exec(link.trim())?.[1]?.replace(/^\/+/, '')
  return rest ? (`/${rest}` as Href & string) : null
}

/**
 * Every link in a text, without the punctuation that follows it: a closing bracket belongs to the link that opened it.
 * Splitting by it keeps the links as pieces.
 */
export const URL_RE = /((?:https?:\/\/|www\.)(?:[.,;:!?»]*(?:\([^\s()]*\)|[^\s).,;:!?»]))+)/gi

export const isLinkable = (text: string): boolean => text.match(URL_RE)?.[0] === text

/** A link as people write it, made fit to be opened. */
export const withScheme = (link: string): string => link.replace(/^www\./i, 'https://$&')

/** A short form for showing a link: without scheme and query, long ids cut. */
export const displayLink = (url: string): string =>
  scrubUrl(url.replace(/^[a-z][a-z\d+.-]*:\/\//i, ''))
    .replace(/\/+$/, '')
    .split('/')
    .map(segment => (/^[\da-f-]{9,}$/i.test(segment) ? `${segment.slice(0, 8)}…` : segment))
    .join('/')

/** The place page of an activity. Given the activity's own id, it finds the place by name and position. */
export const poiHref = ({
  id,
  placeId,
  place,
  lat,
  lng,
}: Pick<Activity, 'id' | 'placeId' | 'place' | 'lat' | 'lng'>): `/poi/${string}` =>
  `/poi/${encodeURIComponent(placeId || id)}?name=${encodeURIComponent(place)}&lat=${lat}&lng=${lng}`

/** Links to an activity for each channel; without them `activityLink` serves. */
export const fetchActivityShare = (activityId: string): Promise<ShareData | null> =>
  inTimeToShare(api.get<ShareData>(path`/activities/${activityId}/share`))

/** The link to an activity that suits every channel. */
export const generalLink = (share: ShareData | null, activityId: string): string =>
  share?.targets?.other?.url || share?.targets?.web?.url || activityLink(activityId)

/** Links by which the user invites people into the app. */
export const fetchMyReferral = (): Promise<ShareData | null> => api.get<ShareData>(path`/me/referral`).catch(() => null)
