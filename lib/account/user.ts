import type { User } from '../records'
import { cacheGet } from '../storage/cache'

export const USER_KEY = 'me'

/** The user as last known, for work outside of components. */
export const readUser = (): Promise<User | null> => cacheGet<User>(USER_KEY)
