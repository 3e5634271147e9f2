/*
 * Wraps its children in a sliding sheet under a row with the title and a closing cross. The title
 * also labels the layer for screen readers.
 */
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { IconButton } from '@/ui/buttons/IconButton'
import { SheetLayer } from '@/ui/sheets/SheetLayer'
import { SheetPanel } from '@/ui/sheets/SheetPanel'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

interface Props {
  visible: boolean
  title: string
  backdropLabel?: string
  /**
   * Reaches both the layer and the cross, so each way out ends in the same call. The sheet holds
   * no state: it stays until the parent turns `visible` off.
   */
  onClose: () => void
  children: ReactNode
}

/** A sheet with a title and a cross. */
export function NewsSheet({ title, children, ...layer }: Props) {
  const styles = useStyles()
  return (
    <SheetLayer {...layer} label={title} animation="slide">
      <SheetPanel bottomSpace={inset => Math.max(inset, 16)} style={styles.panel}>
        <View style={styles.head}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <IconButton icon="close" label="Закрыть" onPress={layer.onClose} />
        </View>
        {children}
      </SheetPanel>
    </SheetLayer>
  )
}

/**
 * The title takes all the free width, which keeps the cross at the far edge.
 */
const useStyles = themedStyles(theme => ({
  panel: { paddingTop: 18 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: { ...TEXT.cardTitle(theme), flex: 1 },
}))
