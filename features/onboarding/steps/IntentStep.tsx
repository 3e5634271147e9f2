import { View } from 'react-native'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell, useStepAdvance } from '@/features/onboarding/StepShell'
import type { OnboardingIntent } from '@/lib/account/onboarding'
import { Icon } from '@/ui/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, hardShadow, PRESSED, SHAPE, themedStyles, Type, useTheme } from '@/ui/theme'

const INTENTS: { key: OnboardingIntent; title: string; text: string }[] = [
  { key: 'host', title: 'Хочу собрать встречу', text: 'Одна фраза и ссылка — позовёте своих в чат.' },
  { key: 'find', title: 'Хочу найти, куда сходить', text: 'Покажем встречи рядом — выберете одну.' },
]

/** What the newcomer came for; each card goes on at once, by its own way. */
export function IntentStep() {
  return (
    <StepShell step="intent" title="Зачем вы здесь?">
      <Choices />
    </StepShell>
  )
}

function Choices() {
  const styles = useStyles()
  const { ink } = useTheme()
  const { update } = useOnboarding()
  const goOn = useStepAdvance()
  return (
    <View style={styles.choices}>
      <View role="radiogroup" aria-label="Зачем вы здесь?" style={styles.choices}>
        {INTENTS.map(({ key, title, text }) => (
          <Pressable
            key={key}
            role="radio"
            label={title}
            aria-checked={false}
            onPress={() => goOn(() => update({ intent: key }))}
            style={({ pressed }) => [styles.card, pressed && PRESSED]}
          >
            <View style={styles.words}>
              <Text style={styles.title}>{title}</Text>
              <Text style={styles.text}>{text}</Text>
            </View>
            <View style={styles.chevron}>
              <Icon name="back" size={22} color={ink} />
            </View>
          </Pressable>
        ))}
      </View>
      <Text style={styles.text}>Выбор не окончательный: собирать и ходить можно и так и так.</Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  choices: { gap: 16 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 18,
    borderRadius: SHAPE.radiusCard,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    ...hardShadow(theme, SHAPE.shadow.card),
  },
  words: { flex: 1, gap: 4 },
  title: { fontFamily: Fonts.black, fontSize: Type.card, lineHeight: 25, color: theme.ink },
  text: { fontFamily: Fonts.semiBold, fontSize: Type.body, lineHeight: 20, color: theme.muted },
  chevron: { transform: [{ rotate: '180deg' }] },
}))
