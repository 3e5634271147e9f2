/** One place of a list, with its note. */
import { useLayoutEffect, useState } from 'react'
import { View } from 'react-native'

import { useLatest } from '@/lib/async/useLatest'
import type { PlaceListItem } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { sliceWhole } from '@/lib/text/wellFormed'
import { TextLink } from '@/ui/buttons/TextLink'
import { FramedInput } from '@/ui/fields/InputFrame'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { openPlaceEntry } from '../shared/links'

/**
 * Longer input is cut while it is typed or pasted, not refused on saving.
 */
const NOTE_MAX = 500

interface Props {
  item: PlaceListItem
  canEdit: boolean
  /** Its note is the one being written. */
  writing: boolean
  /**
   * Asks the parent to open or close the input: the card keeps no such state itself, which lets
   * the parent hold one open note for the whole list.
   */
  onWriting: (writing: boolean) => void
  /**
   * Called with the text as typed, untrimmed, whenever the input goes, even if nothing was
   * changed. The receiver has to tell whether there is anything to save.
   */
  onNote: (text: string) => void
  onRemove: () => unknown
}

/**
 * The note has three views that exclude each other. While `writing` it is an input; otherwise an
 * editor gets a link that reads as the note, or as a prompt when there is none; a reader gets
 * plain text, and nothing at all for an empty note. Leaving the input only calls
 * `onWriting(false)`: the text itself goes out when the parent's answer unmounts `NoteInput`.
 */
export function ListItemCard({
  item: { id, place, note, visited },
  canEdit,
  writing,
  onWriting,
  onNote,
  onRemove,
}: Props) {
  const styles = useStyles()
  const { ink, muted } = useTheme()
  const detail = dotted(place.city, visited && 'вы тут были')
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <Pressable
          label={null}
          onPress={() => openPlaceEntry(place)}
          style={({ pressed }) => [styles.row, styles.grows, pressed && DIMMED]}
        >
          <Icon name="pin" size={20} color={ink} />
          <View style={styles.grows}>
            <Text numberOfLines={1} style={styles.name}>
              {place.name}
            </Text>
            {!!detail && <Text style={styles.detail}>{detail}</Text>}
          </View>
        </Pressable>
        {canEdit && (
          <Pressable
            label="Убрать место"
            accessibilityHint={place.name}
            hitSlop={14}
            onPress={onRemove}
            style={({ pressed }) => pressed && DIMMED}
          >
            <Icon name="close" size={18} color={muted} />
          </Pressable>
        )}
      </View>
      {writing && <NoteInput key={id} note={note} onLeave={() => onWriting(false)} onNote={onNote} />}
      {!writing && canEdit && (
        <TextLink
          label={note || '+ Заметка'}
          hitSlop={6}
          onPress={() => onWriting(true)}
          textStyle={note ? styles.note : styles.noNote}
        />
      )}
      {!canEdit && !!note && <Text style={styles.note}>{note}</Text>}
    </View>
  )
}

/** Hands over its text when it goes: a phone tells of no blur when another note opens or the screen closes. */
function NoteInput({ note, onLeave, onNote }: { note: string | null; onLeave: () => void; onNote: Props['onNote'] }) {
  const styles = useStyles()
  // Undefined means untouched, which differs from an empty string. With the note «Кофе», undefined
  // shows «Кофе», while a cleared field stays empty, because `??` lets an empty string through.
  const [typed, setTyped] = useState<string>()
  // Untouched, it follows the note: the older text must not go back over a co-author's.
  const text = typed ?? note ?? ''
  // The text must be the one of the last drawing, not of the first, since the call comes only as
  // the field goes.
  const handOver = useLatest(() => onNote(text))
  // Nothing runs on mounting: `handOver` is returned as the cleanup. It must stay the same
  // function between drawings, or the cleanup would run, and send the text, each time it changed.
  useLayoutEffect(() => handOver, [handOver])
  return (
    <FramedInput
      autoFocus
      multiline
      accessibilityLabel="Заметка"
      placeholder="Что тут стоит взять"
      value={text}
      onChangeText={next => setTyped(sliceWhole(next, 0, NOTE_MAX))}
      onBlur={onLeave}
      style={styles.input}
    />
  )
}

/**
 * `textAlignVertical` is for Android, where the text would otherwise not start at the top of a
 * tall field.
 */
const useStyles = themedStyles(theme => ({
  card: { ...outlinedCard(theme), gap: 8, padding: 16 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  grows: { flex: 1 },
  name: TEXT.strong(theme),
  detail: TEXT.meta(theme),
  note: TEXT.body(theme),
  noNote: TEXT.note(theme),
  input: {
    ...TEXT.body(theme),
    flex: -1,
    padding: 10,
    borderRadius: SHAPE.radiusField,
    backgroundColor: theme.panel,
    textAlignVertical: 'top',
  },
}))
