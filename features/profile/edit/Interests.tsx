import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { INTEREST_TAG_MAX } from '@/lib/people/interests'
import { RoundButton } from '@/ui/buttons/RoundButton'
import { Section } from '@/ui/cards/Section'
import { Chips } from '@/ui/choices/Chips'
import { toggled } from '@/ui/choices/toggled'
import { TextField } from '@/ui/fields/TextField'
import { DashedPill } from '@/ui/pills/DashedPill'
import { SHAPE } from '@/ui/theme'

import { interestChips, type ProfileForm, withOwnInterest } from './profileForm'

interface Props {
  form: ProfileForm
  onChange: (fields: Partial<ProfileForm>) => void
}

export function Interests({ form, onChange }: Props) {
  const [showsAll, setShowsAll] = useState(false)
  const { interests } = form
  return (
    <Section title="Интересы">
      <Chips
        options={interestChips(interests, showsAll)}
        selected={interests}
        onToggle={tag => onChange({ interests: toggled(interests, tag) })}
        footer={
          !showsAll && <DashedPill label="Все интересы ›" spoken="Все интересы" onPress={() => setShowsAll(true)} />
        }
      />
      {showsAll && <OwnInterest form={form} onChange={onChange} />}
    </Section>
  )
}

function OwnInterest({ form, onChange }: Props) {
  const add = () => onChange(withOwnInterest(form))
  return (
    <View style={styles.own}>
      <TextField
        accessibilityLabel="Свой интерес"
        placeholder="Свой интерес"
        returnKeyType="done"
        maxLength={INTEREST_TAG_MAX}
        value={form.ownInterest}
        onChangeText={ownInterest => onChange({ ownInterest })}
        onSubmitEditing={add}
        containerStyle={styles.field}
      />
      <RoundButton
        icon="plus"
        label="Добавить интерес"
        disabled={!form.ownInterest.trim()}
        onPress={add}
        style={styles.add}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  own: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 4 },
  field: { flex: 1 },
  add: { width: 50, height: 50, borderRadius: SHAPE.radiusField },
})
