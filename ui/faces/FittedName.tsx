import { useState } from 'react'
import { type LayoutChangeEvent, View, type ViewStyle } from 'react-native'

import { Text } from '../Text'
import { TEXT, themedStyles, Type } from '../theme'

const LEAST_SCALE = 0.8
/** Layouts are reported in whole points, and a name that lacks a fraction of one would lose two letters. */
const ROUNDING = 1

interface Props {
  name: string
  fontSize?: number
  /** Where it stands in the width around it; otherwise in the middle. */
  place?: ViewStyle
}

/**
 * A name on one line that shrinks a little to fit the width around it, and is cut only when that isn't enough. No
 * platform does both through the props of a text, so the name is first laid out at full size and measured: key it by the
 * name.
 */
export function FittedName({ name, fontSize = Type.label, place }: Props) {
  const styles = useStyles()
  const [width, setWidth] = useState(0)
  const [fullWidth, setFullWidth] = useState(0)
  const measure = ({ nativeEvent }: LayoutChangeEvent) => setFullWidth(known => known || nativeEvent.layout.width)
  const scale = width && fullWidth ? Math.max(LEAST_SCALE, Math.min(1, width / (fullWidth + ROUNDING))) : 1
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={styles.window}>
      <View style={[styles.centred, fullWidth ? place : styles.roomy]}>
        <Text numberOfLines={1} onLayout={measure} style={[styles.name, { fontSize: fontSize * scale }]}>
          {name}
        </Text>
      </View>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  centred: { maxWidth: '100%', alignItems: 'center' },
  roomy: { width: '200%', maxWidth: '200%' },
  window: { alignSelf: 'stretch', alignItems: 'center' },
  name: { ...TEXT.plain(theme), lineHeight: 16 },
}))
