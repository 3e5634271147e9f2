import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'

import { CrossFade, type DemoProps, Moving, RiseIn } from './motion'
import { COFFEE, Face, useDemoStyles } from './sample'

const GROWING = [0.46, 0.58] as const

const PAST_MEETINGS = [
  { title: COFFEE, over: [0.1, 0.22] },
  { title: 'Пробежка на Воробьёвых', over: [0.24, 0.36] },
  { title: 'Настолки в «Циферблате»', over: [0.38, 0.5] },
] as const

/** Three meetings behind you make others trust you more. */
export function ReputationDemo({ progress, theme }: DemoProps) {
  const look = useDemoStyles()
  return (
    <>
      <View style={[look.row, look.wraps]}>
        <Face letters="ВЫ" size={34} />
        <View style={look.grows}>
          <Text style={look.text}>Саша</Text>
          <CrossFade
            progress={progress}
            over={GROWING}
            from={<Text style={look.note}>6 встреч</Text>}
            to={<Text style={look.note}>7 встреч</Text>}
          />
        </View>
        <Moving progress={progress} at={[0.46, 0.56, 0.64]} scale={[1, 1.08, 1]} style={look.badge}>
          <Text style={look.badgeText}>Надёжность</Text>
          <CrossFade
            progress={progress}
            over={GROWING}
            from={<Text style={look.badgeText}>4,8</Text>}
            to={<Text style={look.badgeText}>4,9</Text>}
          />
        </Moving>
      </View>
      {PAST_MEETINGS.map(({ title, over }) => (
        <RiseIn key={title} progress={progress} over={over} style={look.row}>
          <Icon name="check" size={15} color={theme.successDot} />
          <Text style={[look.text, look.rest]}>{title}</Text>
        </RiseIn>
      ))}
    </>
  )
}
