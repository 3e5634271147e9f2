/** The answers of the first steps and the step the newcomer is on, kept on the device to go on from there later. */
import { createContext, type PropsWithChildren, useContext, useEffect, useState } from 'react'

import { loadOnboarding, type OnboardingDraft, type OnboardingProgress, saveOnboarding } from '@/lib/account/onboarding'
import type { OnboardingStep } from '@/lib/records'

interface Shown {
  /** What was stored has been read. */
  ready: boolean
  draft: OnboardingDraft
  /** The step that was stored when this visit began. */
  resumeStep: OnboardingStep | null
}

function createOperations(show: (change: Partial<Shown>) => void) {
  let step: OnboardingStep = 'name'
  let draft: OnboardingDraft = {}
  const save = () => void saveOnboarding(step, draft)

  return {
    restore(stored: OnboardingProgress | null): void {
      if (stored) {
        step = stored.step
        draft = stored.draft ?? {}
      }
      show({ ready: true, draft, resumeStep: stored?.step ?? null })
    },

    /** A field given as undefined is removed. */
    update(patch: Partial<OnboardingDraft>): void {
      draft = { ...draft, ...patch }
      show({ draft })
      save()
    },

    setStep(next: OnboardingStep): void {
      if (next === step) return
      step = next
      save()
    },

    /** Holds what `update` was given a moment ago, before the screen has drawn it. */
    latestDraft: (): OnboardingDraft => draft,
  }
}

type Onboarding = Shown & Omit<ReturnType<typeof createOperations>, 'restore'>

const OnboardingContext = createContext<Onboarding | null>(null)

export function OnboardingProvider({ children }: PropsWithChildren) {
  const [shown, setShown] = useState<Shown>({ ready: false, draft: {}, resumeStep: null })
  const [{ restore, ...operations }] = useState(() =>
    createOperations(change => setShown(current => ({ ...current, ...change }))),
  )

  useEffect(() => {
    let closed = false
    void loadOnboarding().then(stored => {
      if (!closed) restore(stored)
    })
    return () => {
      closed = true
    }
  }, [restore])

  return <OnboardingContext value={{ ...shown, ...operations }}>{children}</OnboardingContext>
}

export function useOnboarding(): Onboarding {
  const onboarding = useContext(OnboardingContext)
  if (!onboarding) throw new Error('useOnboarding must be used within OnboardingProvider')
  return onboarding
}
