/*
 * Draws a checkbox pill for each option in a row that wraps, and holds no state of its own. The
 * caller passes what is selected and, when `onToggle` reports a press, changes that list and
 * renders again. A press hands over the option alone, not whether it is now on, so the caller
 * works out whether to add or remove it.
 */
import type { ReactNode } from 'react'
import { Text as PlatformText, View } from 'react-native'

import { Pressable } from '../Pressable'
import { DIMMED, Fonts, outlinedPill, themedStyles, Type } from '../theme'

interface ChipsProps<Option extends string> {
  /**
   * Each option is also the React key of its chip, so the list must hold no duplicates.
   */
  options: readonly Option[]
  /**
   * Typed as plain strings, so it may hold values that are not among the options; those match no
   * chip and show nowhere.
   */
  selected: readonly string[]
  onToggle: (option: Option) => void
  /** Stands after the last chip, in the same flow. */
  footer?: ReactNode
  labelFor?: (option: Option) => string
  /** Spoken in place of the label. */
  spokenFor?: (option: Option) => string
}

/** Options of which any number may be selected. */
export function Chips<Option extends string>({
  options,
  selected,
  onToggle,
  footer,
  labelFor,
  spokenFor,
}: ChipsProps<Option>) {
  const styles = useStyles()
  return (
    <View style={styles.chips}>
      {options.map(option => {
        const isSelected = selected.includes(option)
        const label = labelFor ? labelFor(option) : option
        // A pill is at least 42 high and `hitSlop` adds 1 above and 1 below, so the area that
        // takes a press is at least 44 high.
        return (
          <Pressable
            key={option}
            role="checkbox"
            label={spokenFor?.(option) ?? label}
            aria-checked={isSelected}
            hitSlop={{ top: 1, bottom: 1 }}
            onPress={() => onToggle(option)}
            style={({ pressed }) => [styles.chip, isSelected && styles.selected, pressed && DIMMED]}
          >
            <PlatformText style={[styles.label, isSelected && styles.selectedLabel]}>{label}</PlatformText>
          </Pressable>
        )
      })}
      {footer}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  chip: {
    ...outlinedPill(theme),
    maxWidth: '100%',
    minHeight: 42,
    justifyContent: 'center',
    paddingVertical: 6,
    paddingHorizontal: 16,
    backgroundColor: theme.bg,
  },
  selected: { borderColor: theme.ink, backgroundColor: theme.ink },
  label: { fontFamily: Fonts.regular, fontSize: Type.body, color: theme.ink },
  selectedLabel: { fontFamily: Fonts.bold, color: theme.bg },
}))
