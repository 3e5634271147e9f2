import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { outlinedCard, themedStyles } from '@/ui/theme'

import { CrossFade, type DemoProps, RiseIn } from './motion'
import { Company, useDemoStyles } from './sample'

/** The last one sends their share. */
export function BillDemo({ progress, theme }: DemoProps) {
  const look = useDemoStyles()
  const styles = useStyles()
  return (
    <RiseIn progress={progress} over={[0.08, 0.2]} style={styles.bill}>
      <View style={[look.row, look.wraps]}>
        <Text style={[look.title, look.grows]}>Счёт 3 600 ₽</Text>
        <Text style={look.note}>по 1 200 ₽</Text>
      </View>
      <View style={look.row}>
        <Company />
        <CrossFade
          progress={progress}
          over={[0.46, 0.58]}
          from={<Text style={[look.note, look.atEnd]}>перевели 2 из 3</Text>}
          to={
            <View style={styles.allPaid}>
              <Icon name="check" size={14} color={theme.ink} />
              <Text style={look.note}>перевели все</Text>
            </View>
          }
          style={look.rest}
        />
      </View>
    </RiseIn>
  )
}

const useStyles = themedStyles(theme => ({
  bill: { ...outlinedCard(theme), gap: 12, padding: 12 },
  allPaid: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 4 },
}))
