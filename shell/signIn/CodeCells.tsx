/** The code as a row of cells. What is typed goes into an unseen input that lies over them. */
import { useEffect, useRef } from 'react'
import { TextInput, View } from 'react-native'

import { FRAMED_INPUT, InputFrame } from '@/ui/fields/InputFrame'
import { Text } from '@/ui/Text'
import { Fonts, hardShadow, SHAPE, themedStyles, Type } from '@/ui/theme'

import { CODE_LENGTH, codeDigits } from './rules'

const FOCUS_AFTER_MS = 250

interface Props {
  value: string
  onChange: (code: string) => void
  autoFocus?: boolean
}

export function CodeCells({ value, onChange, autoFocus = true }: Props) {
  const styles = useStyles()
  const input = useRef<TextInput>(null)
  const digits = codeDigits(value)

  useEffect(() => {
    if (!autoFocus) return
    const timer = setTimeout(() => input.current?.focus(), FOCUS_AFTER_MS)
    return () => clearTimeout(timer)
  }, [autoFocus])

  return (
    <InputFrame style={styles.row}>
      {Array.from({ length: CODE_LENGTH }, (_, index) => (
        <View key={index} aria-hidden style={[styles.cell, index < digits.length && styles.filled]}>
          <Text style={styles.digit}>{digits[index]}</Text>
        </View>
      ))}
      <TextInput
        ref={input}
        testID="login-code-input"
        aria-label="Код из письма, шесть цифр"
        value={digits}
        onChangeText={text => onChange(codeDigits(text))}
        keyboardType="number-pad"
        maxLength={CODE_LENGTH}
        autoComplete="one-time-code"
        importantForAutofill="no"
        caretHidden
        maxFontSizeMultiplier={1}
        style={styles.input}
      />
    </InputFrame>
  )
}

/** Wider than six digits of the input's size. */
const TEXT_W = 72

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', gap: 8, borderRadius: SHAPE.radiusField },
  cell: {
    flex: 1,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusField,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    pointerEvents: 'none',
  },
  filled: hardShadow(theme),
  digit: { fontFamily: Fonts.black, fontSize: Type.amount, color: theme.ink },
  input: {
    ...FRAMED_INPUT,
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 0,
    // The text lies beside the row: a tap anywhere on the cells puts the caret behind the last digit.
    left: -TEXT_W,
    padding: 0,
    fontSize: 16,
    color: 'transparent',
    opacity: 0.02,
  },
}))
