import { useEffect, useState } from 'react'
import { View } from 'react-native'

import type { Coordinates } from '@/lib/records'

import { Icon } from '../icons/Icon'
import { SHAPE, themedStyles, useTheme } from '../theme'
import { Marker } from './layers'

/** Long enough for a slow phone to have drawn the icon. */
const REDRAW_MS = 900

/** The mark of the one place that a map is about. */
export function PinMarker({ at, title }: { at: Coordinates; title: string }) {
  const styles = useStyles()
  const { bg } = useTheme()
  const [redraws, setRedraws] = useState(true)
  useEffect(() => {
    const timer = setTimeout(() => setRedraws(false), REDRAW_MS)
    return () => clearTimeout(timer)
  }, [])
  return (
    <Marker at={at} label={title} title={title} redraws={redraws}>
      <View style={styles.pin}>
        <Icon name="pin" size={18} color={bg} />
      </View>
    </Marker>
  )
}

const useStyles = themedStyles(theme => ({
  pin: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.bg,
    backgroundColor: theme.ink,
  },
}))
