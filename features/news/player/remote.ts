/** What the player needs of the service. The news client registers it. */
import type { NewsListen, NewsQueueSnapshot } from '@/lib/records'

export type PostListen = NewsListen & { id: string }

export interface NewsListenSync {
  push: (id: string, listen: NewsListen) => Promise<void>
  pull: () => Promise<PostListen[]>
  pushQueue: (queue: NewsQueueSnapshot) => Promise<void>
  /** null: the service was never sent one. */
  pullQueue: () => Promise<NewsQueueSnapshot | null>
}

type UrlResolver = (id: string) => Promise<string>

export const remote: { resolveUrl?: UrlResolver; sync?: NewsListenSync } = {}

export function setNewsUrlResolver(resolver: UrlResolver): void {
  remote.resolveUrl = resolver
}

export function setNewsListenSync(sync: NewsListenSync): void {
  remote.sync = sync
}
