import { PixelRatio, Platform, Text as PlatformText, type TextProps, useWindowDimensions } from 'react-native'

/** Above this factor the system's font scale no longer enlarges our text: rows would break apart. */
export const FONT_SCALE_CAP = 1.3

/** How much larger our text is now than its style says, for what has to grow with it. */
export const useTextScale = (): number => Math.min(Math.max(useWindowDimensions().fontScale, 1), FONT_SCALE_CAP)

/** Whether the labels of buttons, which grow without that cap, break apart in equal parts of a row. */
export const useLargeLabels = (): boolean => useWindowDimensions().fontScale > 1.2

interface Props extends TextProps {
  /** Of a heading: 1 is the title of a screen, 2 that of a section in it. */
  level?: 1 | 2
}

/** React Native takes `aria-live` from views only, and reads no alert out by itself. iOS has no live regions. */
const liveRegionOf = ({ role, 'aria-live': live = role === 'alert' ? 'assertive' : 'off' }: TextProps) =>
  Platform.OS === 'android' && live !== 'off' && { accessibilityLiveRegion: live }

/**
 * On Android React Native caps the size of the font, but not the height of its lines: above the cap they would stand far
 * apart. The font's own height fits.
 */
const linesOf = (cap: number) =>
  Platform.OS === 'android' && cap >= 1 && PixelRatio.getFontScale() > cap && { lineHeight: undefined }

/** The app's text. Sets no look of its own: each caller gives a style made of `Fonts`, `Type` and the theme. */
export function Text({ level = 1, maxFontSizeMultiplier, style, ...props }: Props) {
  const cap = maxFontSizeMultiplier ?? FONT_SCALE_CAP
  const lines = linesOf(cap)
  // By ARIA a heading that names no level is of the second, whatever its tag.
  const heading = props.role === 'heading' && { 'aria-level': level }
  return (
    <PlatformText
      {...heading}
      {...liveRegionOf(props)}
      {...props}
      maxFontSizeMultiplier={cap}
      style={lines ? [style, lines] : style}
    />
  )
}
