import type { ReactNode } from 'react'
import { View } from 'react-native'

import { outlinedPill, themedStyles } from '../theme'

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
  circle: { ...outlinedPill(theme), alignItems: 'center', justifyContent: 'center', borderStyle: 'dashed' },
}))
