/*
 * Lists the earlier queries that the search hands over, each with a press that searches again and
 * a cross that forgets it. The list keeps no state of its own: both actions go back to the search,
 * which supplies the rows.
 */
import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, raisedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { SheetList } from '../sheet/SheetList'
import { ListTitle } from './ListTitle'
import type { SheetContentProps } from './sheetContent'

export function RecentList({ search: { recentMatches, searchAgain, forgetRecent } }: SheetContentProps) {
  const styles = useStyles()
  const { muted } = useTheme()

  // The two pressables are siblings, so pressing the cross does not also repeat the search. A
  // hitSlop of 10 around the 18-point icon gives it a target of 38.
  const renderRow = ({ item: text }: { item: string }) => (
    <View style={styles.row}>
      <Pressable
        label={text}
        onPress={() => searchAgain(text)}
        style={({ pressed }) => [styles.query, pressed && DIMMED]}
      >
        <Text numberOfLines={1} style={styles.text}>
          {text}
        </Text>
      </Pressable>
      <Pressable label={`Убрать из недавнего: ${text}`} hitSlop={10} onPress={() => forgetRecent(text)}>
        <Icon name="close" size={18} color={muted} />
      </Pressable>
    </View>
  )

  // The text itself is the key, so the queries must differ from each other.
  return (
    <SheetList
      data={recentMatches}
      keyExtractor={text => text}
      renderItem={renderRow}
      ListHeaderComponent={<ListTitle>Недавнее</ListTitle>}
    />
  )
}

const useStyles = themedStyles(theme => ({
  row: { ...raisedCard(theme), flexDirection: 'row', alignItems: 'center', marginBottom: 8, paddingRight: 14 },
  query: { flex: 1, paddingVertical: 11, paddingHorizontal: 14 },
  text: TEXT.plain(theme),
}))
