/*
 * Collects convenient parts of the day and days of the week as two independent multiple choices.
 * Both stay in local state until next, which writes them to the draft together and makes no
 * request itself.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { DAYPART_OPTIONS, DAYS_OPTIONS } from '@/lib/account/onboarding'
import { Chips } from '@/ui/choices/Chips'
import { toggled } from '@/ui/choices/toggled'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

export function TimeStep() {
  const styles = useStyles()
  const { draft, update } = useOnboarding()
  // Preferences may be missing altogether, and then nothing is chosen. Empty lists are a valid
  // answer, which is how the step is skipped.
  const [dayparts, setDayparts] = useState(draft.timePrefs?.dayparts ?? [])
  const [days, setDays] = useState(draft.timePrefs?.days ?? [])
  return (
    <StepShell
      step="time"
      title="Когда вам удобно?"
      subtitle="Поднимем в ленте встречи в удобное время. Можно пропустить."
      onNext={() => update({ timePrefs: { dayparts, days } })}
    >
      <View style={styles.groups}>
        <Choice title="Время дня" options={DAYPART_OPTIONS} chosen={dayparts} onChange={setDayparts} />
        <Choice title="Дни" options={DAYS_OPTIONS} chosen={days} onChange={setDays} />
      </View>
    </StepShell>
  )
}

/**
 * Key ties options, chosen and onChange together, so the keys of one group cannot be handed to the
 * setter of the other.
 */
interface ChoiceProps<Key extends string> {
  title: string
  options: readonly { key: Key; label: string }[]
  chosen: Key[]
  onChange: (chosen: Key[]) => void
}

/**
 * Holds no state: a tap passes the whole new list to onChange, and the parent renders it back. The
 * group role and label tell a screen reader which question the chips belong to. Chips know only
 * keys, so labels are looked up in the options, with the key itself as a fallback.
 */
function Choice<Key extends string>({ title, options, chosen, onChange }: ChoiceProps<Key>) {
  const styles = useStyles()
  return (
    <View role="group" aria-label={title} style={styles.group}>
      <Text style={styles.title}>{title}</Text>
      <Chips
        options={options.map(({ key }) => key)}
        selected={chosen}
        labelFor={wanted => options.find(({ key }) => key === wanted)?.label ?? wanted}
        onToggle={key => onChange(toggled(chosen, key))}
      />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  groups: { gap: 24 },
  group: { gap: 12 },
  title: TEXT.strong(theme),
}))
