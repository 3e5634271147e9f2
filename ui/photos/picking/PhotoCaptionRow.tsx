/*
 * Draws a caption field that grows with its text beside a send button with a count badge. The text
 * belongs to the parent: it comes in as `caption`, and each edit goes out through
 * `onChangeCaption`. Sending hands nothing over, so the parent has to join its own photos and text
 * in `onSend`.
 */
import { View } from 'react-native'

import { FramedInput, InputFrame } from '../../fields/InputFrame'
import { ForwardIcon } from '../../icons/ForwardIcon'
import { Pressable } from '../../Pressable'
import { Text } from '../../Text'
import { Fonts, outlinedPill, PRESSED, raisedPill, SHAPE, themedStyles, Type, useTheme } from '../../theme'

interface PhotoCaptionRowProps {
  /** How many photos are sent. */
  count: number
  /**
   * Shown just as typed, spaces included; `PhotoPickerSheet` trims it only when sending.
   */
  caption: string
  onChangeCaption: (caption: string) => void
  onSend: () => void
}

/** Sends the chosen photos with a few words. */
export function PhotoCaptionRow({ count, caption, onChangeCaption, onSend }: PhotoCaptionRowProps) {
  const theme = useTheme()
  const styles = useStyles()
  return (
    <View style={styles.row}>
      <InputFrame style={styles.frame}>
        <FramedInput
          accessibilityLabel="Подпись"
          placeholder="Добавить подпись…"
          multiline
          value={caption}
          onChangeText={onChangeCaption}
          style={styles.input}
        />
      </InputFrame>
      <Pressable
        label={`Отправить ${count}`}
        onPress={onSend}
        style={({ pressed }) => [styles.send, pressed && PRESSED]}
      >
        <ForwardIcon size={20} color={theme.fillInk} strokeWidth={2.4} />
        <View style={styles.badge}>
          <Text style={styles.count}>{count}</Text>
        </View>
      </Pressable>
    </View>
  )
}

/**
 * Also the least height of the field, so a one-line field is level with the button; half of it,
 * 24, rounds the field's ends.
 */
const SEND_SIZE = 48

/**
 * `flex-end` keeps the button at the bottom while the field grows up to 120. The badge's offsets
 * add the border width because absolute children are placed from inside their parent's border:
 * with a border of 2 they would be -8. Its `minWidth` lets a longer count widen it.
 */
const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 10 },
  frame: {
    flex: 1,
    minHeight: SEND_SIZE,
    maxHeight: 120,
    flexDirection: 'row',
    borderRadius: SEND_SIZE / 2,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
  },
  input: { paddingVertical: 11, paddingHorizontal: 18 },
  send: {
    ...raisedPill(theme),
    width: SEND_SIZE,
    height: SEND_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fillStrong,
  },
  badge: {
    ...outlinedPill(theme),
    position: 'absolute',
    top: -6 - SHAPE.borderWidth,
    right: -6 - SHAPE.borderWidth,
    minWidth: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    backgroundColor: theme.bg,
  },
  count: { fontFamily: Fonts.black, fontSize: Type.micro, color: theme.ink },
}))
