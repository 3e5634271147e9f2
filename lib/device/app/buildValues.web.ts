import Constants from 'expo-constants'

/** What the build put into the app's configuration. */
export const buildValues: Record<string, unknown> = Constants.expoConfig?.extra ?? {}

/** The service that serves the page answers its calls, too. */
export const DEFAULT_SERVICE_URL = window.location.origin
