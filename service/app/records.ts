/** What the service remembers of the app itself. */
import type { AnalyticsEvent, AndroidRelease, OnboardingEvent } from '@/lib/records'

export const appRecords = () => ({
  /** A newer app to offer; tests set it. */
  androidRelease: null as AndroidRelease | null,
  analytics: [] as (AnalyticsEvent | OnboardingEvent)[],
})
