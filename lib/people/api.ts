/** The calls about other people: their profiles, blocking and reporting them. */
import { type ListAnswer, listFrom, recordFrom } from '../client/answers'
import { api, path } from '../client/api'
import type { OtherUser, PersonBasics, ReportWrite, Trust } from '../records'

export interface OtherProfile {
  user: OtherUser
  trust?: Trust | null
}

/**
 * The service answers either with a wrapper or with the bare user, told apart by the key `user`.
 * {"user":{"id":"7"},"trust":null} is unwrapped and keeps its trust; {"id":"7"} becomes the user
 * itself and leaves trust out.
 */
export async function getProfile(id: string): Promise<OtherProfile> {
  const answer = recordFrom(await api.get<OtherProfile | OtherUser>(path`/users/${id}`))
  return 'user' in answer ? { user: recordFrom(answer, 'user'), trust: answer.trust } : { user: answer }
}

export const listBlocked = async (): Promise<PersonBasics[]> =>
  listFrom(await api.get<ListAnswer<PersonBasics, 'users'>>(path`/me/blocks`), 'users')

/**
 * Blocking and unblocking share one path and differ in the method alone, so the id in it is all
 * that gets sent.
 */
export const blockPerson = (id: string): Promise<void> =>
  api.post(path`/me/blocks/${id}`, undefined, { repeatable: true })

export const unblockPerson = (id: string): Promise<void> => api.delete(path`/me/blocks/${id}`, { repeatable: true })

export const sendReport = (report: ReportWrite): Promise<void> => api.post(path`/reports`, report)
