import { cacheSet } from '../storage/cache'
import {
  clearOnboarding,
  completionPayload,
  deriveStep,
  isSkippable,
  loadOnboarding,
  locationNote,
  nextStepFor,
  type OnboardingIntent,
  prevStepFor,
  progressFor,
  resumeStepFor,
  saveOnboarding,
} from './onboarding'
import type { OnboardingStep, User } from '../records'

type Way = OnboardingIntent | undefined

const COMPLETE: User = {
  id: '1',
  name: 'Анна Петрова',
  initials: 'АП',
  colorHex: '#101010',
  firstName: 'Анна',
  lastName: 'Петрова',
  nickname: 'anna',
  email: 'anna@example.com',
  bio: null,
  gender: 'female',
  birthDate: '1990-06-05',
  country: 'Россия',
  city: 'Казань',
  interestTags: ['кофе'],
  suggestFrequency: 'weekly',
  radiusKm: null,
  timePrefs: null,
  privacy: { publicProfile: true, showDistance: true, invitesFromAll: true },
  profileComplete: false,
  organizerLevel: 0,
}
const userWithout = (missing: Partial<User>): User => ({ ...COMPLETE, ...missing })

test.each<[string, Way, string | null, string | null]>([
  ['name', undefined, null, 'intent'],
  ['intent', 'host', 'name', 'done'],
  ['intent', 'find', 'name', 'location'],
  ['nickname', 'host', 'intent', 'done'],
  ['nickname', 'find', 'intent', 'location'],
  ['photo', 'find', 'intent', 'location'],
  ['tour-bill', 'find', 'interests', 'done'],
  ['tour-circle', undefined, 'tour-bill', 'done'],
  ['done', 'find', 'interests', null],
  ['no such step', 'host', null, 'name'],
])('around %s on the way to %s lie %s and %s', (step, intent, previous, next) => {
  expect(prevStepFor(step, intent)).toBe(previous)
  expect(nextStepFor(step, intent)).toBe(next)
})

test.each<[string, Way, number, number]>([
  ['name', undefined, 0, 5],
  ['nickname', undefined, 2, 22],
  ['location', undefined, 2, 5],
  ['privacy', undefined, 13, 22],
  ['done', undefined, 4, 5],
  ['done', 'host', 2, 3],
  ['photo', 'host', 3, 22],
  ['no such step', 'find', -1, 22],
])('the bar of %s on the way to %s stands at %i of %i', (step, intent, index, total) => {
  expect(progressFor(step, intent)).toEqual({ index, total })
})

test.each<[string, Way, boolean]>([
  ['gender', 'find', true],
  ['gender', 'host', false],
  ['gender', undefined, false],
  ['location', 'find', false],
  ['tour-bill', 'host', true],
  ['no such step', 'find', false],
])('%s on the way to %s can be skipped: %s', (step, intent, skippable) => {
  expect(isSkippable(step, intent)).toBe(skippable)
})

test.each<[OnboardingStep, User | null]>([
  ['name', null],
  ['name', userWithout({ lastName: ' ' })],
  ['nickname', userWithout({ nickname: null })],
  ['gender', userWithout({ gender: null })],
  ['birthdate', userWithout({ birthDate: null })],
  ['location', userWithout({ city: '' })],
  ['interests', userWithout({ interestTags: [] })],
  ['interests', userWithout({ interestTags: undefined })],
  ['suggestions', COMPLETE],
])('lacks %s first', (step, user) => {
  expect(deriveStep(user)).toBe(step)
})

test.each<[string, Partial<User>, OnboardingStep | null, Way, OnboardingStep]>([
  ['needs a city to find meetings', { city: null }, 'interests', 'find', 'location'],
  ['needs no last name to host', { lastName: null }, null, 'host', 'done'],
  ['needs a name to host', { firstName: null }, 'done', 'host', 'name'],
  ['goes on at the stored step', {}, 'interests', 'find', 'interests'],
  ['goes on behind a step off the way', {}, 'photo', 'find', 'location'],
  ['has passed everything of the way', {}, 'time', 'find', 'done'],
  ['starts with the name', { lastName: null }, null, undefined, 'name'],
  ['chooses the way before anything else', { nickname: null }, null, undefined, 'intent'],
  ['fills in what is missing', { nickname: null }, 'privacy', undefined, 'nickname'],
  ['goes on in the full order', {}, 'privacy', undefined, 'privacy'],
  ['has told everything about themselves', {}, null, undefined, 'suggestions'],
])('a newcomer who %s', (_name, missing, stored, intent, step) => {
  expect(resumeStepFor(userWithout(missing), stored, intent)).toBe(step)
})

test('unfinished answers last until they are cleared', async () => {
  expect(await loadOnboarding()).toBeNull()
  await saveOnboarding('photo', { firstName: 'Анна' })
  expect(await loadOnboarding()).toEqual({ step: 'photo', draft: { firstName: 'Анна' } })
  await clearOnboarding()
  expect(await loadOnboarding()).toBeNull()
  await cacheSet('onboarding-progress', { step: 'of an older version', draft: {} })
  expect(await loadOnboarding()).toBeNull()
})

describe('what finishing saves', () => {
  const saved = (user: User | null, draft: Parameters<typeof completionPayload>[1]): unknown =>
    JSON.parse(JSON.stringify(completionPayload(user, draft)))

  test('answers go before the record, names of places are put right', () => {
    const user = userWithout({ birthDate: '1990-06-05T00:00:00.000Z', lastName: ' ' })
    const places = { country: 'russia', city: 'kazan' }
    expect(saved(user, { intent: 'find', firstName: 'Аня', ...places, interestTags: [], timePrefs: null })).toEqual({
      onboardingFlow: 'find',
      firstName: 'Аня',
      nickname: 'anna',
      gender: 'female',
      birthDate: '1990-06-05',
      country: 'Россия',
      city: 'Казань',
      interestTags: [],
      suggestFrequency: 'weekly',
      timePrefs: null,
    })
  })

  test('only hosts leave an unknown area out', () => {
    const rest = { firstName: '', nickname: '', interestTags: [], suggestFrequency: 'off' }
    expect(saved(null, { intent: 'host' })).toEqual({ onboardingFlow: 'host', ...rest })
    expect(saved(null, {})).toEqual({ ...rest, country: '', city: '' })
  })
})

test('offers the settings only when they help', () => {
  expect(locationNote(true, 'granted').settings).toBe(false)
  expect(locationNote(false, 'blocked').settings).toBe(true)
  expect(locationNote(false, 'ask')).toEqual({ text: null, settings: false })
})
