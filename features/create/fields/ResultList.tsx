/*
 * Lists items of any type with an id as pressable rows in one outlined box. The caller supplies
 * the words for each item and gets the whole item back when its row is pressed. Nothing is kept
 * here, so clearing the list after a pick is up to the caller.
 */
import { View } from 'react-native'

import { Icon, type IconName } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props<Item> {
  items: Item[]
  caption?: string
  icon?: IconName
  /**
   * Called for every item on each render, so it should be quick and change nothing.
   */
  wordsOf: (item: Item) => { title: string; detail?: string }
  onPick: (item: Item) => void
}

/** A few things to pick one from, in one box. Without any there is no box. */
export function ResultList<Item extends { id: string }>({ items, caption, icon, wordsOf, onPick }: Props<Item>) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Stays below the hooks, which must run on every render, with items or without.
  if (items.length === 0) return null
  return (
    <View style={styles.list}>
      {!!caption && <Text style={styles.caption}>{caption}</Text>}
      {items.map(item => {
        const { title, detail } = wordsOf(item)
        return (
          <Pressable
            key={item.id}
            label={null}
            onPress={() => onPick(item)}
            style={({ pressed }) => [styles.row, pressed && styles.pressed]}
          >
            {icon && <Icon name={icon} size={18} color={ink} />}
            <View style={styles.words}>
              <Text numberOfLines={1} style={styles.title}>
                {title}
              </Text>
              {!!detail && (
                <Text numberOfLines={1} style={styles.detail}>
                  {detail}
                </Text>
              )}
            </View>
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * The negative outlineOffset draws the focus outline inside the row, clear of the box's edge and
 * the rows next to it.
 */
const useStyles = themedStyles(theme => ({
  list: { ...outlinedCard(theme), paddingVertical: 6 },
  caption: { ...TEXT.caption(theme), paddingTop: 4, paddingHorizontal: 16 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 44,
    paddingVertical: 7,
    paddingHorizontal: 16,
    outlineOffset: -4,
  },
  pressed: { backgroundColor: theme.panel },
  words: { flex: 1 },
  title: TEXT.strong(theme),
  detail: TEXT.hint(theme),
}))
