import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { CTA_TINT, outlinedPill, themedStyles } from '@/ui/theme'

import { CrossFade, type DemoProps, Moving } from './motion'
import { COFFEE, Face, useDemoStyles } from './sample'

const JOINING = [0.28, 0.38] as const

/** "Пойду" is touched, and you stand among those who go. */
export function JoinDemo({ progress, theme }: DemoProps) {
  const look = useDemoStyles()
  const styles = useStyles()
  return (
    <>
      <Text style={look.title}>{COFFEE}</Text>
      <Text style={look.note}>Сегодня, 19:00 · 1,2 км</Text>
      <View style={look.row}>
        <View style={look.faces}>
          <Face letters="АК" size={26} />
          <Face letters="МД" size={26} />
          <Face letters="ЛП" size={26} />
          <Moving progress={progress} at={[0.3, 0.42, 0.5]} opacity={[0, 1, 1]} scale={[0.4, 1.12, 1]}>
            <Face letters="ВЫ" size={26} />
          </Moving>
        </View>
        <CrossFade
          progress={progress}
          over={JOINING}
          from={<Text style={[look.note, look.atEnd]}>3 места</Text>}
          to={<Text style={[look.note, look.atEnd]}>2 места</Text>}
          style={look.rest}
        />
      </View>
      <View style={look.button}>
        <Moving progress={progress} at={JOINING} opacity={[1, 0]}>
          <Text style={look.text}>Пойду</Text>
        </Moving>
        <Moving progress={progress} at={JOINING} opacity={[0, 1]} style={[look.button, look.filled, look.cover]}>
          <Icon name="check" size={15} color={theme.fillInk} />
          <Text style={look.filledText}>Вы идёте</Text>
        </Moving>
        <Moving
          progress={progress}
          at={[0.16, 0.22, 0.36]}
          opacity={[0, 1, 0]}
          scale={[0.5, 0.8, 1.5]}
          style={styles.touch}
        />
      </View>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  touch: { ...outlinedPill(theme), position: 'absolute', width: 34, height: 34, backgroundColor: CTA_TINT },
}))
