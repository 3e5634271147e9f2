import { useState } from 'react'

import { isNicknameTaken, patchProfile, SAVE_FAILED, saveProblem } from '@/lib/account/profile'
import { useAuth } from '@/lib/account/session'
import type { ProfileWrite } from '@/lib/records'

import { useOnboarding } from '../OnboardingProvider'

type Answer = Omit<ProfileWrite, 'onboardingFlow' | 'bio'>

/** Saves a step's answer at once: in the profile and, once that holds it, in the draft. */
export function useSaveAnswer() {
  const { update } = useOnboarding()
  const { user, setUser } = useAuth()
  const [error, setError] = useState<string | null>(null)
  const [takenNickname, setTakenNickname] = useState<string>()

  /** False after a failure, which `error` then tells. `taken` is for a nickname that belongs to somebody else. */
  const save = async (answer: Answer, texts: { failed?: string; taken?: string } = {}): Promise<boolean> => {
    const { failed = SAVE_FAILED, taken = failed } = texts
    setError(null)
    try {
      await patchProfile(answer)
    } catch (failure) {
      setError(saveProblem(failure, { failed, taken }))
      if (isNicknameTaken(failure)) setTakenNickname(answer.nickname)
      return false
    }
    update(answer)
    // Without a network, the next start goes by the record on the device: it would ask for this again.
    if (user) setUser({ id: user.id, ...answer })
    return true
  }

  /** Keeps the newcomer on the step. */
  const refuse = (problem: string): false => {
    setError(problem)
    return false
  }

  return { error, setError, takenNickname, refuse, save }
}
