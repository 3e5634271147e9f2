/*
 * Draws the `back` glyph in a view rotated by 180°, 18 points large unless `size` is given.
 */
import type { ComponentProps } from 'react'
import { View } from 'react-native'

import { Icon } from './Icon'

/** The back arrow, turned round. */
export function ForwardIcon({ size = 18, ...icon }: Omit<ComponentProps<typeof Icon>, 'name'>) {
  return (
    <View style={{ transform: [{ rotate: '180deg' }] }}>
      <Icon name="back" size={size} {...icon} />
    </View>
  )
}
