/** What every text field is made of: a frame around the input and what stands beside it, and the input inside. */
import { type ReactNode, type Ref, useState } from 'react'
import { Platform, type StyleProp, TextInput, type TextInputProps, View, type ViewStyle } from 'react-native'

import { typesetWords } from '@/lib/text/typesetWords'

import { FONT_SCALE_CAP } from '../Text'
import { Fonts, hardShadow, SHAPE, type Theme, themedStyles, Type, useTheme } from '../theme'

const inBrowser = Platform.OS === 'web'

/** Draws no focus of its own and, as on a phone, grows with its lines. What doesn't fit into one line ends in «…». */
export const FRAMED_INPUT = inBrowser
  ? ({ outlineStyle: 'solid', outlineWidth: 0, fieldSizing: 'content', textOverflow: 'ellipsis' } as const)
  : {}

/** The look of a form's fields. */
export const fieldBox = (theme: Theme): ViewStyle => ({
  flexDirection: 'row',
  alignItems: 'center',
  gap: 10,
  height: 52,
  paddingHorizontal: 16,
  borderRadius: SHAPE.radiusField,
  borderWidth: SHAPE.borderWidth,
  borderColor: theme.line,
  backgroundColor: theme.surface,
  ...hardShadow(theme),
})

/** In a browser it shows the focus of the input inside. */
export function InputFrame({ style, children }: { style: StyleProp<ViewStyle>; children: ReactNode }) {
  const styles = useStyles()
  const [focused, setFocused] = useState(false)
  return (
    <View
      {...(inBrowser && {
        onFocus: ({ target }) => setFocused(target instanceof HTMLElement && target.matches('input, textarea')),
        onBlur: () => setFocused(false),
      })}
      style={[style, focused && styles.focused]}
    >
      {children}
    </View>
  )
}

/** A browser puts the cursor before the text of a field that the app or the keyboard opens. */
function writeOn(input: unknown): void {
  if (!(input instanceof HTMLTextAreaElement) || input.selectionEnd > 0) return
  input.setSelectionRange(input.value.length, input.value.length)
}

export function FramedInput({ style, placeholder, onFocus, ...input }: TextInputProps & { ref?: Ref<TextInput> }) {
  const styles = useStyles()
  const { muted } = useTheme()
  return (
    <TextInput
      placeholder={input.multiline && placeholder ? typesetWords(placeholder) : placeholder}
      placeholderTextColor={muted}
      maxFontSizeMultiplier={FONT_SCALE_CAP}
      // On a phone that puts the keyboard away; on a computer one would have to find the way back for the next entry.
      blurOnSubmit={inBrowser && matchMedia('(pointer: fine)').matches ? false : undefined}
      {...input}
      onFocus={event => {
        if (inBrowser) writeOn(event.target)
        onFocus?.(event)
      }}
      style={[styles.input, style]}
    />
  )
}

const useStyles = themedStyles(theme => ({
  focused: { outlineColor: theme.ink, outlineStyle: 'solid', outlineWidth: 2, outlineOffset: 3 },
  input: {
    ...FRAMED_INPUT,
    flex: 1,
    alignSelf: 'stretch',
    minWidth: 0,
    padding: 0,
    fontFamily: Fonts.semiBold,
    fontSize: Type.bodyStrong,
    color: theme.ink,
  },
}))
