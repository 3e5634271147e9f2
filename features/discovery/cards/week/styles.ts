/** The looks that the widgets of the week plan have in common. */
import { Fonts, hardShadow, SHAPE, themedStyles, Type } from '@/ui/theme'

export const useWeekStyles = themedStyles(theme => ({
  /** One of the viewer's own meetings. */
  card: {
    gap: 8,
    padding: 16,
    borderRadius: SHAPE.radiusSheet,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    ...hardShadow(theme, SHAPE.shadow.card),
  },
  /** The others of one day. */
  panel: { gap: 12, padding: 16, borderRadius: SHAPE.radiusSheet, backgroundColor: theme.panel },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  strong: { fontFamily: Fonts.bold, fontSize: Type.body, lineHeight: 20, color: theme.ink },
  quiet: { fontFamily: Fonts.medium, fontSize: Type.body, lineHeight: 19, color: theme.muted },
  pressed: { opacity: 0.7 },
}))
