/*
 * Draws a pressable card for the host at once from the basics at hand, then fills in the second
 * line when the profile arrives. Until then, or when the profile has nothing to tell, that line
 * falls back to «организатор».
 */
import { View } from 'react-native'

import { useLoad } from '@/lib/async/useLoad'
import { getProfile } from '@/lib/people/api'
import type { PersonBasics } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { Avatar } from '@/ui/faces/Avatar'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { PRESSED, raisedCard, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  host: PersonBasics
  onPress: () => void
}

/** Introduces the host, with what their earlier meetings say of them. */
export function HostCard({ host, onPress }: Props) {
  const styles = useStyles()
  // Keyed by the host's id, so another host starts a new load and the old facts don't stay under
  // the new name.
  const trust = useLoad(() => getProfile(host.id), [host.id], { once: true }).data?.trust
  const { hosted = 0, attendanceRate } = trust ?? {}
  // A rate of 0 is a fact and is shown as 0 %, hence the check against null; 0 hosted meetings are
  // left out. For 12 meetings and a rate of 0.857 the line is «встреч: 12 · приходит на 86 %
  // встреч».
  const facts = dotted(
    hosted > 0 && `встреч: ${hosted}`,
    attendanceRate != null && `приходит на ${Math.round(attendanceRate * 100)} % встреч`,
  )
  return (
    <Pressable
      testID="host-card"
      label={`Организатор ${host.name}`}
      accessibilityHint={facts}
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && PRESSED]}
    >
      <Avatar {...host} size={44} tone="ink" />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {host.name}
        </Text>
        <Text numberOfLines={2} style={styles.meta}>
          {facts || 'организатор'}
        </Text>
      </View>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    ...raisedCard(theme),
  },
  texts: { flex: 1, gap: 2 },
  name: TEXT.strong(theme),
  meta: TEXT.meta(theme),
}))
