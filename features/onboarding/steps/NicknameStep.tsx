/*
 * Lets the newcomer choose a nickname, checking it while they type and saving it on the way to the
 * next step. The typed text is normalised, its status looked up, and a problem derived from both.
 * The hint follows the status at once, whereas the problem is shown only after a try.
 */
import { useState } from 'react'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { nicknameProblem, typedNickname, useNicknameStatus } from '@/lib/account/nicknameCheck'
import { useAuth } from '@/lib/account/session'
import { NicknameHint } from '@/ui/fields/NicknameHint'

import { StepField } from '../answering/StepField'
import { useSaveAnswer } from '../answering/useSaveAnswer'

export function NicknameStep() {
  const { draft } = useOnboarding()
  const { user } = useAuth()
  const { error, setError, takenNickname, save } = useSaveAnswer()
  const [typed, setTyped] = useState(draft.nickname ?? user?.nickname ?? '')
  const nickname = typedNickname(typed)
  // The account's own nickname needs no check. One that a save found taken is passed in too, so
  // the hint agrees with the error.
  const status = useNicknameStatus(nickname, user?.nickname?.trim(), takenNickname)
  const [hasTried, setHasTried] = useState(false)
  // Derived anew at each render, so a shown "wait" text vanishes as soon as the check is answered.
  const problem = nicknameProblem(nickname, status, 'Укажите никнейм (мин. 2 символа)')

  const change = (text: string) => {
    // All is well by now: what the next letter breaks is told at the next try.
    if (!problem) setHasTried(false)
    setTyped(text)
  }

  const next = () => {
    setError(null)
    setHasTried(true)
    return !problem && save({ nickname }, { taken: 'Этот никнейм уже занят.' })
  }

  return (
    <StepShell
      step="nickname"
      title="Выберите никнейм"
      subtitle="Уникальное имя для поиска и приглашений."
      onNext={next}
      error={error ?? (hasTried ? problem : null)}
    >
      <StepField
        label="Никнейм"
        placeholder="@nickname"
        autoCapitalize="none"
        autoCorrect={false}
        value={typed}
        onChangeText={change}
      />
      <NicknameHint status={status} />
    </StepShell>
  )
}
