/** The looks that the widgets of the week plan have in common. */
import { hardShadow, SHAPE, TEXT, themedStyles } from '@/ui/theme'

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
  /** The others of one day. Has no frame: its padding makes up for it, so that the words stand in line with the card's. */
  panel: {
    gap: 12,
    padding: 16 + SHAPE.borderWidth,
    borderRadius: SHAPE.radiusSheet,
    backgroundColor: theme.panel,
  },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  strong: { ...TEXT.label(theme), lineHeight: 20 },
  quiet: { ...TEXT.note(theme), lineHeight: 19 },
  /** The one whose page stands beside the week; its ground is wider than its words. */
  shown: { margin: -8, padding: 8, borderRadius: SHAPE.radiusField, backgroundColor: theme.surface },
  pressed: { opacity: 0.7 },
}))
