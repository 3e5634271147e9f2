import { useRef } from 'react'
import { type StyleProp, StyleSheet, type TextInput, type TextInputProps, View, type ViewStyle } from 'react-native'

import { Icon } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { Spinner } from '../states/Spinner'
import { outlinedPill, themedStyles, useTheme } from '../theme'
import { FieldTools } from './FieldTools'
import { FramedInput, InputFrame } from './InputFrame'
import { refocus } from './refocus'

interface Props extends Omit<TextInputProps, 'style'> {
  value: string
  onChangeText: (text: string) => void
  /** Also what a screen reader says, unless `accessibilityLabel` is given. */
  placeholder: string
  /** What the recogniser asks for; without it there is no dictation. */
  dictatePrompt?: string
  /** Shows a spinner at its end. */
  searching?: boolean
  style?: StyleProp<ViewStyle>
}

/** The round field of a search. A tap anywhere on it brings the keyboard. */
export function SearchField({ dictatePrompt, searching, style, ...input }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const field = useRef<TextInput>(null)
  return (
    <InputFrame style={[styles.frame, style]}>
      <Pressable
        label="К полю поиска"
        aria-hidden
        tabIndex={-1}
        onPress={() => refocus(field.current)}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.icon}>
        <Icon name="search" size={18} color={ink} strokeWidth={2.4} />
      </View>
      <FramedInput
        ref={field}
        accessibilityLabel={input.placeholder}
        returnKeyType="search"
        {...input}
        style={styles.input}
      />
      {searching && <Spinner tone="muted" />}
      <FieldTools value={input.value} onChange={input.onChangeText} prompt={dictatePrompt} />
    </InputFrame>
  )
}

const useStyles = themedStyles(theme => ({
  frame: {
    ...outlinedPill(theme),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingHorizontal: 16,
    backgroundColor: theme.surface,
  },
  icon: { pointerEvents: 'none' },
  // In a browser it would otherwise lie under the frame's own press.
  input: { position: 'relative', paddingVertical: 8 },
}))
