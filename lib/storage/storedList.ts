/** A list that the device keeps under a key, and that is changed in place. */
import { watchSession } from '../account/deviceWipe'
import { createQueue } from '../async/inOrder'
import { cacheGet, cacheSet } from './cache'

/** A change reads the list and writes it back: of two at once, one would be lost. */
const inOrder = createQueue()

/** Beyond the limit the first items go. */
export function storedList<Item>(key: string, limit = Infinity) {
  async function read(): Promise<Item[]> {
    const items = await cacheGet<Item[]>(key)
    return Array.isArray(items) ? items : []
  }

  return {
    read: () => inOrder(read),
    /** Answers the changed list. One that still waits for its turn at a sign-out is not stored. */
    edit(change: (items: Item[]) => Item[]): Promise<Item[]> {
      const isSameSession = watchSession()
      return inOrder(async () => {
        const items = change(await read()).slice(-limit)
        if (isSameSession()) await cacheSet(key, items)
        return items
      })
    },
  }
}
