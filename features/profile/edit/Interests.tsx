/*
 * Shows interest tags as chips to switch on and off: first a folded few and, once the footer pill
 * is pressed, the whole list with a field for a tag of one's own. The chosen tags live with the
 * parent: a pressed chip or a typed tag goes up through onSwitch and comes back in interests. Only
 * the unfolding and the text not yet added are kept here.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { INTEREST_TAG_MAX } from '@/lib/people/interests'
import { RoundButton } from '@/ui/buttons/RoundButton'
import { Section } from '@/ui/cards/Section'
import { Chips } from '@/ui/choices/Chips'
import { TextField } from '@/ui/fields/TextField'
import { DashedPill } from '@/ui/pills/DashedPill'
import { SHAPE } from '@/ui/theme'

import { interestChips } from './profileForm'

interface Props {
  interests: string[]
  onSwitch: (tag: string, isOn: boolean) => void
}

export function Interests({ interests, onSwitch }: Props) {
  // Nothing here sets it back to false, so the list stays unfolded until the section is unmounted.
  const [showsAll, setShowsAll] = useState(false)
  return (
    <Section title="Интересы">
      <Chips
        options={interestChips(interests, showsAll)}
        selected={interests}
        onToggle={tag => onSwitch(tag, !interests.includes(tag))}
        footer={
          !showsAll && <DashedPill label="Все интересы ›" spoken="Все интересы" onPress={() => setShowsAll(true)} />
        }
      />
      {showsAll && <OwnInterest interests={interests} onSwitch={onSwitch} />}
    </Section>
  )
}

function OwnInterest({ interests, onSwitch }: Props) {
  const [text, setText] = useState('')
  const tag = text.trim()
  const add = () => {
    // The keyboard's submit gets here even while the button is disabled, so a blank text has to
    // stop at this line. A tag that is already chosen stays in the field as typed.
    if (!tag || interests.includes(tag)) return
    onSwitch(tag, true)
    setText('')
  }
  return (
    <View style={styles.own}>
      <TextField
        accessibilityLabel="Свой интерес"
        placeholder="Свой интерес"
        returnKeyType="done"
        maxLength={INTEREST_TAG_MAX}
        value={text}
        onChangeText={setText}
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
