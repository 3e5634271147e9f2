/** The user's own places, whose details only the guests of a meeting there see, and those who help with them. */
import { listFrom } from '../client/answers'
import { api, path } from '../client/api'
import { type HelperAssignment, saveHelpers } from '../social/helpers'
import type { HelperRole, MyPlace, MyPlaceWrite, PersonBasics } from '../records'

/** Empty when it can't be read; with `strict` that fails, for screens that offer to try again. */
export function listMyPlaces({ strict = false } = {}): Promise<MyPlace[]> {
  const reading = api.get<{ items: MyPlace[] }>(path`/me/places`).then(answer => listFrom(answer, 'items'))
  return strict ? reading : reading.catch(() => [])
}

export const createMyPlace = (place: MyPlaceWrite): Promise<MyPlace> => api.post(path`/me/places`, place)

export const updateMyPlace = (id: string, place: MyPlaceWrite): Promise<MyPlace> =>
  api.patch(path`/me/places/${id}`, place)

export const deleteMyPlace = (id: string): Promise<void> => api.delete(path`/me/places/${id}`)

type HelperRow = PersonBasics & { placeRole: HelperRole }

async function readHelpers(id: string): Promise<HelperAssignment[]> {
  const answer = await api.get<{ helpers: HelperRow[] }>(path`/me/places/${id}/helpers`)
  return listFrom(answer, 'helpers').map(({ placeRole, ...user }) => ({ user, role: placeRole }))
}

export const listPlaceHelpers = (id: string): Promise<HelperAssignment[]> => readHelpers(id).catch(() => [])

export const setPlaceHelpers = (id: string, wanted: readonly HelperAssignment[]): Promise<void> =>
  saveHelpers(wanted, {
    list: () => readHelpers(id),
    name: helper => api.post(path`/me/places/${id}/helpers`, helper),
    dismiss: userId => api.delete(path`/me/places/${id}/helpers/${userId}`),
  })
