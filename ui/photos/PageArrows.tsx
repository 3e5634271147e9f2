/*
 * Draws a back and a forward button over the photos and listens for the arrow keys of the whole
 * window. Both ways ask `onTurn` for a neighbouring page and keep no page here: the new one comes
 * back as a prop. At either end that direction is missing for buttons and keys alike.
 */
import { useEffect, useEffectEvent } from 'react'
import { StyleSheet, View } from 'react-native'

import { Icon } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { DIMMED, SHAPE } from '../theme'

interface Props {
  page: number
  count: number
  onTurn: (page: number) => void
}

/** A mouse can't swipe: in a browser the viewer's pages turn by these buttons and by the arrow keys. */
export function PageArrows({ page, count, onTurn }: Props) {
  const hasPrevious = page > 0
  const hasNext = page < count - 1

  // Sees the `page` and `onTurn` of the latest render, so the listener below is added once and
  // still counts from the current page.
  const turnByKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'ArrowLeft' && hasPrevious) onTurn(page - 1)
    else if (event.key === 'ArrowRight' && hasNext) onTurn(page + 1)
    else return
    // Reached only when a page was turned; other keys keep what the browser does with them.
    event.preventDefault()
  })
  useEffect(() => {
    const listener = (event: KeyboardEvent) => turnByKey(event)
    window.addEventListener('keydown', listener)
    return () => window.removeEventListener('keydown', listener)
  }, [])

  // The two wrappers stay when their arrow is missing, or `space-between` would move a lone
  // forward arrow to the left.
  return (
    <View style={styles.arrows}>
      <View>{hasPrevious && <Arrow label="Предыдущее фото" onPress={() => onTurn(page - 1)} />}</View>
      <View style={styles.mirrored}>
        {hasNext && <Arrow label="Следующее фото" onPress={() => onTurn(page + 1)} />}
      </View>
    </View>
  )
}

const Arrow = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable label={label} onPress={onPress} style={({ pressed }) => [styles.arrow, pressed && DIMMED]}>
    <Icon name="back" size={22} color={WHITE} />
  </Pressable>
)

const WHITE = '#fff'

const styles = StyleSheet.create({
  arrows: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 12,
    right: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  mirrored: { transform: [{ scaleX: -1 }] },
  arrow: { padding: 11, borderRadius: SHAPE.radiusPill, backgroundColor: 'rgba(0,0,0,0.55)', outlineColor: WHITE },
})
