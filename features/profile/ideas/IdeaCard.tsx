/*
 * Draws one suggested meeting as a card: a face, a title with a line of detail, and a button that
 * opens the create screen with the idea's type and friend as route parameters. The first card
 * stands out by its raised look, inked face and accented button.
 */
import { router } from 'expo-router'
import { View } from 'react-native'

import type { Suggestion } from '@/lib/records'
import { RowButton } from '@/ui/buttons/RowButton'
import { Avatar } from '@/ui/faces/Avatar'
import { Text } from '@/ui/Text'
import { CATEGORY_BY_TYPE, outlinedCard, raisedCard, TEXT, themedStyles, WORDS_AND_BUTTON } from '@/ui/theme'

export function IdeaCard({ idea, isFirst }: { idea: Suggestion; isFirst: boolean }) {
  const styles = useStyles()
  const { title, reason, type, friendId, friendName } = idea
  // An empty reason gives way to the label of the type; without either, the second line isn't
  // drawn.
  const detail = reason || (type && CATEGORY_BY_TYPE[type]?.label)
  // A missing type or friend leaves its key out of the parameters altogether.
  const gather = () =>
    router.push({ pathname: '/create', params: { ...(type && { type }), ...(friendId && { inviteIds: friendId }) } })
  return (
    <View style={[styles.card, isFirst && styles.first]}>
      <Avatar name={friendName || title} tone={isFirst ? 'ink' : 'plain'} />
      <View style={styles.words}>
        <Text balanced style={styles.title}>
          {title}
        </Text>
        {!!detail && (
          <Text numberOfLines={2} style={styles.detail}>
            {detail}
          </Text>
        )}
      </View>
      <RowButton label="Собрать ›" spoken={`Собрать: ${title}`} accent={isFirst} onPress={gather} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: {
    ...outlinedCard(theme),
    ...WORDS_AND_BUTTON,
    gap: 10,
    padding: 12,
  },
  first: raisedCard(theme),
  // With less room than this the button goes below.
  words: { flex: 1, minWidth: 120, gap: 2 },
  title: TEXT.label(theme),
  detail: TEXT.caption(theme),
}))
