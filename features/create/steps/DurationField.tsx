/*
 * Lets a duration be picked from ready-made pills or typed as hours and minutes, and shows when
 * the activity would end. It keeps no values of its own: presses and typing go out through
 * `change`, and the props that come back decide which pill is lit, whether the two inputs show and
 * what the hint says.
 */
import { View } from 'react-native'

import { DURATIONS, pickOf } from '@/lib/activities/create/times'
import { ActionField } from '@/ui/fields/ActionField'
import { Pill } from '@/ui/pills/Pill'
import { PillRow } from '@/ui/pills/PillRow'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { Field, Hint } from '../fields/Field'
import type { Fields } from '../form/activityForm'
import { endOf, paddedClock, type Span, toggledCustomDuration, typedDuration } from '../form/when'

export type DurationFieldProps = Span & Fields<'customDuration' | 'durH' | 'durM'>

/**
 * The inputs hand `change` a function, so the newly typed number is paired with the other one as
 * the form holds it at that moment, not as this render saw it.
 */
export function DurationField(props: DurationFieldProps) {
  const { durationMin, customDuration, durH, durM, change } = props
  const styles = useStyles()
  const end = endOf(props)

  return (
    <Field label="Сколько продлится">
      <PillRow>
        {DURATIONS.map(({ label, minutes }) => {
          // The custom mode outranks a match: with `customDuration` on and `durationMin` at 60, a
          // 60-minute pill stays unlit.
          const isChosen = !customDuration && durationMin === minutes
          // A second press clears the choice: with 90 chosen, pressing 90 sends null. Coming from
          // the custom mode no pill counts as chosen, so the first press sets its minutes and
          // closes the inputs.
          const choose = () => change({ customDuration: false, durationMin: isChosen ? null : minutes })
          return <Pill key={label} label={label} selected={isChosen} onPress={choose} />
        })}
        <Pill label="Своя" selected={customDuration} onPress={() => change(toggledCustomDuration)} />
      </PillRow>
      {customDuration && (
        <View style={styles.own}>
          <View style={styles.number}>
            <ActionField
              accessibilityLabel="Часы"
              placeholder="0"
              inputMode="numeric"
              value={durH}
              onChangeText={hours => change(form => typedDuration(hours, form.durM))}
              right={<Text style={styles.unit}>ч</Text>}
            />
          </View>
          <View style={styles.number}>
            <ActionField
              accessibilityLabel="Минуты"
              placeholder="00"
              inputMode="numeric"
              value={durM}
              onChangeText={minutes => change(form => typedDuration(form.durH, minutes))}
              right={<Text style={styles.unit}>мин</Text>}
            />
          </View>
        </View>
      )}
      <Hint>{end ? `Закончится около ${paddedClock(pickOf(end).time)}` : 'Длительность необязательна'}</Hint>
    </Field>
  )
}

const useStyles = themedStyles(theme => ({
  own: { flexDirection: 'row', gap: 12 },
  number: { flex: 1 },
  unit: TEXT.detail(theme),
}))
