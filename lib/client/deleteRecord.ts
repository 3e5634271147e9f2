import { api, type ApiPath, isNotFound } from './api'

/** Deletes a record. One that isn't found is gone: deleted elsewhere, or by a former try whose answer got lost. */
export const deleteRecord = (target: ApiPath): Promise<void> =>
  api.delete(target, { repeatable: true }).catch(error => {
    if (!isNotFound(error)) throw error
  })
