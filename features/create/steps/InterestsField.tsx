/*
 * Offers interests as chips to switch on and off, with a way to unfold the rest and another to
 * type one's own. The form holds everything, including whether the list is unfolded and the text
 * of the unfinished tag, so this component only derives what to show and sends changes back. The
 * user's own interests go into the choice of chips next to the tags already selected.
 */
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { nounsOf } from '@/lib/activities/rules'
import { INTEREST_TAG_MAX } from '@/lib/people/interests'
import { Chips } from '@/ui/choices/Chips'
import { ActionField } from '@/ui/fields/ActionField'
import { Icon } from '@/ui/icons/Icon'
import { DashedPill } from '@/ui/pills/DashedPill'
import { Pressable } from '@/ui/Pressable'
import { DIMMED, outlinedPill, themedStyles, useTheme } from '@/ui/theme'

import { Field, OPTIONAL } from '../fields/Field'
import type { Fields } from '../form/activityForm'
import { interestChoice, toggledTag, withOwnTag } from '../form/choices'

export type InterestsFieldProps = Fields<'type' | 'interestTags' | 'allInterestsAsked' | 'ownTag'>

export function InterestsField({ type, interestTags, allInterestsAsked, ownTag, change }: InterestsFieldProps) {
  const styles = useStyles()
  const theme = useTheme()
  const { user } = useAuth()
  // Without a user, or a user without tags, the choice is built from an empty list and the form's
  // own tags. `hidden` is the number on the "Ещё" pill, which goes away at zero.
  const { options, hidden } = interestChoice(user?.interestTags ?? [], interestTags, allInterestsAsked)
  // Null means the input is closed, while an empty string means it is open with nothing typed yet.
  // Testing for truthiness would close it as soon as the text was deleted.
  const isOwnOpen = ownTag !== null
  // Spaces alone count as blank, so "  " leaves the button disabled.
  const isOwnBlank = !ownTag?.trim()
  // Shared by the button and the keyboard's done key. Only the button is disabled on blank text,
  // so `withOwnTag` can be called with a blank tag from the keyboard.
  const addOwnTag = () => change(withOwnTag)

  return (
    <Field label="Интересы" note={OPTIONAL} hint={`По ним ${nounsOf(type).accusative} найдут те, кто ищет именно это.`}>
      <Chips
        options={options}
        selected={interestTags}
        onToggle={tag => change(form => toggledTag(form, tag))}
        footer={
          <>
            {hidden > 0 && (
              <DashedPill
                label={`Ещё ${hidden}`}
                spoken="Показать все интересы"
                onPress={() => change({ allInterestsAsked: true })}
              />
            )}
            <DashedPill
              icon="plus"
              label="Своё"
              spoken="Добавить свой интерес"
              onPress={() => change({ ownTag: isOwnOpen ? null : '' })}
            />
          </>
        }
      />
      {isOwnOpen && (
        <View style={styles.own}>
          <View style={{ flex: 1 }}>
            <ActionField
              accessibilityLabel="Свой интерес"
              placeholder="Например: винил"
              autoFocus
              autoCapitalize="none"
              returnKeyType="done"
              maxLength={INTEREST_TAG_MAX}
              value={ownTag}
              onChangeText={text => change({ ownTag: text })}
              onSubmitEditing={addOwnTag}
            />
          </View>
          <Pressable
            label="Добавить интерес"
            disabled={isOwnBlank}
            onPress={addOwnTag}
            style={({ pressed }) => [styles.add, isOwnBlank && { opacity: 0.45 }, pressed && DIMMED]}
          >
            <Icon name="check" size={20} color={theme.fillInk} />
          </Pressable>
        </View>
      )}
    </Field>
  )
}

/**
 * `backgroundColor` stands after the spread so that it wins over any background in `outlinedPill`.
 */
const useStyles = themedStyles(theme => ({
  own: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  add: {
    ...outlinedPill(theme),
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fillStrong,
  },
}))
