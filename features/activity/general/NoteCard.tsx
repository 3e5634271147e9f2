import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Icon, type IconName } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  title: string
  icon?: IconName
  /** What the card speaks of isn't open to the viewer yet. */
  locked?: boolean
  children?: ReactNode
}

/** A framed note on the page: a title, and texts or actions under it. */
export function NoteCard({ title, icon, locked = false, children }: Props) {
  const styles = useStyles()
  const { ink, muted } = useTheme()
  return (
    <View style={[styles.card, locked && styles.lockedCard]}>
      <View style={styles.head}>
        {icon && <Icon name={icon} size={18} color={locked ? muted : ink} />}
        <Text style={styles.title}>{title}</Text>
      </View>
      {children}
    </View>
  )
}

/** A paragraph of the card; what people wrote is `selectable`. */
export function NoteText({ selectable, children }: { selectable?: boolean; children: string }) {
  const styles = useStyles()
  return (
    <Text selectable={selectable} style={styles.text}>
      {children}
    </Text>
  )
}

const useStyles = themedStyles(theme => ({
  card: {
    gap: 6,
    padding: 16,
    borderRadius: SHAPE.radiusCard,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.ink,
    backgroundColor: theme.surface,
  },
  lockedCard: { borderColor: 'transparent', backgroundColor: theme.panel },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { ...TEXT.strong(theme), flex: 1 },
  text: TEXT.note(theme),
}))
