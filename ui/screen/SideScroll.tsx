import { ScrollView, type ScrollViewProps, StyleSheet } from 'react-native'

interface Props extends Omit<ScrollViewProps, 'contentContainerStyle'> {
  /** For what takes no press: the keyboard has only the strip itself to scroll by. */
  label?: string
}

/** Scrolls sideways, from one edge of the page to the other. `style` lays out what is in it. */
export const SideScroll = ({ label, style, ...props }: Props) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    {...(label && { tabIndex: 0, role: 'group', 'aria-label': label })}
    {...props}
    style={styles.strip}
    contentContainerStyle={[styles.content, style]}
  />
)

const styles = StyleSheet.create({
  strip: { flexGrow: 0, marginHorizontal: -20 },
  content: { paddingHorizontal: 20 },
})
