import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { IconButton } from '@/ui/buttons/IconButton'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedCard, SHAPE, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  /** An emoji or an icon before the words. */
  mark?: ReactNode
  title: string
  titleLines?: number
  detail?: string
  /** Makes the row itself a button. */
  edit?: { label: string; onPress: () => void }
  /** A button before the cross. */
  action?: ReactNode
  removeLabel: string
  onRemove: () => void
}

/** Something that has been added to the form, and can be taken off it. */
export function ListedRow({ mark, title, titleLines = 2, detail, edit, action, removeLabel, onRemove }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.row}>
      {/* Lies under the whole row, so that the buttons on it stay their own. */}
      {edit && <Pressable {...edit} style={({ pressed }) => [StyleSheet.absoluteFill, pressed && styles.pressed]} />}
      <View style={styles.content}>
        {typeof mark === 'string' ? (
          <Text aria-hidden style={styles.title}>
            {mark}
          </Text>
        ) : (
          mark
        )}
        <View style={styles.words}>
          <Text numberOfLines={titleLines} style={styles.title}>
            {title}
          </Text>
          {!!detail && <Text style={styles.detail}>{detail}</Text>}
        </View>
      </View>
      {action}
      <IconButton size={18} icon="close" label={removeLabel} onPress={onRemove} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    minHeight: 52,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  pressed: { borderRadius: SHAPE.radiusField, backgroundColor: theme.panel },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10, pointerEvents: 'none' },
  words: { flex: 1 },
  title: TEXT.plain(theme),
  detail: TEXT.hint(theme),
}))
