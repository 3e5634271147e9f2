import { View } from 'react-native'

import type { NicknameStatus } from '@/lib/account/nicknameCheck'

import { Text } from '../Text'
import { Fonts, type Theme, themedStyles, Type, useTheme } from '../theme'

const HINTS = {
  idle: null,
  checking: { text: 'Проверяем…', color: 'muted' },
  free: { text: 'Свободно ✓', color: 'successInk' },
  taken: { text: 'Занят — выберите другой', color: 'danger' },
  invalid: { text: 'Только латиница, цифры, _ и .', color: 'danger' },
} as const satisfies Record<NicknameStatus, { text: string; color: keyof Theme } | null>

/** What is known of the typed nickname, under its field. */
export function NicknameHint({ status }: { status: NicknameStatus }) {
  const styles = useStyles()
  const theme = useTheme()
  const hint = HINTS[status]
  return (
    <View aria-live="polite">
      {hint && <Text style={[styles.hint, { color: theme[hint.color] }]}>{hint.text}</Text>}
    </View>
  )
}

const useStyles = themedStyles(() => ({
  hint: { marginTop: 10, fontFamily: Fonts.semiBold, fontSize: Type.label },
}))
