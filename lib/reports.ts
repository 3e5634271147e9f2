/** The error-reporting client. Its code loads only when the build names a project for it. */
import type { Breadcrumb } from '@sentry/react-native'

import { APP_ENV, ERROR_REPORTING_KEY } from './config'
import { scrubBreadcrumb, scrubEvent } from './scrub'

type Client = typeof import('@sentry/react-native')

interface ReportContext {
  tags?: Record<string, string>
  extra?: Record<string, unknown>
}

let client: Client | undefined

export async function startReports(): Promise<void> {
  if (!ERROR_REPORTING_KEY) return
  const sentry = await import('@sentry/react-native')
  sentry.init({
    dsn: ERROR_REPORTING_KEY,
    environment: APP_ENV,
    tracesSampleRate: 0.2,
    sendDefaultPii: false,
    beforeSend: scrubEvent,
    beforeSendTransaction: scrubEvent,
    beforeBreadcrumb: scrubBreadcrumb,
  })
  client = sentry
}

export const reportError = (error: unknown, context: ReportContext): void => {
  client?.captureException(error, context)
}

export const leaveBreadcrumb = (breadcrumb: Breadcrumb): void => client?.addBreadcrumb(breadcrumb)
