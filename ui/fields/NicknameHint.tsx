/*
 * Turns the state of a nickname check into a short coloured line, or into nothing while the state
 * is `idle`. The check itself runs elsewhere and arrives as `status`.
 */
import type { NicknameStatus } from '@/lib/account/nicknameCheck'

import { LiveRegion } from '../states/LiveRegion'
import { TextWithSigns } from '../TextWithSigns'
import { Fonts, type Theme, themedStyles, Type, useTheme } from '../theme'

/**
 * `satisfies` demands an entry for each status, while `as const` keeps the colours as exact keys,
 * so `theme[hint.color]` type-checks.
 */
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
  // The region stays mounted without a hint, because screen readers announce changes inside a live
  // region they already know. Only its margin comes and goes.
  return (
    <LiveRegion style={hint && styles.place}>
      {hint && <TextWithSigns style={[styles.hint, { color: theme[hint.color] }]}>{hint.text}</TextWithSigns>}
    </LiveRegion>
  )
}

const useStyles = themedStyles(() => ({
  place: { marginTop: 10 },
  hint: { fontFamily: Fonts.semiBold, fontSize: Type.label },
}))
