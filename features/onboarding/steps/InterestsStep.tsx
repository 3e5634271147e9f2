/*
 * Lets the newcomer choose interests from chips and, once the list is expanded, type their own.
 * Both ways write to the one `tags` list in `InterestsStep`; `OwnInterest` reads it to spot
 * repeats and the limit, and hands a new tag back through `onAdd`. Nothing is sent until the
 * newcomer goes on, and then the whole list goes at once.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { MIN_INTERESTS } from '@/lib/account/onboarding'
import { useAuth } from '@/lib/account/session'
import {
  INTEREST_CAP,
  INTEREST_OPTIONS,
  INTEREST_TAG_MAX,
  interestLabel,
  INTERESTS_FIRST,
  normalTag,
} from '@/lib/people/interests'
import { Chips } from '@/ui/choices/Chips'
import { toggled } from '@/ui/choices/toggled'
import { ActionField } from '@/ui/fields/ActionField'
import { Icon } from '@/ui/icons/Icon'
import { DashedPill } from '@/ui/pills/DashedPill'
import { Pressable } from '@/ui/Pressable'
import { useTheme } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { useSaveAnswer } from '../answering/useSaveAnswer'

export function InterestsStep() {
  const { draft } = useOnboarding()
  const { user } = useAuth()
  const { error, refuse, save } = useSaveAnswer()
  // An empty list in the draft still wins over the account, since `??` passes over only null and
  // undefined.
  const [tags, setTags] = useState<string[]>(draft.interestTags ?? user?.interestTags ?? [])
  const [expanded, setExpanded] = useState(false)
  const { intent } = draft
  // The set keeps the order of first insertion and drops repeats: [a, b] followed by tags [b, x]
  // gives a, b, x. Own tags have a chip only through `tags`, so switching one off also removes it
  // from view.
  const options = new Set([...INTERESTS_FIRST, ...(expanded ? INTEREST_OPTIONS : []), ...tags])

  const next = () => {
    // Without an intent the button stays enabled, so that a press can explain the minimum. With
    // one, a single tag is enough and zero disables the button.
    if (!intent && tags.length < MIN_INTERESTS) {
      return refuse(`Выберите хотя бы ${MIN_INTERESTS} — так рекомендации будут точнее`)
    }
    return save({ interestTags: tags })
  }

  return (
    <StepShell
      step="interests"
      title="Что вам интересно?"
      subtitle="Поднимем такие встречи в вашей неделе."
      onNext={next}
      nextDisabled={!!intent && tags.length === 0}
      error={error}
    >
      <View style={styles.form}>
        <Chips
          options={[...options]}
          selected={tags}
          labelFor={interestLabel}
          onToggle={tag => setTags(toggled(tags, tag))}
          footer={
            !expanded && <DashedPill label="Ещё ›" spoken="Показать все интересы" onPress={() => setExpanded(true)} />
          }
        />
        {expanded && <OwnInterest tags={tags} onAdd={tag => setTags([...tags, tag])} />}
      </View>
    </StepShell>
  )
}

function OwnInterest({ tags, onAdd }: { tags: readonly string[]; onAdd: (tag: string) => void }) {
  const theme = useTheme()
  const [typed, setTyped] = useState('')
  // Repeats are looked for in the normalized form: «  ВЕЛОСИПЕД » becomes «велосипед» and matches
  // a later «велосипед».
  const tag = normalTag(typed)

  const add = () => {
    // The keyboard's submit key gets here even while the plus button is disabled.
    if (!tag) return
    // Repeats are checked before the limit, so with a full list a known tag is still reported as
    // chosen. Only the limit returns early, which keeps the typed text for another try.
    if (tags.includes(tag)) {
      notify('Уже выбрано', `«${tag}» в списке.`)
    } else if (tags.length >= INTEREST_CAP) {
      notify('Больше не помещается', `Интересов может быть до ${INTEREST_CAP}.`)
      return
    } else {
      onAdd(tag)
    }
    setTyped('')
  }

  return (
    <ActionField
      accessibilityLabel="Свой интерес"
      placeholder="Своё — например, велосипед"
      autoCapitalize="none"
      returnKeyType="done"
      submitBehavior="submit"
      maxLength={INTEREST_TAG_MAX}
      value={typed}
      onChangeText={setTyped}
      onSubmitEditing={add}
      right={
        <Pressable
          label="Добавить свой интерес"
          disabled={!tag}
          hitSlop={10}
          onPress={add}
          style={!tag && styles.disabled}
        >
          <Icon name="plus" size={22} color={theme.ink} />
        </Pressable>
      }
    />
  )
}

const styles = StyleSheet.create({
  form: { gap: 20 },
  disabled: { opacity: 0.4 },
})
