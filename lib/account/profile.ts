/** What all forms that change the user's own record share. */
import { markFeedStale } from '../activities/feed/stale'
import { api, ApiError, path } from '../client/api'
import { invalidValueMessage } from '../client/problems'
import type { Gender, ProfileWrite, User } from '../records'
import { useAuth } from './session'

export const GENDER_OPTIONS: readonly { key: Gender; label: string }[] = [
  { key: 'male', label: 'Мужской' },
  { key: 'female', label: 'Женский' },
]

export const SAVE_FAILED = 'Не удалось сохранить. Проверьте сеть.'

/** It may have gone since the form asked whether it was free. */
export const isNicknameTaken = (failure: unknown): boolean =>
  failure instanceof ApiError && failure.code === 'NICKNAME_TAKEN'

/** Why a change was not saved. `taken` is for a nickname that belongs to somebody else. */
export function saveProblem(
  failure: unknown,
  { failed = SAVE_FAILED, taken = 'Этот никнейм уже занят.' } = {},
): string {
  if (isNicknameTaken(failure)) return taken
  return invalidValueMessage(failure) || failed
}

export const patchProfile = async (change: ProfileWrite): Promise<User | undefined> =>
  (await api.patch<{ user?: User } | undefined>(path`/me`, change, { repeatable: true }))?.user

/** Gives the call that saves a change and shows it on every screen. */
export function useSaveProfile(): (change: ProfileWrite) => Promise<void> {
  const { setUser, refresh } = useAuth()
  return async change => {
    const saved = await patchProfile(change)
    // The refresh may fail, and the next form would then write the old values back.
    if (saved?.id) setUser(saved)
    // Without the device's position, the feed stands around the city of the profile.
    if (change.city !== undefined || change.country !== undefined) markFeedStale()
    await refresh()
  }
}
