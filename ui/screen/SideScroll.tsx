import { ScrollView, type ScrollViewProps, StyleSheet } from 'react-native'

/** Scrolls sideways, from one edge of the page to the other. `style` lays out what is in it. */
export const SideScroll = ({ style, ...props }: Omit<ScrollViewProps, 'contentContainerStyle'>) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    {...props}
    style={styles.strip}
    contentContainerStyle={[styles.content, style]}
  />
)

const styles = StyleSheet.create({
  strip: { flexGrow: 0, marginHorizontal: -20 },
  content: { paddingHorizontal: 20 },
})
