/*
 * Shows one written promise as a compact row: its text, the people on both sides and, where
 * `wroteDown` allows it, a button that removes it. The row decides nothing about removal itself
 * and hands the whole group back through `onRemove`, since one text may stand for several records.
 */
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import type { PromiseGroup } from '@/lib/activities/after/debriefs'
import type { PersonBasics } from '@/lib/records'
import { IconButton } from '@/ui/buttons/IconButton'
import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { wroteDown } from '../../promises/promiseRules'
import { peopleLine } from './promiseTexts'

interface Props {
  group: PromiseGroup
  people: PersonBasics[]
  onRemove: (group: PromiseGroup) => void
}

export function PromiseRow({ group, people, onRemove }: Props) {
  const styles = useStyles()
  const { muted } = useTheme()
  // The viewer's id decides which way `peopleLine` reads: «вы → Катя» if the first record of the
  // group comes from the viewer, «Катя → вам» otherwise.
  const { user } = useAuth()
  return (
    <View style={styles.row}>
      <Icon name="check" size={18} color={muted} />
      <View style={styles.words}>
        <Text numberOfLines={2} style={styles.text}>
          {group.text}
        </Text>
        <Text numberOfLines={2} style={styles.people}>
          {peopleLine(group, people, user?.id)}
        </Text>
      </View>
      {wroteDown(group) && (
        <IconButton muted icon="close" label="Убрать" accessibilityHint={group.text} onPress={() => onRemove(group)} />
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { ...outlinedCard(theme), flexDirection: 'row', alignItems: 'center', gap: 10, padding: 12 },
  words: { flex: 1 },
  text: TEXT.strong(theme),
  people: TEXT.caption(theme),
}))
