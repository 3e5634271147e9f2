import { isRefusal } from './api'

/**
 * Makes a record once, however often that is tried: the service makes a new one at each call, and a try that wasn't
 * refused may have gone through. The next one asks `findArrived` first, which may also bring the record up to date.
 */
export function createOnce<Args extends unknown[], Made>(
  create: (...args: Args) => Promise<Made>,
  findArrived: (...args: Args) => Promise<Made | undefined>,
): (...args: Args) => Promise<Made> {
  let isUnsure = false
  return async (...args) => {
    try {
      const arrived = isUnsure ? await findArrived(...args) : undefined
      const made = arrived ?? (await create(...args))
      isUnsure = false
      return made
    } catch (error) {
      isUnsure ||= !isRefusal(error)
      throw error
    }
  }
}
