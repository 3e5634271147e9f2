import { api, ApiError, type ApiPath, isNotFound } from './api'
import { sendSurely } from './whatBecameOf'

/** Deletes a record. One that isn't found is gone: deleted elsewhere, or by a former try whose answer got lost. */
export const deleteRecord = (target: ApiPath): Promise<void> =>
  sendSurely(() =>
    api.delete(target).catch(error => {
      const isUnknownCall = error instanceof ApiError && error.code === 'ROUTE_NOT_FOUND'
      if (!isNotFound(error) || isUnknownCall) throw error
    }),
  )
