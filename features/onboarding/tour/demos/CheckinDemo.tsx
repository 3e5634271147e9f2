import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { SHAPE, themedStyles } from '@/ui/theme'

import { CrossFade, type DemoProps, Moving, RiseIn } from './motion'
import { COFFEE, useDemoStyles } from './sample'

/** The host's phone reads your code. */
export function CheckinDemo({ progress, theme }: DemoProps) {
  const look = useDemoStyles()
  const styles = useStyles()
  return (
    <>
      <View style={look.row}>
        <Text style={[look.title, look.rest]}>{COFFEE}</Text>
        <View style={look.badge}>
          <Icon name="qr" size={13} color={theme.fillInk} />
          <Text style={look.badgeText}>Нужен чек-ин</Text>
        </View>
      </View>
      <View style={look.row}>
        <View style={[styles.box, styles.code]}>
          <Icon name="qr" size={52} color={theme.ink} />
          <Moving
            progress={progress}
            at={[0.08, 0.14, 0.44, 0.5]}
            opacity={[0, 1, 1, 0]}
            offsetY={[-26, -26, 26, 26]}
            style={styles.scanLine}
          />
          <Moving
            progress={progress}
            at={[0.46, 0.56, 0.62]}
            opacity={[0, 1, 1]}
            scale={[0.4, 1.15, 1]}
            style={[styles.box, look.filled, look.cover]}
          >
            <Icon name="check" size={30} color={theme.fillInk} />
          </Moving>
        </View>
        <View style={[look.rest, styles.words]}>
          <CrossFade
            progress={progress}
            over={[0.46, 0.56]}
            from={<Text style={look.text}>Покажите организатору</Text>}
            to={<Text style={look.text}>Отметка принята</Text>}
          />
          <RiseIn progress={progress} over={[0.58, 0.7]}>
            <Text style={look.note}>Организатор видит, что вы дошли</Text>
          </RiseIn>
        </View>
      </View>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  code: { width: 78, height: 78 },
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusField,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
  },
  scanLine: { position: 'absolute', left: 6, right: 6, height: 3, backgroundColor: theme.fillStrong },
  words: { gap: 4 },
}))
