/** The sheet of a select field. It is made anew at each opening, so the search always begins empty. */
import { useEffect, useRef, useState } from 'react'
import { FlatList, type TextInput, useWindowDimensions, View } from 'react-native'

import { Icon, type IconName } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { SheetPanel } from '../sheets/SheetPanel'
import { Text } from '../Text'
import { DIMMED, Fonts, outlinedCard, outlinedPill, SHAPE, TEXT, themedStyles, Type, useTheme } from '../theme'
import { FieldTools } from './FieldTools'
import { FramedInput, InputFrame } from './InputFrame'
import { findOptions, newOption, type OptionMatch } from './selectSearch'

/**
 * The option texts serve as list keys and are compared with `value` for the tick, so a repeated
 * one would clash and be ticked twice.
 */
export interface SelectSheetProps {
  /** Empty while nothing is chosen. */
  value: string
  /** Each text is there once. */
  options: readonly string[]
  /**
   * Gets an option as listed, or the typed text as `newOption` returns it. The sheet doesn't close
   * itself; that is up to the caller.
   */
  onChoose: (value: string) => void
  /**
   * With `false` the query stays empty, so there is no way to type a text of one's own, even with
   * `allowCustom`.
   */
  searchable?: boolean
  /** Whether the typed text may be taken as the value. */
  allowCustom?: boolean
  /** Takes the place of the built-in search. */
  match?: OptionMatch
  /** Which typed texts may be taken; without it any. */
  acceptCustom?: (text: string) => boolean
}

/**
 * Each change of the query, typed or dictated, renders the sheet again: `findOptions` narrows the
 * rows, and `newOption` decides whether the typed text is offered above them. `value` only marks a
 * row and never affects the search.
 */
export function SelectSheet({
  value,
  options,
  onChoose,
  searchable = true,
  allowCustom = false,
  match,
  acceptCustom,
}: SelectSheetProps) {
  const styles = useStyles()
  const { height: windowHeight } = useWindowDimensions()
  const [query, setQuery] = useState('')
  const found = findOptions(options, query, match)
  // Null when there is nothing new to offer: one letter, or «орел» where «Орёл» is listed. `match`
  // is passed here too, so that search and offer agree on what counts as an option.
  const offered = allowCustom ? newOption(options, query, match) : null
  // Gives the header three outcomes. No offer leaves it out; «Твер» becomes a row that can be
  // pressed; «Tula», refused by a rule for Russian letters, becomes the hint on how to write it.
  const accepted = offered !== null && (!acceptCustom || acceptCustom(offered))

  // The frame is drawn only when there is a row to press, or it would enclose a lone note or
  // nothing. `handled` lets the first tap on a row choose it while the keyboard is open, instead
  // of only closing the keyboard. The header brings its own separator, as the list puts them only
  // between options.
  return (
    <SheetPanel handle={5} bottomSpace={inset => 20 + inset} style={{ maxHeight: windowHeight * 0.8 }}>
      {searchable && <SearchRow query={query} onChange={setQuery} />}
      <FlatList
        data={found}
        keyExtractor={option => option}
        // Enough to fill the sheet at once.
        initialNumToRender={16}
        keyboardShouldPersistTaps="handled"
        style={(accepted || found.length > 0) && styles.framedList}
        ListHeaderComponent={
          offered === null ? null : accepted ? (
            <>
              <Row text={`Использовать «${offered}»`} icon="plus" onPress={() => onChoose(offered)} />
              {found.length > 0 && <Separator />}
            </>
          ) : (
            <Text style={styles.note}>Напишите по-русски — например, «Тверь»</Text>
          )
        }
        ListEmptyComponent={
          allowCustom ? null : <Text style={[styles.note, styles.centredNote]}>Ничего не найдено</Text>
        }
        ItemSeparatorComponent={Separator}
        renderItem={({ item }) => <Row text={item} chosen={item === value} onPress={() => onChoose(item)} />}
      />
    </SheetPanel>
  )
}

/**
 * Its effect runs once as the row mounts, so a sheet without a search never brings up the
 * keyboard.
 */
function SearchRow({ query, onChange }: { query: string; onChange: (query: string) => void }) {
  const theme = useTheme()
  const styles = useStyles()
  const input = useRef<TextInput>(null)

  useEffect(() => {
    // Android opens the keyboard only for a window that already stands.
    const timer = setTimeout(() => input.current?.focus(), 100)
    // A sheet closed within those 100 ms must not leave a timer behind.
    return () => clearTimeout(timer)
  }, [])

  return (
    <InputFrame style={styles.search}>
      <Icon name="search" size={18} color={theme.ink} strokeWidth={2.4} />
      <FramedInput ref={input} accessibilityLabel="Поиск" placeholder="Поиск" value={query} onChangeText={onChange} />
      <FieldTools value={query} onChange={onChange} prompt="Что искать" />
    </InputFrame>
  )
}

interface RowProps {
  text: string
  chosen?: boolean
  /** At the right end; a chosen row has a tick there. */
  icon?: IconName
  onPress: () => void
}

/**
 * Serves both the options and the offer of the typed text. The offer passes only `icon` and the
 * options only `chosen`; given both, a row would show two icons.
 */
function Row({ text, chosen = false, icon, onPress }: RowProps) {
  const theme = useTheme()
  const styles = useStyles()
  return (
    <Pressable
      label={text}
      aria-selected={chosen}
      onPress={onPress}
      style={({ pressed }) => [styles.row, chosen && styles.chosenRow, pressed && DIMMED]}
    >
      <Text style={[styles.option, chosen && styles.chosenOption]}>{text}</Text>
      {icon && <Icon name={icon} size={18} color={theme.ink} />}
      {chosen && <Icon name="check" size={18} color={theme.bg} strokeWidth={3} />}
    </Pressable>
  )
}

/**
 * Stands outside `SelectSheet` to stay the same component between renders; made inside it, the
 * lines would be mounted anew with each letter typed.
 */
function Separator() {
  return <View style={useStyles().separator} />
}

/**
 * `framedList` clips what sticks out of it, so a row's focus outline is drawn 6 points inside its
 * edge. On the chosen row, which is filled with `ink`, the outline takes the background's colour
 * to remain visible.
 */
const useStyles = themedStyles(theme => ({
  search: {
    ...outlinedPill(theme),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    height: 46,
    paddingHorizontal: 14,
  },
  framedList: { ...outlinedCard(theme), overflow: 'hidden' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 14,
    paddingHorizontal: 16,
    outlineOffset: -6,
  },
  chosenRow: { backgroundColor: theme.ink, outlineColor: theme.bg },
  option: { ...TEXT.strong(theme), flex: 1 },
  chosenOption: { color: theme.bg },
  separator: { height: SHAPE.borderWidth, backgroundColor: theme.line },
  note: {
    paddingVertical: 24,
    paddingHorizontal: 16,
    fontFamily: Fonts.regular,
    fontSize: Type.body,
    color: theme.muted,
  },
  centredNote: { textAlign: 'center' },
}))
