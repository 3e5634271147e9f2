/** The calls of the user's own pages and of other people's profiles. */
import { createQueue } from '@/lib/async/inOrder'
import { type ListAnswer, listFrom, recordFrom } from '@/lib/client/answers'
import { api, badAnswer, path } from '@/lib/client/api'
import type { OtherUser, PersonBasics, Privacy, ReportWrite, Suggestion, Trust } from '@/lib/records'

/**
 * One queue for the whole module, so saves and reads of the settings know of each other even when
 * the screen that made the change is gone.
 */
const afterPrivacyChanges = createQueue()

/** Waits for a change still on its way, made before the settings were last closed: it would read the record before. */
export async function getPrivacy(): Promise<Privacy> {
  // The empty task has its turn only after the saves queued before it; the read itself is then
  // made outside the queue.
  await afterPrivacyChanges(async () => {})
  return recordFrom(await api.get<{ privacy: Privacy }>(path`/me/privacy`), 'privacy')
}

/**
 * Saves go out one after another, so the last of several quick changes is also the last to reach
 * the service. If the answer holds no record, the settings just sent are returned as the current
 * ones.
 */
export async function savePrivacy(privacy: Privacy): Promise<Privacy> {
  const answer = await afterPrivacyChanges(() => api.put<{ privacy?: Privacy } | undefined>(path`/me/privacy`, privacy))
  return answer?.privacy ?? privacy
}

/**
 * The token may come under either name, and `token` goes first. Anything but a non-empty string is
 * refused as a bad answer, so a caller never gets an unusable code.
 */
export async function getQrToken(): Promise<string> {
  const { token, qrToken } = recordFrom(await api.get<{ token?: string; qrToken?: string }>(path`/me/qr-token`))
  const text = token ?? qrToken
  if (typeof text !== 'string' || !text) throw badAnswer()
  return text
}

export const listSuggestions = async (): Promise<Suggestion[]> =>
  listFrom(await api.get<ListAnswer<Suggestion, 'items' | 'suggestions'>>(path`/suggestions`), 'items', 'suggestions')

export interface OtherProfile {
  user: OtherUser
  trust?: Trust | null
}

/**
 * The service may answer with a user wrapped beside `trust`, or with the bare user. Both become
 * the same shape; for the bare one `trust` stays undefined.
 */
export async function getProfile(id: string): Promise<OtherProfile> {
  const answer = recordFrom(await api.get<OtherProfile | OtherUser>(path`/users/${id}`))
  return 'user' in answer ? { user: recordFrom(answer, 'user'), trust: answer.trust } : { user: answer }
}

export const listBlocked = async (): Promise<PersonBasics[]> =>
  listFrom(await api.get<ListAnswer<PersonBasics, 'users'>>(path`/me/blocks`), 'users')

export const blockPerson = (id: string): Promise<void> => api.post(path`/me/blocks/${id}`)

export const unblockPerson = (id: string): Promise<void> => api.delete(path`/me/blocks/${id}`)

export const sendReport = (report: ReportWrite): Promise<void> => api.post(path`/reports`, report)
