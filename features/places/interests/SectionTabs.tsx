import { useWindowDimensions, View } from 'react-native'

import { SECTION_TITLE, SECTIONS } from '@/lib/people/interestPages'
import type { InterestCounts, InterestSection } from '@/lib/records'
import { Pressable } from '@/ui/Pressable'
import { LIST_COL_W, SIDE_NAV_W } from '@/ui/screen/layout'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, SHAPE, TEXT, themedStyles, Type } from '@/ui/theme'

/** Below it the titles have no room at full size, and a browser doesn't shrink a text by itself. */
const ROOMY_WIDTH = 320
/** From here on equal parts hold the longest title. */
const WIDE_WIDTH = 480

interface Props {
  counts?: InterestCounts
  open: InterestSection
  /** Stand beside the list of interests. */
  asPane: boolean
  onOpen: (section: InterestSection) => void
}

export function SectionTabs({ counts, open, asPane, onOpen }: Props) {
  const styles = useStyles()
  const { width } = useWindowDimensions()
  const room = asPane ? width - SIDE_NAV_W - LIST_COL_W : width
  return (
    <View style={styles.tabs}>
      {SECTIONS.map(section => {
        const isOpen = section === open
        const count = counts?.[section] ?? 0
        return (
          <Pressable
            key={section}
            label={`${SECTION_TITLE[section]}: ${count}`}
            aria-selected={isOpen}
            onPress={() => onOpen(section)}
            style={({ pressed }) => [
              styles.tab,
              room >= WIDE_WIDTH && styles.equal,
              isOpen && styles.open,
              pressed && DIMMED,
            ]}
          >
            <Text
              numberOfLines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.75}
              style={[styles.title, room < ROOMY_WIDTH && styles.small, isOpen && styles.onInk]}
            >
              {SECTION_TITLE[section]}
            </Text>
            <Text style={[styles.count, isOpen && styles.onInk]}>{count}</Text>
          </Pressable>
        )
      })}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  tabs: { flexDirection: 'row', gap: 6, paddingTop: 8, paddingHorizontal: 20, paddingBottom: 12 },
  tab: {
    ...outlinedCard(theme),
    // On a phone as wide as its title asks: in equal parts «Сообщества» would touch its frame.
    flexGrow: 1,
    flexShrink: 1,
    alignItems: 'center',
    paddingVertical: 7,
    borderRadius: SHAPE.radiusField,
  },
  equal: { flexBasis: 0 },
  open: { backgroundColor: theme.ink },
  title: TEXT.badge(theme),
  small: { fontSize: Type.caption * 0.8 },
  count: TEXT.sectionTitle(theme),
  onInk: { color: theme.bg },
}))
