/** Small records of what people use. They are sent on the side: nobody waits for them, and what fails is dropped. */
import { onDeviceWipe } from '../account/deviceWipe'
import { api, path } from '../client/api'
import { MINUTE_MS } from '../durations'
import type { AnalyticsEvent, OnboardingEvent } from '../records'

/** How long one opening of the app, or of one activity, counts as the same. */
export const THROTTLE_MS = 30 * MINUTE_MS

type EventOf<Type extends AnalyticsEvent['type']> = Extract<AnalyticsEvent, { type: Type }>
type ViewSource = EventOf<'ActivityViewed'>['source']
type DurationBucket = NonNullable<OnboardingEvent['durationBucket']>

const passedAt = new Map<string, number>()
let viewSource: ViewSource | undefined

onDeviceWipe(() => {
  passedAt.clear()
  viewSource = undefined
})

/** Queued behind the caller's own work. */
const send = (event: AnalyticsEvent): void => {
  Promise.resolve()
    .then(() => api.post(path`/analytics/events`, event))
    .catch(() => {})
}

/** Lets one event through per key and window. */
export function throttleGate(passed: Map<string, number>, key: string, now: number, windowMs = THROTTLE_MS): boolean {
  const last = passed.get(key)
  if (last !== undefined && now - last < windowMs) return false
  passed.set(key, now)
  return true
}

/** `coldStart`: the signed-in session began; otherwise the app came back to the foreground. */
export function trackAppOpened(platform: EventOf<'AppOpened'>['platform'], coldStart: boolean): void {
  if (throttleGate(passedAt, 'app', Date.now())) send({ type: 'AppOpened', platform, coldStart })
}

/** Types come from outside: what doesn't look like one is not passed on. */
export function pushTypeForAnalytics(type: string): string {
  const name = type.trim().toLowerCase()
  return /^[a-z][a-z0-9_]{0,39}$/.test(name) ? name : 'unknown'
}

export const trackPushOpened = (type: string, viaAction: boolean): void =>
  send({ type: 'PushOpened', notificationType: pushTypeForAnalytics(type), viaAction })

export const trackShareOpened = (share: Omit<EventOf<'ShareOpened'>, 'type'>): void =>
  send({ type: 'ShareOpened', ...share })

/** Tells the next view of an activity, and only that one, where it came from. */
export const hintActivityViewSource = (source: ViewSource): void => {
  viewSource = source
}

export function trackActivityViewed(activityId: string): void {
  const source = viewSource ?? 'other'
  viewSource = undefined
  if (activityId && throttleGate(passedAt, `view:${activityId}`, Date.now()))
    send({ type: 'ActivityViewed', activityId, source })
}

export function bucketDuration(ms: number): DurationBucket {
  if (ms < 5000) return 'under5s'
  if (ms < 15_000) return 'under15s'
  return ms < 60_000 ? 'under60s' : 'over60s'
}

export const trackOnboardingStep = (step: OnboardingEvent): void => {
  api.post(path`/analytics/onboarding`, step).catch(() => {})
}
