/** The calls of live location. */
import { changeSettings } from '../activities/organising'
import { type ListAnswer, listFrom } from '../client/answers'
import { api, badAnswer, GET_TIMEOUT_MS, path } from '../client/api'
import { isOnGlobe } from '../geo/geometry'
import type { Coordinates, IsoTime, LivePosition, LocationBatch } from '../records'
import { sharingPath } from './sharing'

const isPoint = (point: Coordinates | null): boolean => !!point && isOnGlobe(point)

export async function getPositions(id: string): Promise<LivePosition[]> {
  const answer = await api.get<ListAnswer<LivePosition, 'positions'>>(path`/activities/${id}/location/positions`)
  return listFrom(answer, 'positions').filter(isPoint)
}

export async function getTrack(id: string, userId: string): Promise<Coordinates[]> {
  const answer = await api.get<ListAnswer<Coordinates, 'points'>>(path`/activities/${id}/location/track/${userId}`)
  return listFrom(answer, 'points').filter(isPoint)
}

export const sendPoints = (id: string, batch: LocationBatch, signal: AbortSignal): Promise<void> =>
  api.post(path`/activities/${id}/location/points`, batch, { signal })

export interface SharingAnswer {
  /** When the sharing ends by itself. Without it the service tells by refusing the points. */
  closesAt?: IsoTime | null
}

export const announceSharing = async (id: string, signal: AbortSignal): Promise<SharingAnswer> =>
  (await api.post<SharingAnswer | undefined>(sharingPath(id), {}, { signal })) ?? {}

/** The next announcement waits for it, and somebody for that. One that isn't heard stays due. */
export const withdrawSharing = (id: string, signal: AbortSignal): Promise<void> =>
  api.delete(sharingPath(id), { signal, timeoutMs: GET_TIMEOUT_MS })

/** Answers the new end. */
export async function extendSharing(id: string): Promise<IsoTime> {
  const answer = await api.post<SharingAnswer | undefined>(path`/activities/${id}/location/sharing/extend`, {})
  if (!answer?.closesAt) throw badAnswer()
  return answer.closesAt
}

export const enableTracking = (id: string): Promise<void> => changeSettings(id, { trackingEnabled: true })
