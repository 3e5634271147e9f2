/*
 * Turns the back icon by half a circle, so one drawing serves both directions.
 */
import { View } from 'react-native'

import { Icon } from './Icon'

export function ForwardIcon({ color }: { color: string }) {
  return (
    <View style={{ transform: [{ rotate: '180deg' }] }}>
      <Icon name="back" size={18} color={color} />
    </View>
  )
}
