import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { INTEREST_TAG_MAX } from '@/lib/social/interests'
import { RoundButton } from '@/ui/buttons/RoundButton'
import { Section } from '@/ui/cards/Section'
import { Chips } from '@/ui/choices/Chips'
import { toggled } from '@/ui/choices/toggled'
import { TextField } from '@/ui/fields/TextField'
import { DashedPill } from '@/ui/pills/DashedPill'
import { SHAPE } from '@/ui/theme'

import { interestChips } from './profileForm'

interface Props {
  chosen: string[]
  onChange: (chosen: string[]) => void
}

export function Interests({ chosen, onChange }: Props) {
  const [showsAll, setShowsAll] = useState(false)
  return (
    <Section title="Интересы">
      <Chips
        options={interestChips(chosen, showsAll)}
        selected={chosen}
        onToggle={tag => onChange(toggled(chosen, tag))}
        footer={
          !showsAll && <DashedPill label="Все интересы ›" spoken="Все интересы" onPress={() => setShowsAll(true)} />
        }
      />
      {showsAll && <OwnInterest chosen={chosen} onChange={onChange} />}
    </Section>
  )
}

function OwnInterest({ chosen, onChange }: Props) {
  const [typed, setTyped] = useState('')
  const tag = typed.trim()

  const add = () => {
    if (!tag || chosen.includes(tag)) return
    onChange([...chosen, tag])
    setTyped('')
  }

  return (
    <View style={styles.own}>
      <TextField
        accessibilityLabel="Свой интерес"
        placeholder="Свой интерес"
        returnKeyType="done"
        maxLength={INTEREST_TAG_MAX}
        value={typed}
        onChangeText={setTyped}
        onSubmitEditing={add}
        containerStyle={styles.field}
      />
      <RoundButton icon="plus" label="Добавить интерес" disabled={!tag} onPress={add} style={styles.add} />
    </View>
  )
}

const styles = StyleSheet.create({
  own: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 4 },
  field: { flex: 1 },
  add: { width: 50, height: 50, borderRadius: SHAPE.radiusField },
})
