import { Keyboard, View } from 'react-native'

import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, Fonts, outlinedPill, SHAPE, TEXT, themedStyles, Type } from '../theme'
import { useKeyboardCover } from './useKeyboard'

interface Props {
  /** As a rule `focused` of `useKeyboardDone`. */
  visible: boolean
  /** What is being typed; makes the bar solid. */
  context?: string
}

/**
 * Stands on the keyboard and hides it: number pads have no key for that. Goes last into the root of its screen, which
 * spans the window.
 */
export function KeyboardDoneBar({ visible, context }: Props) {
  const styles = useStyles()
  const keyboardCover = useKeyboardCover()
  if (!visible || !keyboardCover) return null
  return (
    <View style={[styles.bar, !!context && styles.solid, { bottom: keyboardCover }]}>
      {!!context && (
        <Text numberOfLines={1} style={styles.context}>
          {context}
        </Text>
      )}
      <Pressable
        label="Скрыть клавиатуру"
        onPress={Keyboard.dismiss}
        hitSlop={{ top: 2, bottom: 2 }}
        style={({ pressed }) => [styles.button, pressed && DIMMED]}
      >
        <Text style={styles.label}>Готово</Text>
      </Pressable>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 12,
    paddingVertical: 10,
    paddingHorizontal: 20,
    pointerEvents: 'box-none',
  },
  solid: { borderTopWidth: SHAPE.borderWidth, borderColor: theme.line, backgroundColor: theme.bg },
  context: { flex: 1, fontFamily: Fonts.semiBold, fontSize: Type.label, color: theme.muted },
  button: {
    ...outlinedPill(theme),
    height: 40,
    minWidth: 108,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 22,
    backgroundColor: theme.ink,
  },
  label: { ...TEXT.strong(theme), color: theme.bg },
}))
