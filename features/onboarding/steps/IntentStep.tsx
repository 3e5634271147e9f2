/*
 * Offers two reasons for coming and moves on as soon as one is pressed, so there is no separate
 * button to confirm. The press writes `intent` into the draft, and later steps read it from there
 * to shorten the way. The cards are a component of their own, so `useStepAdvance` is called inside
 * `StepShell` and not beside it.
 */
import { View } from 'react-native'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell, useStepAdvance } from '@/features/onboarding/StepShell'
import type { OnboardingIntent } from '@/lib/account/onboarding'
import { PressableCard } from '@/ui/cards/PressableCard'
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Text } from '@/ui/Text'
import { hardShadow, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

/**
 * With either key in the draft the interests step is content with one interest instead of three,
 * and saving the answers also defers the tour.
 */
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

/**
 * A press leaves the step at once, so no card is ever drawn as chosen: `aria-checked` stays false
 * even when the draft already holds an intent. The draft change is handed to `goOn` as a function
 * rather than made beforehand.
 */
function Choices() {
  const styles = useStyles()
  const { ink } = useTheme()
  const { update } = useOnboarding()
  const goOn = useStepAdvance()
  return (
    <View style={styles.choices}>
      <View role="radiogroup" aria-label="Зачем вы здесь?" style={styles.choices}>
        {INTENTS.map(({ key, title, text }) => (
          <PressableCard
            key={key}
            role="radio"
            label={title}
            accessibilityHint={text}
            aria-checked={false}
            onPress={() => goOn(() => update({ intent: key }))}
            style={styles.card}
          >
            <View style={styles.words}>
              <Text style={styles.title}>{title}</Text>
              <Text style={styles.text}>{text}</Text>
            </View>
            <ForwardIcon size={22} color={ink} />
          </PressableCard>
        ))}
      </View>
      <Text style={styles.text}>Выбор не окончательный: собирать и ходить можно и так и так.</Text>
    </View>
  )
}

/**
 * `words` takes the width left over, which keeps the arrow at the edge while long text wraps.
 * `lineHeight` has to follow the spread, or the shared text style could override it.
 */
const useStyles = themedStyles(theme => ({
  choices: { gap: 16 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 18,
    ...hardShadow(theme, SHAPE.shadow.card),
  },
  words: { flex: 1, gap: 4 },
  title: { ...TEXT.cardTitle(theme), lineHeight: 25 },
  text: { ...TEXT.detail(theme), lineHeight: 20 },
}))
