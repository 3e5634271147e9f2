/** The user's own places, whose details only the guests of a meeting there see, and those who help with them. */
import { listFrom, recordFrom } from '../client/answers'
import { api, deleteRecord, path } from '../client/api'
import { type HelperAssignment, listHelpers, saveHelpers } from '../people/helpers'
import type { MyPlace, MyPlaceWrite } from '../records'

/** Empty when it can't be read; with `strict` that fails, for screens that offer to try again. */
export function listMyPlaces({ strict = false } = {}): Promise<MyPlace[]> {
  const reading = api.get<{ items?: MyPlace[] } | undefined>(path`/me/places`).then(answer => listFrom(answer?.items))
  return strict ? reading : reading.catch(() => [])
}

/** The service has no call for a single one. Fails when the service does: null says that the place is gone. */
export const findMyPlace = async (id: string): Promise<MyPlace | null> =>
  (await listMyPlaces({ strict: true })).find(place => place.id === id) ?? null

export const createMyPlace = async (place: MyPlaceWrite): Promise<MyPlace> =>
  recordFrom(await api.post<MyPlace>(path`/me/places`, place))

export const updateMyPlace = async (id: string, place: MyPlaceWrite): Promise<MyPlace> =>
  recordFrom(await api.patch<MyPlace>(path`/me/places/${id}`, place))

export const deleteMyPlace = (id: string): Promise<void> => deleteRecord(path`/me/places/${id}`)

export const listPlaceHelpers = (id: string): Promise<HelperAssignment[]> => listHelpers(path`/me/places/${id}/helpers`)

export const setPlaceHelpers = (id: string, wanted: readonly HelperAssignment[]): Promise<void> =>
  saveHelpers(wanted, {
    list: () => listPlaceHelpers(id),
    name: helper => api.post(path`/me/places/${id}/helpers`, helper),
    dismiss: userId => api.delete(path`/me/places/${id}/helpers/${userId}`),
  })
