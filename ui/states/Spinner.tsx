import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native'

import { useTheme } from '../theme'

interface Props extends Omit<ActivityIndicatorProps, 'color'> {
  tone?: 'primary' | 'ink' | 'muted'
  /** Takes the free height and stands in its middle. */
  fill?: boolean
}

/** Says that something is on its way, to a screen reader too. */
export function Spinner({ tone = 'primary', fill = false, style, ...indicator }: Props) {
  const theme = useTheme()
  return (
    <ActivityIndicator aria-label="Загрузка" color={theme[tone]} style={[fill && { flex: 1 }, style]} {...indicator} />
  )
}
