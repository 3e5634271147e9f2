import type { ReactNode } from 'react'
import { ScrollView, useWindowDimensions, View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { SheetLayer } from '@/ui/sheets/SheetLayer'
import { SheetPanel } from '@/ui/sheets/SheetPanel'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  visible: boolean
  title: string
  onClose: () => void
  /** Lives only while the sheet is open. */
  children: ReactNode
}

/** A sheet that stays up while the phone lies on the table or goes round it: only its cross and the back key close it. */
export function LiveSheetFrame({ visible, title, onClose, children }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const { height } = useWindowDimensions()
  return (
    <SheetLayer visible={visible} label={title} onClose={onClose} ignoresTapBeside animation="slide">
      <SheetPanel bottomSpace={inset => inset} style={[styles.panel, { maxHeight: height * 0.88 }]}>
        <View style={styles.head}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Pressable label="Закрыть" hitSlop={12} onPress={onClose}>
            <Icon name="close" size={24} color={ink} />
          </Pressable>
        </View>
        <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.body}>
          {children}
        </ScrollView>
      </SheetPanel>
    </SheetLayer>
  )
}

const useStyles = themedStyles(theme => ({
  // The body has the side margins, or it would cut the shadows of its buttons.
  panel: { paddingTop: 20, paddingHorizontal: 0 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 20 },
  title: { ...TEXT.stateTitle(theme), flex: 1 },
  body: { gap: 16, paddingHorizontal: 20, paddingTop: 4, paddingBottom: 24 },
}))
