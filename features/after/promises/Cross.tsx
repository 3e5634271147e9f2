/*
 * Draws a muted close icon as a button; label and action come from the caller, and `hitSlop` lets
 * touches land beyond the small glyph.
 */
import { Icon } from '@/ui/Icon'
import { Pressable, type PressableProps } from '@/ui/Pressable'
import { DIMMED, useTheme } from '@/ui/theme'

/** Removes the promise beside it. */
export function Cross(pressable: Pick<PressableProps, 'label' | 'onPress'>) {
  const { muted } = useTheme()
  return (
    <Pressable {...pressable} hitSlop={12} style={({ pressed }) => pressed && DIMMED}>
      <Icon name="close" size={20} color={muted} />
    </Pressable>
  )
}
