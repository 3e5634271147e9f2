import type { ReactNode } from 'react'
import { ActivityIndicator, type StyleProp, Text, View, type ViewStyle } from 'react-native'

import { typesetWords } from '@/lib/text/typesetWords'

import { Pressable, type PressableProps } from '../Pressable'
import { useLargeLabels } from '../Text'
import { DIMMED, DISABLED, Fonts, hardShadow, PRESSED, SHAPE, themedStyles, Type, useTheme } from '../theme'

export interface ButtonProps extends Pick<PressableProps, 'onPress' | 'testID' | 'hitSlop' | 'accessibilityHint'> {
  label: string
  variant?: 'primary' | 'secondary' | 'ghost' | 'danger'
  /** A spinner in place of the label; takes no presses meanwhile. */
  loading?: boolean
  disabled?: boolean
  /** Stands before the label, as a rule an icon. */
  left?: ReactNode
  /** Stands after the label. */
  right?: ReactNode
  /** Cuts the label to so many lines; without it the button grows. */
  labelLines?: number
  /** How far the label follows the system's font scale; without it all the way. */
  maxFontSizeMultiplier?: number
  /** Spoken in place of the label. */
  accessibilityLabel?: string
  style?: StyleProp<ViewStyle>
}

export function Button({
  label,
  variant = 'primary',
  loading = false,
  disabled = false,
  left,
  right,
  labelLines,
  maxFontSizeMultiplier,
  accessibilityLabel = label,
  style,
  ...pressable
}: ButtonProps) {
  const styles = useStyles()
  const theme = useTheme()
  const color = { primary: theme.btnInk, secondary: theme.ink, ghost: theme.ink, danger: theme.danger }[variant]
  const blocked = disabled || loading
  // Large type leaves tied words no room in half a row: «Я на месте» would break within a word.
  const words = useLargeLabels() ? label : typesetWords(label)
  return (
    <Pressable
      {...pressable}
      label={accessibilityLabel}
      disabled={blocked}
      aria-busy={loading}
      style={({ pressed }) => [
        styles.button,
        styles[variant],
        pressed && (variant === 'ghost' ? DIMMED : PRESSED),
        blocked && DISABLED,
        style,
      ]}
    >
      {loading ? (
        <ActivityIndicator aria-hidden color={color} />
      ) : (
        <View style={styles.content}>
          {left}
          <Text
            numberOfLines={labelLines}
            maxFontSizeMultiplier={maxFontSizeMultiplier}
            style={[styles.label, { color }]}
          >
            {words}
          </Text>
          {right}
        </View>
      )}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  button: {
    maxWidth: '100%',
    minHeight: 52,
    paddingVertical: 14,
    paddingHorizontal: 20,
    borderRadius: SHAPE.radiusPill,
    alignItems: 'center',
    justifyContent: 'center',
  },
  primary: {
    backgroundColor: theme.btn,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    ...hardShadow(theme, SHAPE.shadow.cta),
  },
  secondary: {
    backgroundColor: theme.surface,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    ...hardShadow(theme),
  },
  ghost: {},
  danger: {
    backgroundColor: theme.surface,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.danger,
    ...hardShadow(theme),
  },
  content: { flexDirection: 'row', alignItems: 'center', gap: 10, maxWidth: '100%' },
  label: { flexShrink: 1, textAlign: 'center', fontFamily: Fonts.bold, fontSize: Type.bodyStrong },
}))
