/*
 * Collects one promise at a time and lists those already written. The draft, the busy flag and the
 * groups belong to `promises`, so they survive a change of step; only the measured field position
 * and the fact that it once had the focus live here. Chips, direction and text all feed the same
 * draft, and `add` sends it with the people worked out on this render. The draft loses its text
 * after a success but keeps direction and people, ready for the next promise.
 */
import { useState } from 'react'
import { View } from 'react-native'

import type { PersonBasics, PromiseWrite } from '@/lib/records'
import { Chips } from '@/ui/choices/Chips'
import { Segmented } from '@/ui/choices/Segmented'
import { toggled } from '@/ui/choices/toggled'
import { ActionField } from '@/ui/fields/ActionField'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Spoken } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles, useTheme } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { StepTitle } from '../controls/StepTitle'
import type { MeetingPromises } from '../useMeetingPromises'
import { PromiseRow } from './PromiseRow'
import { nameWithInitial } from './promiseTexts'

/**
 * `as const` keeps the keys as literal types, so that a chosen one fits the draft's `direction`
 * instead of widening to a plain string.
 */
const DIRECTIONS = [
  { key: 'given', label: 'Я обещал' },
  { key: 'received', label: 'Мне обещали' },
] as const

interface Props {
  people: PersonBasics[]
  promises: MeetingPromises
  onFieldFocus: (fieldY: number) => void
}

/** Writes down what was promised, a line for each promise. */
export function PromisesStep({ people, promises, onFieldFocus }: Props) {
  const styles = useStyles()
  const { ink, muted } = useTheme()
  const { draft, setDraft, adding } = promises
  const { direction, text } = draft
  // Merges into the draft held at that moment, not the one of this render, so two changes in quick
  // succession don't undo each other.
  const change = (changed: Partial<PromiseWrite>) => setDraft(held => ({ ...held, ...changed }))
  const names = new Map(people.map(({ id, name }) => [id, nameWithInitial(name)]))
  // Follows the order of `people`, which makes the first person the default while the draft has no
  // `userIds`. An empty list is not replaced, so taking everyone out doesn't bring the default
  // back. With A and B here, an untouched draft gives [A], and a draft of [A, C] gives [A] once C
  // is gone. Typing stores the result in the draft, which pins the default before the list can
  // change under it.
  const ids = [...names.keys()]
  // Whoever is marked as absent meanwhile has no chip any more by which they could be taken out.
  const userIds = (draft.userIds ?? ids.slice(0, 1)).filter(id => names.has(id))
  const [wasFocused, setWasFocused] = useState(false)
  // Measured against the parent of the field's wrapper, and 0 until the first layout.
  const [fieldY, setFieldY] = useState(0)
  const isBlank = !text.trim()

  const add = () => {
    // The keyboard's "done" key calls this too, past the button's `disabled`, so the guard has to
    // be repeated here.
    if (isBlank || adding) return
    if (userIds.length === 0) return notify('Не записалось', 'Выберите хотя бы одного человека.')
    // Not awaited: `promises.add` reports its own failure and leaves the draft as it was for
    // another try.
    void promises.add(userIds)
  }

  const focus = () => {
    setWasFocused(true)
    onFieldFocus(fieldY)
  }

  // Has to stay below the hooks, which React needs to run in the same order on every render.
  if (people.length === 0) return <StepTitle title="Обещания" note="Обещать было некому — кроме вас никого не было." />
  return (
    <>
      <StepTitle
        title="Что кому обещали?"
        note="Запись увидит вторая сторона: она сможет отметить выполненным — или сказать, что такого не обещала."
      />
      <Segmented options={DIRECTIONS} value={direction} onChange={chosen => change({ direction: chosen })} />
      <Text style={styles.note}>Кому — можно нескольким сразу</Text>
      <Chips
        options={ids}
        selected={userIds}
        labelFor={id => names.get(id) ?? ''}
        onToggle={id => change({ userIds: toggled(userIds, id) })}
      />
      <View onLayout={({ nativeEvent }) => setFieldY(nativeEvent.layout.y)}>
        <ActionField
          accessibilityLabel="Обещание"
          placeholder={direction === 'given' ? 'Например: пришлю трек' : 'Например: пришлёт фото'}
          maxLength={500}
          returnKeyType="done"
          value={text}
          onChangeText={typed => change({ text: typed, userIds })}
          onSubmitEditing={add}
          onFocus={focus}
          right={
            <Pressable
              label="Записать обещание"
              hitSlop={12}
              disabled={isBlank || adding}
              onPress={add}
              style={({ pressed }) => pressed && DIMMED}
            >
              <Icon name="plus" strokeWidth={2.5} color={isBlank ? muted : ink} />
            </Pressable>
          }
        />
      </View>
      <Spoken>{`Записано: ${promises.groups.length}`}</Spoken>
      {promises.groups.map(group => (
        <PromiseRow key={group.key} group={group} people={people} onRemove={promises.remove} />
      ))}
      {wasFocused && <View style={styles.keyboardRoom} />}
    </>
  )
}

const useStyles = themedStyles(theme => ({
  note: TEXT.hint(theme),
  // Lets the field scroll clear of the keyboard. It outlasts the focus, which a browser takes away in the middle of
  // a click: the form would jump, and the click miss its button.
  keyboardRoom: { height: 260 },
}))
