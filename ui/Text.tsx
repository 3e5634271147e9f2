import { Children, type ReactNode } from 'react'
import {
  PixelRatio,
  Platform,
  type Role,
  StyleSheet,
  Text as PlatformText,
  type TextProps,
  type TextStyle,
  useWindowDimensions,
} from 'react-native'

import { typesetWords } from '@/lib/text/typesetWords'

/** Above this factor the system's font scale no longer enlarges our text: rows would break apart. */
export const FONT_SCALE_CAP = 1.3

/** How much larger our text is now than its style says, for what has to grow with it. */
export const useTextScale = (): number => Math.min(Math.max(useWindowDimensions().fontScale, 1), FONT_SCALE_CAP)

/** Whether the labels of buttons, which grow without that cap, break apart in equal parts of a row. */
export const useLargeLabels = (): boolean => useWindowDimensions().fontScale > 1.2

interface Props extends TextProps {
  /** Of a heading: 1 is the title of a screen, 2 that of a section in it. */
  level?: 1 | 2
  /** Its lines are of like length, as those of a heading: a single word on the last one looks lost. */
  balanced?: boolean
}

const LIVE_ROLES: Partial<Record<Role, 'assertive' | 'polite'>> = { alert: 'assertive', status: 'polite' }

/** React Native takes `aria-live` from views only, and reads nothing out for its role. iOS has no live regions. */
const liveRegionOf = ({ role, 'aria-live': live = (role && LIVE_ROLES[role]) ?? 'off' }: TextProps) =>
  Platform.OS === 'android' && live !== 'off' && { accessibilityLiveRegion: live }

/**
 * On Android React Native caps the size of the font, but not the height of its lines: above the cap they would stand far
 * apart. The font's own height fits.
 */
const linesOf = (cap: number) =>
  Platform.OS === 'android' && cap >= 1 && PixelRatio.getFontScale() > cap && { lineHeight: undefined }

/** Elements within a text are texts of their own. */
function typeset(children: ReactNode, isBalanced?: boolean): ReactNode {
  const pieces = Children.toArray(children)
  return pieces.some(piece => typeof piece === 'object')
    ? pieces.map(piece => (typeof piece === 'object' ? piece : typesetWords(String(piece), isBalanced)))
    : typesetWords(pieces.join(''), isBalanced)
}

const BALANCED = { textBreakStrategy: 'balanced', lineBreakStrategyIOS: 'push-out' } as const

const styles = StyleSheet.create({ balanced: { textWrapStyle: 'balance' } as TextStyle })

/** The app's text. Sets no look of its own: each caller gives a style made of `Fonts`, `Type` and the theme. */
export function Text({ level = 1, balanced, maxFontSizeMultiplier, style, children, ...props }: Props) {
  const cap = maxFontSizeMultiplier ?? FONT_SCALE_CAP
  const lines = linesOf(cap)
  // By ARIA a heading that names no level is of the second, whatever its tag.
  const isHeading = props.role === 'heading'
  const isBalanced = balanced ?? (isHeading || props.selectable)
  return (
    <PlatformText
      {...(isHeading && { 'aria-level': level })}
      {...(isBalanced && BALANCED)}
      {...liveRegionOf(props)}
      {...props}
      maxFontSizeMultiplier={cap}
      style={lines || isBalanced ? [isBalanced && styles.balanced, style, lines] : style}
    >
      {/* What people select to copy stays as it was written: balanced, it needs no ties. */}
      {props.selectable ? children : typeset(children, isBalanced)}
    </PlatformText>
  )
}
