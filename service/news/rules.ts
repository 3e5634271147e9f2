/** Who may read the news, how far a post's jobs are, and what a reader sees of it. */
import { SECOND_MS } from '@/lib/durations'
import type { NewsItem, NewsJob, NewsSource } from '@/lib/records'

import { forbidden, found } from '../core/refusals'
import type { Account } from '../people/records'
import type { World } from '../world'
import type { Reader, StoredPost } from './records'

/**
 * No work goes on behind a job: it counts as ended once this much time has passed on the world's
 * clock since its start.
 */
const JOB_TIME = 1.5 * SECOND_MS

const SOURCE_NAMES = { hifi: 'Hi-Fi', biz: 'Business Development', net: 'Networking' } satisfies Record<
  NewsSource,
  string
>

type Job = keyof StoredPost['begunAt']

/**
 * The refusal comes first, so an account without access leaves no record behind. The record is
 * stored on first use, so whatever a caller changes in the returned sets and map is there at the
 * next call.
 */
export function readerOf({ newsReaders }: World, { id, newsAccess }: Account): Reader {
  if (!newsAccess) throw forbidden('Новости вам пока недоступны')
  const reader = newsReaders.get(id) ?? { liked: new Set(), gone: new Set(), listens: new Map() }
  newsReaders.set(id, reader)
  return reader
}

export const postOf = (world: World, id: string): StoredPost =>
  found(world.newsPosts.get(id), 'Такой новости больше нет')

/**
 * A job that nobody has begun counts as begun at Infinity, which makes the difference -Infinity
 * and the answer false.
 */
const hasEnded = (world: World, post: StoredPost, job: Job): boolean =>
  world.clock.now() - (post.begunAt[job] ?? Infinity) >= JOB_TIME

/** Starts the job unless somebody has, and tells whether it has ended. */
export function runJob(world: World, post: StoredPost, job: Job): boolean {
  // Only a missing start is filled in, so asking again doesn't restart the wait, and a start of 0
  // stays 0.
  post.begunAt[job] ??= world.clock.now()
  return hasEnded(world, post, job)
}

const materialUrl = ({ id }: StoredPost) => `/uploads/news/${id}/material.html`
const soundUrl = ({ id }: StoredPost) => `/uploads/news/${id}/sound.wav`

export const prepareMaterial = (world: World, post: StoredPost): NewsJob =>
  runJob(world, post, 'full') ? { status: 'ready', url: materialUrl(post) } : { status: 'running' }

export function voice(world: World, post: StoredPost): NewsJob {
  // A post that can't be voiced also runs its full time first: the failure is told only after
  // that.
  if (!runJob(world, post, 'audio')) return { status: 'running' }
  return post.unvoiceable ? { status: 'failed', error: post.unvoiceable } : { status: 'ready', url: soundUrl(post) }
}

export function newsRecord(world: World, post: StoredPost, reader: Reader): NewsItem {
  const { id, title, text, photos, source, day } = post
  // This asks hasEnded and not runJob, so that showing a post doesn't start its jobs.
  const fullReady = hasEnded(world, post, 'full')
  return {
    id,
    title,
    text,
    photos,
    source,
    day,
    fullReady,
    sourceName: SOURCE_NAMES[source],
    liked: reader.liked.has(id),
    url: fullReady ? materialUrl(post) : '',
    audioUrl: hasEnded(world, post, 'audio') && !post.unvoiceable ? soundUrl(post) : undefined,
  }
}
