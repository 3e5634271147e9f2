/** What the device keeps of the list: the posts as last received, and the ids of those that the user has removed. */
import type { NewsItem } from '@/lib/records'
import { storedList } from '@/lib/storage/storedList'

export const storedPosts = storedList<NewsItem>('news')
export const storedDismissed = storedList<string>('newsDismissed', 200)
