/** The error-reporting client. Its code loads only when the build names a project for it. */
import type { Breadcrumb } from '@sentry/react-native'
import { type ComponentType, lazy } from 'react'

import { withinTime } from '../async/waiting'
import { APP_ENV, ERROR_REPORTING_KEY } from '../client/config'
import { scrubBreadcrumb, scrubEvent } from './scrub'

/** A page on a slow line starts without the client; reports follow once it is there. */
const START_LIMIT_MS = 3000

type Client = typeof import('@sentry/react-native')

interface ReportContext {
  tags?: Record<string, string>
  extra?: Record<string, unknown>
}

let client: Client | undefined

/** An iPhone's native half notes whole addresses of its own accord, and reports crashes without asking our filters. */
const NATIVE_OPTIONS = { enableNetworkBreadcrumbs: false }

async function startReports(): Promise<Client> {
  const sentry = await import('@sentry/react-native')
  sentry.init({
    ...NATIVE_OPTIONS,
    dsn: ERROR_REPORTING_KEY,
    environment: APP_ENV,
    tracesSampleRate: 0.2,
    sendDefaultPii: false,
    beforeSend: scrubEvent,
    beforeSendTransaction: scrubEvent,
    beforeBreadcrumb: scrubBreadcrumb,
    // In a browser it would note the labels of what is clicked, people's names among them.
    integrations: [sentry.breadcrumbsIntegration({ dom: false })],
  })
  client = sentry
  return sentry
}

/** Starts the client, if the build has one, and puts the app's root into the client's own. */
export function withReports(Root: ComponentType): ComponentType {
  if (!ERROR_REPORTING_KEY) return Root
  const starting = startReports().catch(() => null)
  return lazy(async () => {
    const started = await withinTime(starting, START_LIMIT_MS, null)
    return { default: started ? started.wrap(Root) : Root }
  })
}

export const reportError = (error: unknown, context: ReportContext): void => {
  client?.captureException(error, context)
}

export const leaveBreadcrumb = (breadcrumb: Breadcrumb): void => client?.addBreadcrumb(breadcrumb)
