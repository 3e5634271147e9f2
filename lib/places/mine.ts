/** The user's own places, whose details only the guests of a meeting there see, and those who help with them. */
import { listFrom, recordFrom } from '../client/answers'
import { api, path } from '../client/api'
import { createFromForm } from '../client/createOnce'
import { deleteRecord } from '../client/deleteRecord'
import { type HelperAssignment, listHelpers, saveHelpers } from '../people/helpers'
import type { MyPlace, MyPlaceWrite } from '../records'

export const listMyPlaces = async (): Promise<MyPlace[]> =>
  listFrom((await api.get<{ items?: MyPlace[] } | undefined>(path`/me/places`))?.items)

/** null for one that is gone. The service has no call for a single one. */
export const findMyPlace = async (id: string): Promise<MyPlace | null> =>
  (await listMyPlaces()).find(place => place.id === id) ?? null

const createMyPlace = async (place: MyPlaceWrite): Promise<MyPlace> =>
  recordFrom(await api.post<MyPlace>(path`/me/places`, place))

export const updateMyPlace = async (id: string, place: MyPlaceWrite): Promise<MyPlace> =>
  recordFrom(await api.patch<MyPlace>(path`/me/places/${id}`, place, { repeatable: true }))

export const createMyPlaceOnce = () =>
  createFromForm({ create: createMyPlace, list: listMyPlaces, update: updateMyPlace })

export const deleteMyPlace = (id: string): Promise<void> => deleteRecord(path`/me/places/${id}`)

export const listPlaceHelpers = (id: string): Promise<HelperAssignment[]> => listHelpers(path`/me/places/${id}/helpers`)

export const setPlaceHelpers = (id: string, wanted: readonly HelperAssignment[]): Promise<void> =>
  saveHelpers(wanted, {
    list: () => listPlaceHelpers(id),
    name: helper => api.post(path`/me/places/${id}/helpers`, helper, { repeatable: true }),
    dismiss: userId => api.delete(path`/me/places/${id}/helpers/${userId}`, { repeatable: true }),
  })
