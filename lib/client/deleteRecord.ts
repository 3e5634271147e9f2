import { api, ApiError, type ApiPath, isNotFound } from './api'

/** Deletes a record. One that isn't found is gone: deleted elsewhere, or by a former try whose answer got lost. */
export const deleteRecord = (target: ApiPath): Promise<void> =>
  api.delete(target, { repeatable: true }).catch(error => {
    const isUnknownCall = error instanceof ApiError && error.code === 'ROUTE_NOT_FOUND'
    if (!isNotFound(error) || isUnknownCall) throw error
  })
