import type { ReactNode } from 'react'
import { ScrollView } from 'react-native'

import { Editable } from '../fields/Editable'
import { Text } from '../Text'
import { Fonts, themedStyles, Type } from '../theme'
import { SheetLayer } from './SheetLayer'
import { SheetPanel } from './SheetPanel'

interface Props {
  visible: boolean
  onClose: () => void
  title: string
  /** Stays in reach, as a form's button must: all above it scrolls where a keyboard or large type leave little room. */
  footer?: ReactNode
  /** The form is on its way. */
  busy?: boolean
  children?: ReactNode
}

/** A sheet that slides up with a handle and a title. */
export function SheetFrame({ visible, onClose, title, footer, busy = false, children }: Props) {
  const styles = useStyles()
  const body = (
    <>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {children}
    </>
  )
  return (
    <SheetLayer visible={visible} label={title} onClose={onClose} animation="slide">
      <SheetPanel handle={5} bottomSpace={inset => Math.max(inset, 16) + 4} style={styles.panel}>
        {footer ? (
          <ScrollView keyboardShouldPersistTaps="handled" style={styles.scroller}>
            <Editable busy={busy} style={styles.body}>
              {body}
            </Editable>
          </ScrollView>
        ) : (
          body
        )}
        {footer}
      </SheetPanel>
    </SheetLayer>
  )
}

const GAP = 14
const SIDE = 20

const useStyles = themedStyles(theme => ({
  panel: {
    gap: GAP,
    paddingHorizontal: SIDE,
    borderTopLeftRadius: 28,
    borderTopRightRadius: 28,
    backgroundColor: theme.surface,
  },
  // Reaches over the gaps around it, or it would cut the shadows and the focus of the fields.
  scroller: { marginHorizontal: -SIDE, marginBottom: -GAP / 2 },
  body: { gap: GAP, paddingHorizontal: SIDE, paddingBottom: GAP / 2 },
  title: {
    fontFamily: Fonts.black,
    fontSize: Type.stateTitle,
    lineHeight: 28,
    letterSpacing: -0.44,
    color: theme.ink,
  },
}))
