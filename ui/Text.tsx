import { Text as PlatformText, type TextProps } from 'react-native'

/** Above this factor the system's font scale no longer enlarges our text: rows would break apart. */
export const FONT_SCALE_CAP = 1.3

/** The app's text. Sets no look of its own: each caller gives a style made of `Fonts`, `Type` and the theme. */
export function Text(props: TextProps) {
  return <PlatformText maxFontSizeMultiplier={FONT_SCALE_CAP} {...props} />
}
