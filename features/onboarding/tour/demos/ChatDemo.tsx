import { Text } from '@/ui/Text'
import { SHAPE, themedStyles } from '@/ui/theme'

import { type DemoProps, RiseIn } from './motion'
import { Company, useDemoStyles } from './sample'

/** Those who go agree on a table, and are on their way. */
export function ChatDemo({ progress }: DemoProps) {
  const look = useDemoStyles()
  const styles = useStyles()
  return (
    <>
      <RiseIn progress={progress} over={[0.06, 0.18]} style={styles.bubble}>
        <Text style={look.text}>Берём столик на четверых?</Text>
      </RiseIn>
      <RiseIn progress={progress} over={[0.22, 0.34]} style={[styles.bubble, styles.mine]}>
        <Text style={look.filledText}>Да, я уже еду</Text>
      </RiseIn>
      <RiseIn progress={progress} over={[0.4, 0.52]} style={styles.bubble}>
        <Text style={look.text}>Столик у окна, слева от входа</Text>
      </RiseIn>
      <RiseIn progress={progress} over={[0.58, 0.7]} style={look.row}>
        <Company />
        <Text style={[look.note, look.rest, look.atEnd]}>трое в пути</Text>
      </RiseIn>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  bubble: {
    alignSelf: 'flex-start',
    maxWidth: '82%',
    paddingVertical: 7,
    paddingHorizontal: 12,
    borderRadius: SHAPE.radiusField,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
  },
  mine: { alignSelf: 'flex-end', backgroundColor: theme.bubbleMine },
}))
