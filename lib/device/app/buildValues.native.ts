import Constants from 'expo-constants'

/** What the build put into the app's configuration. */
export const buildValues: Record<string, unknown> = Constants.expoConfig?.extra ?? {}

/** Where the local service listens, as a phone on a cable sees it. */
export const DEFAULT_SERVICE_URL = 'http://127.0.0.1:4300'
