/** What several demos show, and the look they share. */
import { View } from 'react-native'

import { Avatar } from '@/ui/faces/Avatar'
import { outlinedPill, SHAPE, TEXT, themedStyles } from '@/ui/theme'

export const COFFEE = 'Кофе в «Зерне»'

/** The letters that stand for whoever is looking. */
const YOU = 'ВЫ'

interface FaceProps {
  letters: string
  size: number
}

export const Face = ({ letters, size }: FaceProps) => (
  <Avatar initials={letters} size={size} tone={letters === YOU ? 'accent' : 'plain'} />
)

/** Two others and you. */
export function Company() {
  const styles = useDemoStyles()
  return (
    <View style={styles.faces}>
      {['АК', 'МД', YOU].map(letters => (
        <Face key={letters} letters={letters} size={24} />
      ))}
    </View>
  )
}

export const useDemoStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  faces: { flexDirection: 'row', gap: 4 },
  /** Takes the free length of its row. */
  rest: { flex: 1 },
  /** Under large type the end of such a row goes below; what `grows` in it keeps its own length at least. */
  wraps: { flexWrap: 'wrap' },
  grows: { flexGrow: 1 },
  title: { ...TEXT.sectionTitle(theme), lineHeight: 22 },
  text: { ...TEXT.label(theme), lineHeight: 20 },
  note: TEXT.hint(theme),
  atEnd: { textAlign: 'right' },
  /** A small remark on the accent colour. */
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingVertical: 4,
    paddingHorizontal: 10,
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.fillStrong,
  },
  badgeText: { ...TEXT.badge(theme), lineHeight: 16, color: theme.fillInk },
  button: {
    ...outlinedPill(theme),
    minHeight: 38,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
  },
  /** Lies over the whole of its bordered parent. */
  cover: {
    position: 'absolute',
    top: -SHAPE.borderWidth,
    bottom: -SHAPE.borderWidth,
    left: -SHAPE.borderWidth,
    right: -SHAPE.borderWidth,
  },
  filled: { backgroundColor: theme.fillStrong },
  filledText: { ...TEXT.label(theme), lineHeight: 20, color: theme.fillInk },
}))
