/*
 * Lays out one row of an explanation: an icon in a circle on the left, and a heading with its text
 * on the right, which takes the width that remains. The row can't tell where it stands in a list,
 * so the caller has to mark the first one.
 */
import { View } from 'react-native'

import { Icon, type IconName } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { outlinedPill, TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  icon: IconName
  title: string
  body: string
  /** Without the line above it. */
  isFirst?: boolean
}

/** One thing to know before agreeing. */
export function Fact({ icon, title, body, isFirst = false }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  return (
    <View style={[styles.row, !isFirst && styles.divided]}>
      <View style={styles.circle}>
        <Icon name={icon} size={20} color={ink} />
      </View>
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.body}>{body}</Text>
      </View>
    </View>
  )
}

/**
 * `divided` draws a top edge alone, so three rows with `isFirst` set on the first show two lines,
 * both between rows.
 */
const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', gap: 14, paddingVertical: 16 },
  divided: { borderTopWidth: 1, borderColor: theme.line },
  circle: { ...outlinedPill(theme), width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 3 },
  title: TEXT.strong(theme),
  body: TEXT.note(theme),
}))
