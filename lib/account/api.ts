/** The calls of the user's own record and pages. */
import { createQueue } from '../async/inOrder'
import { type ListAnswer, listFrom, recordFrom } from '../client/answers'
import { api, badAnswer, path } from '../client/api'
import type { Privacy, Suggestion, User } from '../records'

/** The user's own record. */
export const getMe = async (): Promise<User> => recordFrom(await api.get<{ user: User }>(path`/auth/me`), 'user')

const afterPrivacyChanges = createQueue()

/** Waits for changes that are still being sent: read before them, the switches would jump back. */
export async function getPrivacy(): Promise<Privacy> {
  await afterPrivacyChanges(async () => {})
  return recordFrom(await api.get<{ privacy: Privacy }>(path`/me/privacy`), 'privacy')
}

export async function savePrivacy(privacy: Privacy): Promise<Privacy> {
  const answer = await afterPrivacyChanges(() =>
    api.put<{ privacy?: Privacy } | undefined>(path`/me/privacy`, privacy, { repeatable: true }),
  )
  return answer?.privacy ?? privacy
}

export async function getQrToken(): Promise<string> {
  const { token, qrToken } = recordFrom(await api.get<{ token?: string; qrToken?: string }>(path`/me/qr-token`))
  const text = token ?? qrToken
  if (typeof text !== 'string' || !text) throw badAnswer()
  return text
}

export const listSuggestions = async (): Promise<Suggestion[]> =>
  listFrom(await api.get<ListAnswer<Suggestion, 'items' | 'suggestions'>>(path`/suggestions`), 'items', 'suggestions')
