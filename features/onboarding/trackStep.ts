import { type OnboardingIntent, progressFor } from '@/lib/account/onboarding'
import type { OnboardingEvent, OnboardingStep } from '@/lib/records'
import { bucketDuration, trackOnboardingStep } from '@/lib/telemetry/analytics'

/** Records what happened on a step; `shownAt` is when its screen first showed. */
export function trackStep(
  step: OnboardingStep,
  intent: OnboardingIntent | undefined,
  action: OnboardingEvent['action'],
  shownAt?: number,
): void {
  const { index, total } = progressFor(step, intent)
  const durationBucket = shownAt === undefined ? undefined : bucketDuration(Date.now() - shownAt)
  trackOnboardingStep({ step, stepIndex: index, totalSteps: total, action, durationBucket })
}
