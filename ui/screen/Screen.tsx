/** The frame of every screen and pane: its ground, a header, a body and a footer, all kept above the keyboard. */
import { createContext, type ReactNode, use } from 'react'
import { View, type ViewStyle, type StyleProp } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useKeyboardPlace } from '@/lib/device/window/useFocusReturn'

import { useBottomInset, useKeyboardCover } from '../keyboard/useKeyboard'
import { themedStyles } from '../theme'
import { useContentColumn } from './layout'

interface Props {
  /** Keeps clear of the top inset by itself, as `Header` and `BackBar` do. */
  header?: ReactNode
  /** Keeps clear of the bottom inset by itself, as `BottomBar` and `Footer` do. */
  footer?: ReactNode
  /** A tab: the bar beneath it has the bottom edge, and the keyboard may cover its end. */
  tab?: boolean
  /** Takes all of a wide window instead of its centred column. */
  fullWidth?: boolean
  style?: StyleProp<ViewStyle>
  /** The body: a `ScrollBody`, a list or a state. Sheets and a `KeyboardDoneBar` follow it. */
  children?: ReactNode
}

interface BodyFrame {
  top: number
  bottom: number
  isUnderHeader: boolean
}

/** The insets that neither header nor footer has taken; undefined outside a screen. */
export const BodyInsets = createContext<BodyFrame | undefined>(undefined)

export function Screen({ header, footer, tab = false, fullWidth = false, style, children }: Props) {
  const styles = useStyles()
  const column = useContentColumn()
  const { top } = useSafeAreaInsets()
  const bottom = useBottomInset()
  // Not `KeyboardAvoidingView`: it takes its place in its parent for its place in the window, which is wrong under
  // the offline strip and in a modal, and it misses a keyboard that was up before it.
  const keyboardCover = useKeyboardCover()
  const isOutermost = use(BodyInsets) === undefined
  useKeyboardPlace()
  return (
    <View
      role={isOutermost ? 'main' : undefined}
      style={[styles.screen, !fullWidth && column, style, !tab && { paddingBottom: keyboardCover }]}
    >
      <BodyInsets value={{ top: header ? 0 : top, bottom: footer || tab ? 0 : bottom, isUnderHeader: !!header }}>
        {header}
        {children}
        {footer}
      </BodyInsets>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  screen: { flex: 1, backgroundColor: theme.bg },
}))
