/** The line in which a message, a post or a comment is written, and the bar above it that names what it is about. */
import type { ReactNode, Ref } from 'react'
import { type TextInput, type TextInputProps, View } from 'react-native'

import { focusFieldBeside } from '@/lib/device/window/focus'

import { IconButton } from '../buttons/IconButton'
import { FramedInput, InputFrame } from '../fields/InputFrame'
import { Icon } from '../icons/Icon'
import { Pressable, type PressableProps } from '../Pressable'
import { Footer } from '../screen/Footer'
import { Spinner } from '../states/Spinner'
import { DIMMED, outlinedPill, PRESSED, raisedPill, SHAPE, themedStyles, useTheme } from '../theme'

/**
 * Both buttons are squares of this size, and the field is at least as high. Half of it, 22, rounds
 * the field's corners: a single line gets round ends, and a field that has grown keeps the same
 * corners. One line of text takes 20 + 2 × 10 = 40 of it.
 */
const HEIGHT = 44

/**
 * The label is required because these buttons show a bare icon, which gives a screen reader no
 * words.
 */
type ButtonProps = Pick<PressableProps, 'onPress' | 'disabled'> & { label: string }

/** Holds an `AttachButton` if there is one, the `ComposerField` and the `SendButton`. */
export const ComposerRow = ({ children }: { children: ReactNode }) => (
  <Footer minBottom={10} style={useStyles().row}>
    {children}
  </Footer>
)

/**
 * While busy it takes no presses but isn't dimmed, since the spinner already tells why. Only
 * `disabled` itself, or a press, dims it.
 */
export function AttachButton({ busy, disabled, ...pressable }: ButtonProps & { busy: boolean }) {
  const styles = useStyles()
  const { ink } = useTheme()
  return (
    <Pressable
      {...pressable}
      disabled={busy || disabled}
      style={({ pressed }) => [styles.button, styles.attach, (pressed || disabled) && DIMMED]}
    >
      {busy ? <Spinner /> : <Icon name="paperclip" size={22} color={ink} />}
    </Pressable>
  )
}

/**
 * `style` is left out because the field sets its own after the caller's props, and would overwrite
 * one passed along.
 */
interface FieldProps extends Omit<TextInputProps, 'style'> {
  ref?: Ref<TextInput>
  /** It grows with its lines up to this height. */
  maxHeight?: number
  /** Stands at its right end. */
  tools?: ReactNode
}

/**
 * The caller's props come after `multiline` and `aria-label` and can replace both; the placeholder
 * is only the default name. `maxHeight` is meant for the whole frame, so the borders above and
 * below are taken off for the input: with a border of 1, 140 leaves 138.
 */
export function ComposerField({ maxHeight = 140, tools, ...input }: FieldProps) {
  const styles = useStyles()
  return (
    <InputFrame style={styles.field}>
      <FramedInput
        multiline
        aria-label={input.placeholder}
        {...input}
        style={[styles.input, { maxHeight: maxHeight - 2 * SHAPE.borderWidth }]}
      />
      {tools}
    </InputFrame>
  )
}

/**
 * `savesEdit` changes the icon alone, so the caller has to pass a label that fits. `disabled`
 * stays within `pressable`: it reaches the button and fades it too.
 */
export function SendButton({ savesEdit = false, ...pressable }: ButtonProps & { savesEdit?: boolean }) {
  const styles = useStyles()
  const { btnInk } = useTheme()
  return (
    <Pressable
      {...pressable}
      style={({ pressed }) => [styles.button, styles.send, pressed && PRESSED, pressable.disabled && styles.idle]}
    >
      <Icon name={savesEdit ? 'check' : 'send'} size={20} color={btnInk} />
    </Pressable>
  )
}

interface BarProps {
  /** Stands before the words. */
  left?: ReactNode
  /** What the cross is called. */
  cancel: string
  onCancel: () => void
  children: ReactNode
}

/**
 * The words take all the width that is left, which keeps the cross at the right end however short
 * they are.
 */
export function ComposerBar({ left, cancel, onCancel, children }: BarProps) {
  const styles = useStyles()
  return (
    <View style={styles.bar}>
      {left}
      <View style={styles.words}>{children}</View>
      <IconButton
        icon="close"
        size={20}
        label={cancel}
        onPress={press => {
          // The caller's cancel runs first and gets no event; the focus helper needs the press to
          // know beside what to look.
          onCancel()
          focusFieldBeside(press)
        }}
      />
    </View>
  )
}

/**
 * The row aligns to its lower edge, so the buttons stay level with the last line while the field
 * grows upwards.
 */
const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 8, paddingTop: 0, paddingHorizontal: 16 },
  button: { width: HEIGHT, height: HEIGHT, alignItems: 'center', justifyContent: 'center', outlineOffset: 2 },
  attach: { marginLeft: -10 },
  send: { ...raisedPill(theme), backgroundColor: theme.btn },
  idle: { opacity: 0.5 },
  field: {
    ...outlinedPill(theme),
    flex: 1,
    minHeight: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderRadius: HEIGHT / 2,
  },
  input: { paddingVertical: 10, lineHeight: 20 },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  words: { flex: 1 },
}))
