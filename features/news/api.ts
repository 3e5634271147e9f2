/** The calls of the news. Three of them are slow jobs, which are asked again until they have ended. */
import { watchSession } from '@/lib/account/deviceWipe'
import { delay } from '@/lib/async/waiting'
import { type ListAnswer, listFrom, recordFrom, withLists } from '@/lib/client/answers'
import { api, badAnswer, path, withQuery } from '@/lib/client/api'
import { ReadableError } from '@/lib/client/problems'
import type { NewsDuplicateJob, NewsItem, NewsJob, NewsQueueSnapshot } from '@/lib/records'

import { watchNewsAudio } from './player/playback'
import type { NewsListenSync, PostListen } from './player/remote'
import { VOICING_FAILED } from './player/voicing'

/**
 * The pause between an answer and the next question, not between two questions.
 */
const POLL_EVERY_MS = 2000

interface JobRules {
  /**
   * Counted from the first question and checked only after an answer, so each job is asked at
   * least once.
   */
  limitMs: number
  /** When the service gives no reason. */
  failed: string
  timedOut: string
}

/**
 * The keys are also the last part of each job's address, so renaming one changes the request.
 * `satisfies` checks the rules and still keeps the exact keys for `runJob`.
 */
const JOBS = {
  full: {
    limitMs: 300_000,
    failed: 'Не удалось подготовить материал',
    timedOut: 'Материал не успел — попробуйте ещё раз',
  },
  audio: { limitMs: 600_000, failed: VOICING_FAILED, timedOut: 'Озвучка не успела — попробуйте ещё раз' },
  duplicate: { limitMs: 120_000, failed: 'Проверка не удалась', timedOut: 'Проверка не успела — попробуйте ещё раз' },
} satisfies Record<string, JobRules>

/** A locked phone runs no timers, but the post that plays goes on reporting: its follower must be voiced by its end. */
async function untilNextQuestion(): Promise<void> {
  const dueAt = Date.now() + POLL_EVERY_MS
  // A placeholder until the promise below is built. Its executor runs at once, so the real
  // function is in place before the race begins.
  let unwatch = () => {}
  const reported = new Promise<void>(resolve => {
    // Reports before the due time are ignored. Without that check a playing post would cause a
    // question at each report.
    unwatch = watchNewsAudio(() => Date.now() >= dueAt && resolve())
  })
  await Promise.race([delay(POLL_EVERY_MS), reported])
  // Without this every round of polling would leave one more listener behind.
  unwatch()
}

/** `resultOf` gives nothing while the job runs. The end of the session cancels it: it must not go on as the next user's. */
async function runJob<Job extends NewsJob | NewsDuplicateJob, Result>(
  id: string,
  name: keyof typeof JOBS,
  resultOf: (job: Partial<Job>) => Result | undefined,
  body?: object,
): Promise<Result> {
  const { limitMs, failed, timedOut } = JOBS[name]
  // Taken before the first request, so that a session ending at any later point is noticed.
  const isSameSession = watchSession()
  const startedAt = Date.now()
  while (isSameSession()) {
    // An empty answer becomes a job without a status, which counts as still running.
    const job: Partial<Job> = (await api.post<Job | undefined>(path`/news/${id}/${name}`, body)) ?? {}
    // The session may end while the request is under way, and its answer must then be dropped.
    if (!isSameSession()) break
    const result = resultOf(job)
    // Looked at before the limit, so a result that comes late is still used. The test is for
    // truth: an empty URL means another round.
    if (result) return result
    // `||` and not `??`, so an empty reason gives way to the standard text too.
    if (job.status === 'failed') throw new ReadableError(job.error || failed)
    if (Date.now() - startedAt > limitMs) throw new ReadableError(timedOut)
    await untilNextQuestion()
  }
  // A plain error, unlike the `ReadableError` of a failed or late job, so callers can tell a
  // cancelled job from one whose message is meant for the user.
  throw new Error('CANCELLED')
}

const readyUrl = ({ status, url }: Partial<NewsJob>) => (status === 'ready' ? url : undefined)

/**
 * Both verdicts end the job. They come as an object, which is truthy even when its reason is
 * empty.
 */
const verdict = ({ status, reason }: Partial<NewsDuplicateJob>) =>
  status === 'removed' || status === 'fresh' ? { status, reason: reason ?? '' } : undefined

export const fetchNewsFull = (id: string): Promise<string> => runJob(id, 'full', readyUrl)

export const fetchNewsAudio = (id: string): Promise<string> => runJob(id, 'audio', readyUrl)

/**
 * `force` goes along with every question of the job, not just the first.
 */
export const checkDuplicate = (id: string, force = false) => runJob(id, 'duplicate', verdict, { force })

export const getNewsAccess = async (): Promise<boolean> =>
  !!(await api.get<{ enabled?: boolean } | undefined>(path`/news/access`))?.enabled

export async function loadNews(fresh = false): Promise<NewsItem[]> {
  const answer = await api.get<ListAnswer<NewsItem, 'items'>>(withQuery(path`/news`, { fresh: fresh ? 1 : null }))
  return listFrom(answer, 'items').map(post => withLists(post, 'photos'))
}

/**
 * Sends the wanted state and not a flip, so the same request means the same when it is repeated.
 */
export const likeNews = (id: string, on: boolean): Promise<void> =>
  api.post(path`/news/${id}/like`, { on }, { repeatable: true })

export const dismissNews = (id: string): Promise<void> =>
  api.post(path`/news/${id}/dismiss`, undefined, { repeatable: true })

/** Gives the chat in which the editors will answer. */
export async function reportNews(id: string, text: string): Promise<{ threadId: string }> {
  const { threadId } = recordFrom(await api.post<{ threadId?: string }>(path`/news/${id}/report`, { text }))
  // Without the id there is no chat to open, so such an answer counts as an error.
  if (!threadId) throw badAnswer()
  return { threadId }
}

/**
 * Handed to the player through `setNewsListenSync`. `pullQueue` gives null when the service holds
 * no queue, which differs from a queue without items.
 */
export const listenSync: NewsListenSync = {
  push: (id, listen) => api.put(path`/news/${id}/listen`, listen),
  pull: async () => listFrom(await api.get<ListAnswer<PostListen, 'items'>>(path`/news/listens`), 'items'),
  pushQueue: queue => api.put(path`/news/queue`, queue),
  async pullQueue() {
    const answer = await api.get<{ queue?: NewsQueueSnapshot } | undefined>(path`/news/queue`)
    return answer?.queue ? withLists(answer.queue, 'items') : null
  },
}
