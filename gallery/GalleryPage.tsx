/** The frame of the pages that show controls side by side. These pages are no part of the app. */
import { useFonts } from 'expo-font'
import type { ReactNode } from 'react'
import { ScrollView, View } from 'react-native'

import { FONT_FILES } from '@/ui/fonts'
import { Text } from '@/ui/Text'
import { Fonts, TEXT, themedStyles, Type } from '@/ui/theme'

export function GalleryPage({ children }: { children: ReactNode }) {
  const styles = useStyles()
  const [ready] = useFonts(FONT_FILES)
  if (!ready) return null
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      {children}
    </ScrollView>
  )
}

export function GallerySection({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles()
  return (
    <View style={styles.section}>
      <Text style={styles.title}>{title}</Text>
      {children}
    </View>
  )
}

export const GalleryText = ({ children }: { children: string }) => <Text style={useStyles().text}>{children}</Text>

const useStyles = themedStyles(theme => ({
  page: { flex: 1, backgroundColor: theme.bg },
  content: { padding: 16, gap: 24 },
  section: { gap: 12 },
  title: { ...TEXT.strong(theme), color: theme.muted },
  text: { fontFamily: Fonts.semiBold, fontSize: Type.body, color: theme.ink },
}))
