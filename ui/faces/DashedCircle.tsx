import type { ReactNode } from 'react'
import { View } from 'react-native'

import { SHAPE, themedStyles } from '../theme'

interface Props {
  size?: number
  children?: ReactNode
}

/** Where something or somebody is missing: the picture of an empty state, a free seat. */
export function DashedCircle({ size = 96, children }: Props) {
  const styles = useStyles()
  return <View style={[styles.circle, { width: size, height: size }]}>{children}</View>
}

const useStyles = themedStyles(theme => ({
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderStyle: 'dashed',
    borderColor: theme.line,
  },
}))
