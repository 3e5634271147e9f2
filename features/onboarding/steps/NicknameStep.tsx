import { useState } from 'react'
import { View } from 'react-native'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { useAuth } from '@/lib/account/session'
import { Text } from '@/ui/Text'
import { TextField } from '@/ui/fields/TextField'
import { Fonts, type Theme, themedStyles, Type, useTheme } from '@/ui/theme'

import { hasNicknameLetters, MIN_NICKNAME_LENGTH, type NicknameStatus, useNicknameStatus } from './nicknames'
import { useSaveAnswer } from './useSaveAnswer'

const HINTS: Record<NicknameStatus, { text: string; color: keyof Theme } | null> = {
  idle: null,
  checking: { text: 'Проверяем…', color: 'muted' },
  free: { text: 'Свободно ✓', color: 'successDot' },
  taken: { text: 'Занят — выберите другой', color: 'danger' },
  invalid: { text: 'Только латиница, цифры, _ и .', color: 'danger' },
}

function problemOf(nickname: string, status: NicknameStatus): string | null {
  if (nickname.length < MIN_NICKNAME_LENGTH) return 'Укажите никнейм (мин. 2 символа)'
  if (!hasNicknameLetters(nickname)) return 'Никнейм: латиница, цифры, _ и .'
  if (status === 'taken') return 'Этот никнейм занят — выберите другой'
  return status === 'checking' ? 'Подождите — проверяем никнейм…' : null
}

export function NicknameStep() {
  const styles = useStyles()
  const theme = useTheme()
  const { draft } = useOnboarding()
  const { user } = useAuth()
  const { error, refuse, save } = useSaveAnswer()
  const [typed, setTyped] = useState(draft.nickname ?? user?.nickname ?? '')
  const nickname = typed.trim().replace(/^@/, '')
  const status = useNicknameStatus(nickname, user?.nickname?.trim())
  const hint = HINTS[status]

  const next = () => {
    const problem = problemOf(nickname, status)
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
      <TextField
        label="Никнейм"
        placeholder="@nickname"
        autoCapitalize="none"
        autoCorrect={false}
        value={typed}
        onChangeText={setTyped}
      />
      <View aria-live="polite">
        {hint && <Text style={[styles.hint, { color: theme[hint.color] }]}>{hint.text}</Text>}
      </View>
    </StepShell>
  )
}

const useStyles = themedStyles(() => ({
  hint: { marginTop: 10, fontFamily: Fonts.semiBold, fontSize: Type.label },
}))
