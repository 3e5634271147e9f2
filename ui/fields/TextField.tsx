/** The text input of the app's forms, with its label, tools and error. */
import type { ReactNode, Ref } from 'react'
import {
  type StyleProp,
  Text as PlatformText,
  type TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native'

import { Fonts, SHAPE, TEXT, themedStyles } from '../theme'
import { FieldTools } from './FieldTools'
import { fieldBox, FramedInput, InputFrame } from './InputFrame'

export interface TextFieldProps extends TextInputProps {
  ref?: Ref<TextInput>
  label?: string
  /** Stands at the right end of the label's line. */
  hint?: string
  error?: string
  /** Drawn before the input, inside the box. */
  left?: ReactNode
  containerStyle?: StyleProp<ViewStyle>
  /** What the recogniser asks for; without it there is no dictation. */
  dictatePrompt?: string
  /** The most characters that dictation leaves in the field. */
  dictateLimit?: number
}

export function TextField({
  label,
  hint,
  error,
  left,
  style,
  containerStyle,
  dictatePrompt,
  dictateLimit,
  ...input
}: TextFieldProps) {
  const styles = useStyles()
  const { value = '', onChangeText, editable, multiline } = input
  const hasTools = onChangeText !== undefined && editable !== false
  // With nothing beside it the input itself is the box, so that `style` can size it.
  const isAlone = !hasTools && !left
  const grows = multiline && !isAlone
  const box = [styles.box, grows && styles.growingBox, !!error && styles.failedBox]

  return (
    <View style={[styles.column, containerStyle]}>
      {!!label && (
        <View style={styles.labelRow}>
          <PlatformText style={styles.label}>{label}</PlatformText>
          {!!hint && <PlatformText style={styles.hint}>{hint}</PlatformText>}
        </View>
      )}
      <InputFrame style={isAlone ? styles.bareFrame : box}>
        {left}
        <FramedInput
          accessibilityLabel={label}
          {...input}
          style={[isAlone && [box as StyleProp<TextStyle>, styles.loneInput], grows && styles.growingInput, style]}
        />
        {hasTools && <FieldTools value={value} onChange={onChangeText} prompt={dictatePrompt} limit={dictateLimit} />}
      </InputFrame>
      {!!error && (
        <PlatformText role="alert" accessibilityLiveRegion="assertive" style={styles.error}>
          {error}
        </PlatformText>
      )}
    </View>
  )
}

const HINT_SIZE = 12.5

const useStyles = themedStyles(theme => ({
  column: { gap: 8 },
  labelRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  label: { ...TEXT.strong(theme), flexShrink: 1 },
  hint: { flexShrink: 1, fontFamily: Fonts.semiBold, fontSize: HINT_SIZE, color: theme.muted },
  box: fieldBox(theme),
  growingBox: { alignItems: 'flex-start', height: 'auto', minHeight: 52, paddingVertical: 12 },
  failedBox: { borderColor: theme.danger },
  bareFrame: { borderRadius: SHAPE.radiusField },
  /** Keeps its own measures in place of filling the frame. */
  loneInput: { flex: -1 },
  growingInput: { textAlignVertical: 'top' },
  error: { fontFamily: Fonts.semiBold, fontSize: HINT_SIZE, color: theme.danger },
}))
