import { StyleSheet, View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'

import { CrossFade, type DemoProps, Moving, RiseIn } from './motion'
import { Face, useDemoStyles } from './sample'

const PEOPLE = [
  { letters: 'АК', start: 0.06 },
  { letters: 'МД', start: 0.14 },
  { letters: 'ЛП', start: 0.22 },
  { letters: 'СВ', start: 0.3 },
  { letters: 'ТН', start: 0.46 },
]

/** After one more meeting there is one more to invite. */
export function CircleDemo({ progress, theme }: DemoProps) {
  const look = useDemoStyles()
  return (
    <>
      <View style={look.row}>
        <Text style={look.title}>Ваш круг</Text>
        <CrossFade
          progress={progress}
          over={[0.46, 0.56]}
          from={<Text style={[look.note, look.atEnd]}>4 человека</Text>}
          to={<Text style={[look.note, look.atEnd]}>5 человек</Text>}
          style={look.rest}
        />
      </View>
      <View style={styles.people}>
        {PEOPLE.map(({ letters, start }) => (
          <Moving
            key={letters}
            progress={progress}
            at={[start, start + 0.07, start + 0.1, start + 0.12]}
            opacity={[0, 0.7, 1, 1]}
            scale={[0.4, 1.12, 1.048, 1]}
          >
            <Face letters={letters} size={34} />
          </Moving>
        ))}
      </View>
      <RiseIn progress={progress} over={[0.6, 0.72]} style={[look.button, look.filled]}>
        <Icon name="plus" size={15} color={theme.fillInk} />
        <Text style={look.filledText}>Позвать своих</Text>
      </RiseIn>
    </>
  )
}

const styles = StyleSheet.create({ people: { flexDirection: 'row', justifyContent: 'center', gap: 7 } })
