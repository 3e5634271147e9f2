import { StyleSheet } from 'react-native'

import { ICON_PATHS } from './iconPaths'
import { Path, Svg } from './svg'

export type IconName = keyof typeof ICON_PATHS

interface Props {
  name: IconName
  size?: number
  color?: string
  /** In units of the 24 × 24 grid: it scales with `size`. */
  strokeWidth?: number
  /** Fill the shape instead of drawing its outline. */
  fill?: boolean
}

/** A dot is as large as the stroke is wide: at the usual width a row of them reads as a hairline. */
const usualStroke = (name: IconName): number => (name === 'more' ? 3.5 : 2)

/** Every glyph of the app: a line drawing in one colour. */
export function Icon({ name, size = 24, color = '#000', strokeWidth = usualStroke(name), fill = false }: Props) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" fill="none" style={[styles.icon]} aria-hidden>
      {ICON_PATHS[name].map(path => (
        <Path
          key={path}
          d={path}
          fill={fill ? color : 'none'}
          stroke={fill ? 'none' : color}
          strokeWidth={strokeWidth}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      ))}
    </Svg>
  )
}

// In a browser a long text beside the icon would otherwise squeeze it. The library's types for it want an array.
const styles = StyleSheet.create({ icon: { flexShrink: 0 } })
