import { useState } from 'react'
import { type LayoutChangeEvent, View } from 'react-native'

import { Text } from '../Text'
import { TEXT, themedStyles, Type } from '../theme'

const LEAST_SCALE = 0.8
/** Layouts are reported in whole points, and a name that lacks a fraction of one would lose two letters. */
const ROUNDING = 1

/**
 * A name on one line that shrinks a little to fit its width, and is cut only when that isn't enough. No platform does
 * both through the props of a text, so the name is first laid out at full size and measured: key it by the name.
 */
export function FittedName({ name, width }: { name: string; width: number }) {
  const styles = useStyles()
  const [fullWidth, setFullWidth] = useState(0)
  const measure = ({ nativeEvent }: LayoutChangeEvent) => setFullWidth(known => known || nativeEvent.layout.width)
  const scale = Math.max(LEAST_SCALE, Math.min(1, width / (fullWidth + ROUNDING)))
  return (
    <View style={[styles.centred, styles.window, { width }]}>
      <View style={[styles.centred, { width: fullWidth ? width : width * 2 }]}>
        <Text numberOfLines={1} onLayout={measure} style={[styles.name, { fontSize: Type.label * scale }]}>
          {name}
        </Text>
      </View>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  centred: { alignItems: 'center' },
  window: { overflow: 'hidden' },
  name: { ...TEXT.plain(theme), lineHeight: 16 },
}))
