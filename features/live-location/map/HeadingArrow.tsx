import { View } from 'react-native'

import { Circle, Path, Svg } from '@/ui/icons/svg'
import { useTheme } from '@/ui/theme'

const ARROWHEAD = 'M12 2.5 L20 19.6 Q20.3 20.6 19.3 20.4 L12 18 L4.7 20.4 Q3.7 20.6 4 19.6 Z'

/** The user on the map: an arrow where the phone points, a dot while that is unknown. */
export function HeadingArrow({ heading, size = 34 }: { heading?: number | null; size?: number }) {
  const { fillStrong, line } = useTheme()
  return (
    <View style={{ transform: [{ rotate: `${heading ?? 0}deg` }] }}>
      <Svg width={size} height={size} viewBox="0 0 24 24">
        {heading == null ? (
          <Circle cx={12} cy={12} r={6} fill={fillStrong} stroke={line} strokeWidth={2} />
        ) : (
          <Path d={ARROWHEAD} fill={fillStrong} stroke={line} strokeWidth={1.6} strokeLinejoin="round" />
        )}
      </Svg>
    </View>
  )
}
