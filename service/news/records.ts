/** What the service remembers of the news, and of each person who reads them. */
import type { NewsItem, NewsListen, NewsQueueSnapshot } from '@/lib/records'

export interface StoredPost extends Pick<NewsItem, 'id' | 'title' | 'text' | 'photos' | 'source' | 'day'> {
  soundSeconds: number
  /** When each job was first asked for. */
  begunAt: Partial<Record<'full' | 'audio' | 'duplicate', number>>
  /** Why it can't be voiced. */
  unvoiceable?: string
  /** The title under which it has come out before. */
  repeats?: string
}

export interface Reader {
  liked: Set<string>
  /** Dismissed, or taken down as duplicates. */
  gone: Set<string>
  listens: Map<string, NewsListen>
  queue?: NewsQueueSnapshot
}

export const newsRecords = () => ({
  /** Newest first. */
  newsPosts: new Map<string, StoredPost>(),
  newsReaders: new Map<string, Reader>(),
})
