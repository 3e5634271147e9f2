/** What the device keeps of the list: the posts as last received, and the ids of those that the user has removed. */
import { watchSession } from '@/lib/account/deviceWipe'
import { createQueue } from '@/lib/async/inOrder'
import type { NewsItem } from '@/lib/records'
import { cacheGet, cacheSet } from '@/lib/storage/cache'

const inOrder = createQueue()

function storedList<Item>(key: string, limit = Infinity) {
  async function read(): Promise<Item[]> {
    const items = await cacheGet<Item[]>(key)
    return Array.isArray(items) ? items : []
  }
  return {
    read: () => inOrder(read),
    /** Beyond the limit the first items go. */
    edit(change: (items: Item[]) => Item[]): void {
      const isSameSession = watchSession()
      void inOrder(async () => {
        const items = change(await read()).slice(-limit)
        if (isSameSession()) await cacheSet(key, items)
      })
    },
  }
}

export const storedPosts = storedList<NewsItem>('news')
export const storedDismissed = storedList<string>('newsDismissed', 200)
