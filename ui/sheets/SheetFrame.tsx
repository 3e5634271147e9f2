import type { ReactNode } from 'react'

import { Text } from '../Text'
import { Fonts, themedStyles, Type } from '../theme'
import { SheetLayer } from './SheetLayer'
import { SheetPanel } from './SheetPanel'

interface Props {
  visible: boolean
  onClose: () => void
  title: string
  children?: ReactNode
}

/** A sheet that slides up with a handle and a title. */
export function SheetFrame({ visible, onClose, title, children }: Props) {
  const styles = useStyles()
  return (
    <SheetLayer visible={visible} label={title} onClose={onClose} animation="slide">
      <SheetPanel handle={5} bottomSpace={inset => Math.max(inset, 16) + 4} style={styles.panel}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {children}
      </SheetPanel>
    </SheetLayer>
  )
}

const useStyles = themedStyles(theme => ({
  panel: {
    gap: 14,
    paddingHorizontal: 20,
    borderTopLeftRadius: 28,
    borderTopRightRadius: 28,
    backgroundColor: theme.surface,
  },
  title: {
    fontFamily: Fonts.black,
    fontSize: Type.stateTitle,
    lineHeight: 28,
    letterSpacing: -0.44,
    color: theme.ink,
  },
}))
