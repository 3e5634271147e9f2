/*
 * Draws one entry of a list of people as a single pill-shaped button: the given face, the name, an
 * optional detail and a cross. The cross has no press of its own, so a press anywhere on the pill
 * calls `onRemove`. Nothing is kept here: the chip stays until its parent stops rendering it.
 */
import type { ReactNode } from 'react'

import { Icon } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, outlinedPill, TEXT, themedStyles, useTheme } from '../theme'

interface Props {
  face: ReactNode
  name: string
  /** Stands after the name. */
  detail?: string
  onRemove: () => void
}

/** Somebody on a list that is being put together. A press takes them off it. */
export function PersonChip({ face, name, detail, onRemove }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  // The spoken label skips an empty detail as the row does, so «Анна» alone is read as «Анна —
  // убрать», without a stray comma.
  return (
    <Pressable
      label={`${[name, detail].filter(Boolean).join(', ')} — убрать`}
      onPress={onRemove}
      style={({ pressed }) => [styles.chip, pressed && DIMMED]}
    >
      {face}
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      {!!detail && <Text style={styles.detail}>{detail}</Text>}
      <Icon name="close" size={14} color={ink} />
    </Pressable>
  )
}

/**
 * Only the name may shrink, so a long one is cut while the detail and the cross keep their width.
 */
const useStyles = themedStyles(theme => ({
  chip: {
    ...outlinedPill(theme),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    maxWidth: '100%',
    padding: 7,
    paddingRight: 12,
  },
  name: { ...TEXT.label(theme), flexShrink: 1 },
  detail: TEXT.caption(theme),
}))
