import { useState } from 'react'
import { View } from 'react-native'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { PRIVACY_DEFAULTS, PRIVACY_ROWS } from '@/features/onboarding/privacy'
import { StepShell } from '@/features/onboarding/StepShell'
import { api, path } from '@/lib/client/api'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'
import { Toggle } from '@/ui/fields/Toggle'

export function PrivacyStep() {
  const styles = useStyles()
  const { draft, update } = useOnboarding()
  const [privacy, setPrivacy] = useState(draft.privacy ?? PRIVACY_DEFAULTS)

  const next = async () => {
    update({ privacy })
    // The last step sends it again and tells of a failure.
    await api.put(path`/me/privacy`, privacy).catch(() => {})
  }

  return (
    <StepShell
      step="privacy"
      title="Приватность"
      subtitle="Пара настроек — их можно изменить позже в «Настройках»."
      onNext={next}
    >
      <View style={styles.rows}>
        {PRIVACY_ROWS.map(({ key, title, hint }) => (
          <View key={key} style={styles.card}>
            <View style={styles.words}>
              <Text style={styles.title}>{title}</Text>
              <Text style={styles.hint}>{hint}</Text>
            </View>
            <Toggle
              accessibilityLabel={title}
              value={privacy[key]}
              onValueChange={value => setPrivacy({ ...privacy, [key]: value })}
            />
          </View>
        ))}
      </View>
    </StepShell>
  )
}

const useStyles = themedStyles(theme => ({
  rows: { gap: 12 },
  card: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    padding: 16,
    backgroundColor: theme.surface,
  },
  words: { flex: 1, gap: 4 },
  title: { ...TEXT.strong(theme), lineHeight: 20 },
  hint: TEXT.hint(theme),
}))
