/*
 * Lets the user add an interest by typing it or by pressing an offered chip, with both ways ending
 * in the same `add`. The typed text and the taken tags live in the `interests` object passed in,
 * so nothing is stored here.
 */
import { StyleSheet, View } from 'react-native'

import { INTEREST_TAG_MAX } from '@/lib/people/interests'
import { RoundButton } from '@/ui/buttons/RoundButton'
import { Chips } from '@/ui/choices/Chips'
import { TextField } from '@/ui/fields/TextField'

import { offeredTags } from './interestRules'
import type { MyInterests } from './useMyInterests'

/** Adds interests one by one, typed or picked. */
export function AddInterest({ interests: { tags, text, setText, busy, add } }: { interests: MyInterests }) {
  // Spaces alone count as blank. That disables the plus button and keeps the chips in view, which
  // go away at the first real character.
  const isBlank = !text.trim()
  // Taken tags are already filtered out, so a chip disappears once its tag is added. That is also
  // why `selected` can stay empty.
  const offered = offeredTags(tags)
  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <TextField
          autoFocus
          accessibilityLabel="Новый интерес"
          placeholder="Например: велосипед"
          autoCapitalize="none"
          returnKeyType="done"
          maxLength={INTEREST_TAG_MAX}
          value={text}
          onChangeText={setText}
          onSubmitEditing={() => add(text)}
          containerStyle={styles.field}
        />
        <RoundButton icon="plus" label="Добавить интерес" disabled={isBlank || busy} onPress={() => add(text)} />
      </View>
      {isBlank && offered.length > 0 && <Chips options={offered} selected={[]} onToggle={add} />}
    </View>
  )
}

const styles = StyleSheet.create({
  block: { gap: 14, paddingTop: 6, paddingBottom: 18 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { flex: 1 },
})
