/** The end of the first steps: the answers are sent, and the newcomer leaves for a first meeting or for the feed. */
import { type Href, router, useNavigation } from 'expo-router'
import { useEffect, useEffectEvent, useRef, useState } from 'react'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { trackStep } from '@/features/onboarding/trackStep'
import { fetchLandingWelcome } from '@/lib/account/landingWelcome'
import { clearOnboarding, deriveStep } from '@/lib/account/onboarding'
import { useAuth } from '@/lib/account/session'
import { DEFAULT_RADIUS_KM, type UserPrefs } from '@/lib/activities/feed/prefs'
import { ifAnswered } from '@/lib/client/whatBecameOf'
import { useForgetScreensBelow } from '@/lib/device/window/pageHistory'
import type { User } from '@/lib/records'
import { LoadingScreen } from '@/ui/states/LoadingScreen'
import { notify } from '@/ui/toast/toast'

import { findFirstMeetings, type FirstMeetings } from './findFirstMeetings'
import { FirstMeetingsScreen } from './FirstMeetingsScreen'
import { saveAnswers } from './saveAnswers'
import { SaveFailed } from './SaveFailed'

type Progress = 'working' | 'failed' | FirstMeetings

const NOT_LOADED: FirstMeetings = { failed: true, meetings: [], isNearDevice: false, isPlaceKnown: true }

export function DoneStep() {
  const navigation = useNavigation()
  const forgetSteps = useForgetScreensBelow()
  const { draft, update } = useOnboarding()
  const { user, setUser, refresh } = useAuth()
  const [progress, setProgress] = useState<Progress>('working')
  const [openedAt] = useState(Date.now)
  /** Until the newcomer has left, by whatever way. */
  const isOpen = useRef(false)
  const { intent } = draft
  const interests = draft.interestTags ?? user?.interestTags ?? []
  const prefs: UserPrefs = { radiusKm: draft.radiusKm ?? DEFAULT_RADIUS_KM, timePrefs: draft.timePrefs ?? null }

  const leave = async (next?: Href) => {
    if (!isOpen.current) return
    isOpen.current = false
    trackStep('done', intent, 'submitted', openedAt)
    await forgetSteps()
    await clearOnboarding()
    // A notification that was tapped before opens its screen above this one as soon as the profile is complete.
    if (!navigation.isFocused()) router.dismissAll()
    router.replace('/feed')
    // In one go they would be one change to a browser, whose back button would lead here.
    if (next) setTimeout(() => router.push(next))
  }

  const askForMissing = (saved: User) => {
    if (saved.firstName && !saved.lastName?.trim()) {
      update({ needLastName: true })
      notify('Нужна фамилия', 'Этой версии сервера без неё не обойтись.')
      router.replace('/onboarding/name')
    } else {
      update({ intent: undefined })
      notify('Ещё пара вопросов', 'Чтобы профиль заработал, заполните оставшиеся поля.')
      router.replace(`/onboarding/${deriveStep(saved)}`)
    }
  }

  const findMeetings = async (): Promise<Progress> => {
    const { country, city } = { ...user, ...draft }
    const found = findFirstMeetings({ country, city, interests, prefs }).catch(() => NOT_LOADED)
    // Whom an invitation has given a seat has their first meeting. It opens by itself above the feed.
    const welcome = await ifAnswered(fetchLandingWelcome())
    if (welcome?.status !== 'joined') return found
    await leave()
    return 'working'
  }

  const finish = async (): Promise<Progress> => {
    const answer = await saveAnswers(user, draft, prefs).catch(() => null)
    if (!answer) return 'failed'
    const { saved, isComplete } = answer
    if (!isComplete) {
      if (isOpen.current) askForMissing(saved)
      return 'working'
    }

    // A refresh that fails must not leave a finished newcomer with the old record.
    setUser(saved)
    await refresh()
    if (!isOpen.current) return 'working'
    if (intent === 'host') {
      await leave('/create')
      return 'working'
    }
    return findMeetings()
  }

  const begin = useEffectEvent(() => void finish().then(setProgress))
  useEffect(() => {
    isOpen.current = true
    begin()
    return () => {
      isOpen.current = false
    }
  }, [])

  const retry = (work: () => Promise<Progress>) => {
    setProgress('working')
    void work().then(setProgress)
  }

  if (progress === 'working') return <LoadingScreen />
  if (progress === 'failed') return <SaveFailed onRetry={() => retry(finish)} />
  return <FirstMeetingsScreen {...progress} interests={interests} onRetry={() => retry(findMeetings)} onLeave={leave} />
}
