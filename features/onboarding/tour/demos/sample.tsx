/** What several demos show, and the look they share. */
import { View } from 'react-native'

import { Avatar } from '@/ui/faces/Avatar'
import { Fonts, SHAPE, themedStyles, Type } from '@/ui/theme'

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
  title: { fontFamily: Fonts.black, fontSize: Type.section, lineHeight: 22, color: theme.ink },
  text: { fontFamily: Fonts.bold, fontSize: Type.body, lineHeight: 20, color: theme.ink },
  note: { fontFamily: Fonts.semiBold, fontSize: Type.label, lineHeight: 18, color: theme.muted },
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
  badgeText: { fontFamily: Fonts.bold, fontSize: Type.caption, lineHeight: 16, color: theme.fillInk },
  button: {
    minHeight: 38,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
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
  filledText: { fontFamily: Fonts.bold, fontSize: Type.body, lineHeight: 20, color: theme.fillInk },
}))
