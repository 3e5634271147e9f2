import { Platform, Text as PlatformText, type TextProps, useWindowDimensions } from 'react-native'

/** Above this factor the system's font scale no longer enlarges our text: rows would break apart. */
export const FONT_SCALE_CAP = 1.3

/** How much larger our text is now than its style says, for what has to grow with it. */
export const useTextScale = (): number => Math.min(Math.max(useWindowDimensions().fontScale, 1), FONT_SCALE_CAP)

interface Props extends TextProps {
  /** Of a heading: 1 is the title of a screen, 2 that of a section in it. */
  level?: 1 | 2
}

/** React Native takes `aria-live` from views only, and reads no alert out by itself. iOS has no live regions. */
const liveRegionOf = ({ role, 'aria-live': live = role === 'alert' ? 'assertive' : 'off' }: TextProps) =>
  Platform.OS === 'android' && live !== 'off' && { accessibilityLiveRegion: live }

/** The app's text. Sets no look of its own: each caller gives a style made of `Fonts`, `Type` and the theme. */
export function Text({ level = 1, ...props }: Props) {
  // By ARIA a heading that names no level is of the second, whatever its tag.
  const heading = props.role === 'heading' && { 'aria-level': level }
  return <PlatformText maxFontSizeMultiplier={FONT_SCALE_CAP} {...heading} {...liveRegionOf(props)} {...props} />
}
