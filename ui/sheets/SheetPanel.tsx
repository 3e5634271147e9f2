import { View, type ViewProps } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useKeyboardHeight } from '../keyboard/useKeyboard'
import { SHAPE, themedStyles } from '../theme'

interface Props extends ViewProps {
  /** Thickness of the handle at the top; there is none without it. */
  handle?: number
  /** How much stays free under the content, given the inset of the screen's bottom edge. */
  bottomSpace: (inset: number) => number
}

/** The ground of a sheet. While somebody types in it, it stands on the keyboard. */
export function SheetPanel({ handle, bottomSpace, style, children, ...view }: Props) {
  const styles = useStyles()
  const { bottom } = useSafeAreaInsets()
  const keyboardHeight = useKeyboardHeight()
  const place = keyboardHeight
    ? // The keyboard's height leaves out the navigation bar beneath it.
      { marginBottom: keyboardHeight, paddingBottom: bottom + bottomSpace(0) }
    : { paddingBottom: bottomSpace(bottom) }
  return (
    <View {...view} style={[styles.panel, place, style]}>
      {!!handle && <View style={[styles.handle, { height: handle }]} />}
      {children}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  panel: {
    flexShrink: 1,
    gap: 12,
    paddingTop: 10,
    paddingHorizontal: 16,
    borderTopLeftRadius: SHAPE.radiusSheet,
    borderTopRightRadius: SHAPE.radiusSheet,
    borderWidth: SHAPE.borderWidth,
    borderBottomWidth: 0,
    borderColor: theme.line,
    backgroundColor: theme.bg,
  },
  handle: { alignSelf: 'center', width: 44, borderRadius: SHAPE.radiusPill, backgroundColor: theme.ink },
}))
