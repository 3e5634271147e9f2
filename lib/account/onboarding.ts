/**
 * The steps that lead a newcomer from a name to a first meeting: their order, the shorter ways through them,
 * where to go on, and what the last one saves.
 */
import { normalizeCity, normalizeCountry } from '../geo/cities'
import type { LocationPermission } from '../geo/location'
import type { Daypart, OnboardingFlow, OnboardingStep, Privacy, ProfileWrite, User, WeekPart } from '../records'
import { cacheGet, cacheSet } from '../storage/cache'

export { DEFAULT_RADIUS_KM } from '../activities/feed/prefs'

/** What the newcomer came for; it picks the way through the steps. */
export type OnboardingIntent = OnboardingFlow

type MaybeIntent = OnboardingIntent | null | undefined
type MaybeUser = User | null | undefined

export const ONBOARDING_STEPS: readonly { id: OnboardingStep; skippable: boolean }[] = [
  { id: 'name', skippable: false },
  { id: 'intent', skippable: false },
  { id: 'nickname', skippable: false },
  { id: 'photo', skippable: true },
  { id: 'gender', skippable: false },
  { id: 'birthdate', skippable: false },
  { id: 'location', skippable: false },
  { id: 'interests', skippable: false },
  { id: 'time', skippable: true },
  { id: 'radius', skippable: true },
  { id: 'geo', skippable: true },
  { id: 'notifications', skippable: true },
  { id: 'suggestions', skippable: false },
  { id: 'privacy', skippable: false },
  { id: 'invite', skippable: true },
  { id: 'tour-join', skippable: true },
  { id: 'tour-checkin', skippable: true },
  { id: 'tour-reputation', skippable: true },
  { id: 'tour-chat', skippable: true },
  { id: 'tour-bill', skippable: true },
  { id: 'tour-circle', skippable: true },
  { id: 'done', skippable: false },
]

const ALL_STEPS = ONBOARDING_STEPS.map(({ id }) => id)
/** The ways keep the full order. */
const HOST_STEPS: readonly OnboardingStep[] = ['name', 'intent', 'done']
const FIND_STEPS: readonly OnboardingStep[] = ['name', 'intent', 'location', 'interests', 'done']
const SKIPPABLE_TO_FIND: readonly string[] = ['gender', 'birthdate', 'interests', 'suggestions', 'privacy']

/** Tour spots left for one-time hints after one of the shorter ways. */
export const DEFERRED_TOUR = ['chat', 'bill', 'circle'] as const

/** Fewer are not accepted when every step is passed. */
export const MIN_INTERESTS = 3

export const DAYPART_OPTIONS: readonly { key: Daypart; label: string }[] = [
  { key: 'morning', label: 'Утро' },
  { key: 'day', label: 'День' },
  { key: 'evening', label: 'Вечер' },
]

export const DAYS_OPTIONS: readonly { key: WeekPart; label: string }[] = [
  { key: 'weekdays', label: 'Будни' },
  { key: 'weekends', label: 'Выходные' },
]

// ───────────── Order ─────────────

/** -1 for a text that names no step. */
const placeIn = (steps: readonly OnboardingStep[], step: string): number => steps.findIndex(id => id === step)

export const isOnboardingStep = (value: unknown): value is OnboardingStep => ALL_STEPS.some(id => id === value)

export function stepsFor(intent: MaybeIntent): readonly OnboardingStep[] {
  if (intent === 'host') return HOST_STEPS
  return intent === 'find' ? FIND_STEPS : ALL_STEPS
}

export const isSkippable = (step: string, intent: MaybeIntent): boolean =>
  (intent === 'find' && SKIPPABLE_TO_FIND.includes(step)) ||
  ONBOARDING_STEPS.some(({ id, skippable }) => id === step && skippable)

/** The step may lie off the way that the intent picks. */
export function nextStepFor(step: string, intent: MaybeIntent): OnboardingStep | null {
  const place = placeIn(ALL_STEPS, step)
  return stepsFor(intent).find(id => placeIn(ALL_STEPS, id) > place) ?? null
}

export function prevStepFor(step: string, intent: MaybeIntent): OnboardingStep | null {
  const place = placeIn(ALL_STEPS, step)
  return stepsFor(intent).findLast(id => placeIn(ALL_STEPS, id) < place) ?? null
}

/** Until an intent is chosen, steps of the way to a meeting count as part of it; others count in the full order. */
export function progressFor(step: string, intent: MaybeIntent): { index: number; total: number } {
  const way = intent === 'host' ? HOST_STEPS : FIND_STEPS
  const steps = placeIn(way, step) >= 0 ? way : ALL_STEPS
  return { index: placeIn(steps, step), total: steps.length }
}

