/** What stands above the composer once the meeting is over. */
import { StyleSheet, useWindowDimensions, View } from 'react-native'

import type { ActivityMember } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { InkCard } from '@/ui/cards/InkCard'
import { Avatar } from '@/ui/faces/Avatar'
import { CenteredPill } from '@/ui/messages/CenteredPill'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

const MOST_FACES = 6
/** In a lower window, as that of a phone on its side, the card leaves no room for the messages and the composer. */
const ROOMY_HEIGHT = 500

/** `came` is null while nobody knows who did. */
export const EndedLine = ({ came }: { came: number | null }) => (
  <CenteredPill text={dotted('Встреча закончилась', !!came && `нас было ${came}`)} />
)

interface AgainProps {
  onRepeat: () => void
  faces: ActivityMember[]
}

export function AgainCard({ onRepeat, faces }: AgainProps) {
  const styles = useStyles()
  if (useWindowDimensions().height < ROOMY_HEIGHT) return null
  return (
    <InkCard style={styles.card}>
      <View>
        <Text style={styles.small}>Закончим: когда в следующий раз?</Text>
        <Text style={styles.title}>Когда снова?</Text>
      </View>
      <PrimaryAction label="Собрать снова" onPress={onRepeat} style={styles.again} />
      <View style={styles.foot}>
        {faces.slice(0, MOST_FACES).map(face => (
          <Avatar key={face.id} {...face} size={22} />
        ))}
        <Text style={[styles.small, styles.hint]}>Записаны будут только ответившие</Text>
      </View>
    </InkCard>
  )
}

const useStyles = themedStyles(theme => ({
  card: { marginBottom: 4 },
  small: { ...TEXT.caption(theme), color: theme.bg },
  title: { ...TEXT.cardTitle(theme), color: theme.bg },
  again: { outlineColor: theme.bg },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingTop: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: theme.muted,
  },
  hint: { flex: 1, marginLeft: 6 },
}))
