/** The words of a failed call that can be shown to people. */
import { ApiError } from './api'

/** The service's reason, or what the app says of the connection; empty when neither was given. */
export const problemMessage = (error: unknown): string =>
  error instanceof ApiError && error.code !== `HTTP_${error.status}` ? error.message : ''

/** Only what the service itself gave as its reason. */
export const refusalMessage = (error: unknown): string =>
  error instanceof ApiError && error.status > 0 ? problemMessage(error) : ''