// ───────────── Going on where the user left ─────────────

const isFilled = (text: string | null | undefined): boolean => Boolean(text?.trim())

/** The first thing that the record lacks when every step is passed. */
export function deriveStep(user: MaybeUser): OnboardingStep {
  if (!user || !isFilled(user.firstName) || !isFilled(user.lastName)) return 'name'
  if (!isFilled(user.nickname)) return 'nickname'
  if (!user.gender) return 'gender'
  if (!user.birthDate) return 'birthdate'
  if (!isFilled(user.country) || !isFilled(user.city)) return 'location'
  return user.interestTags?.length ? 'suggestions' : 'interests'
}

/** What the way of the intent can't do without. */
export function missingInBranch(user: MaybeUser, intent: MaybeIntent): 'name' | 'location' | null {
  if (!user || !isFilled(user.firstName) || !isFilled(user.nickname)) return 'name'
  return intent === 'find' && !(isFilled(user.country) && isFilled(user.city)) ? 'location' : null
}

export function resumeStepFor(user: MaybeUser, stored: OnboardingStep | null, intent: MaybeIntent): OnboardingStep {
  if (intent === 'host' || intent === 'find') {
    const missing = missingInBranch(user, intent)
    if (missing) return missing
    if (!stored) return 'done'
    return stepsFor(intent).includes(stored) ? stored : (nextStepFor(stored, intent) ?? 'done')
  }
  const lacking = deriveStep(user)
  if (lacking === 'suggestions') return stored ?? 'suggestions'
  return stored || lacking === 'name' ? lacking : 'intent'
}

// ───────────── The answers ─────────────

/** The answers given so far. */
export interface OnboardingDraft extends Omit<ProfileWrite, 'onboardingFlow' | 'bio'> {
  intent?: OnboardingIntent
  privacy?: Privacy
  /** The service won't do without a last name. */
  needLastName?: boolean
}

export interface OnboardingProgress {
  step: OnboardingStep
  draft: OnboardingDraft
}

const PROGRESS_KEY = 'onboarding-progress'

export async function loadOnboarding(): Promise<OnboardingProgress | null> {
  const stored = await cacheGet<OnboardingProgress>(PROGRESS_KEY)
  return isOnboardingStep(stored?.step) ? stored : null
}

export const saveOnboarding = (step: OnboardingStep, draft: OnboardingDraft): Promise<void> =>
  cacheSet(PROGRESS_KEY, { step, draft } satisfies OnboardingProgress)

export const clearOnboarding = (): Promise<void> => cacheSet(PROGRESS_KEY, null)

/** What finishing saves in the profile: the answers, and what the record already holds where there is none. */
export function completionPayload(user: MaybeUser, draft: OnboardingDraft): ProfileWrite {
  const typedCountry = draft.country ?? user?.country ?? ''
  const typedCity = draft.city ?? user?.city ?? ''
  const country = normalizeCountry(typedCountry) ?? typedCountry
  const city = normalizeCity(country, typedCity) ?? typedCity
  const isHost = draft.intent === 'host'
  return {
    onboardingFlow: draft.intent,
    firstName: draft.firstName ?? user?.firstName ?? '',
    lastName: (draft.lastName ?? user?.lastName)?.trim() || undefined,
    nickname: draft.nickname ?? user?.nickname ?? '',
    gender: draft.gender ?? user?.gender ?? undefined,
    birthDate: draft.birthDate ?? user?.birthDate?.slice(0, 10),
    // Hosts are never asked for an area: an empty one would wipe what the service knows.
    country: isHost ? country || undefined : country,
    city: isHost ? city || undefined : city,
    interestTags: draft.interestTags ?? user?.interestTags ?? [],
    suggestFrequency: draft.suggestFrequency ?? user?.suggestFrequency ?? 'off',
    avatarUrl: draft.avatarUrl || undefined,
    radiusKm: draft.radiusKm,
    timePrefs: draft.timePrefs,
  }
}

/** Why no city was found from the device's position, and whether the phone's settings could help. */
export function locationNote(
  hasPosition: boolean,
  permission: LocationPermission,
): { text: string | null; settings: boolean } {
  if (hasPosition) {
    return { text: 'Не получилось определить город по геолокации. Укажите район вручную.', settings: false }
  }
  if (permission === 'blocked') {
    return {
      text: 'Геолокация запрещена в настройках телефона — укажите район вручную или откройте настройки.',
      settings: true,
    }
  }
  return { text: null, settings: false }
}
