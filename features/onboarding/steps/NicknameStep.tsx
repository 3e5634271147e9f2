import { useState } from 'react'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { nicknameProblem, STILL_CHECKING, typedNickname, useNicknameStatus } from '@/lib/account/nicknameCheck'
import { useAuth } from '@/lib/account/session'
import { NicknameHint } from '@/ui/fields/NicknameHint'

import { StepField } from '../answering/StepField'
import { useSaveAnswer } from '../answering/useSaveAnswer'

export function NicknameStep() {
  const { draft } = useOnboarding()
  const { user } = useAuth()
  const { error, setError, takenNickname, refuse, save } = useSaveAnswer()
  const [typed, setTyped] = useState(draft.nickname ?? user?.nickname ?? '')
  const nickname = typedNickname(typed)
  const status = useNicknameStatus(nickname, user?.nickname?.trim(), takenNickname)
  if (error === STILL_CHECKING && status !== 'checking') setError(null)

  const next = () => {
    const problem = nicknameProblem(nickname, status, 'Укажите никнейм (мин. 2 символа)')
    return problem ? refuse(problem) : save({ nickname }, { taken: 'Этот никнейм уже занят.' })
  }

  return (
    <StepShell
      step="nickname"
      title="Выберите никнейм"
      subtitle="Уникальное имя для поиска и приглашений."
      onNext={next}
      error={error}
    >
      <StepField
        label="Никнейм"
        placeholder="@nickname"
        autoCapitalize="none"
        autoCorrect={false}
        value={typed}
        onChangeText={setTyped}
      />
      <NicknameHint status={status} />
    </StepShell>
  )
}
