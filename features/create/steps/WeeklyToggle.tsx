/*
 * Shows a switch for repeating the meeting every week, which is held on and disabled, with a hint
 * saying why, when the meeting already belongs to a series.
 */
import { View } from 'react-native'

import { ChoiceRow } from '@/ui/choices/ChoiceRow'
import { Icon } from '@/ui/icons/Icon'
import { outlinedCard, themedStyles, useTheme } from '@/ui/theme'

import type { Fields } from '../form/activityForm'

/** A repeat of a series' meeting belongs to that series, whatever the host wants. */
export function WeeklyToggle({ weekly, seriesId, change }: Fields<'weekly' | 'seriesId'>) {
  const styles = useStyles()
  const { bg } = useTheme()
  const locked = seriesId !== null
  // Being locked turns the mark on even if `weekly` is false, so look and stored value may differ.
  // A press flips `weekly` itself; that matches what is shown, because the row is disabled in the
  // locked case.
  const isOn = weekly || locked
  return (
    <ChoiceRow
      role="switch"
      title="Каждую неделю"
      hint={
        locked
          ? 'Эта встреча из серии — следующие заводятся сами'
          : 'Следующую заведём сами за 6 дней и позовём тех, кто был. Остановить можно в любой момент'
      }
      checked={isOn}
      disabled={locked}
      onPress={() => change({ weekly: !weekly })}
      left={
        <View style={[styles.box, isOn && styles.filled]}>{isOn && <Icon name="check" size={16} color={bg} />}</View>
      }
    />
  )
}

const useStyles = themedStyles(theme => ({
  box: {
    ...outlinedCard(theme),
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
  },
  filled: { backgroundColor: theme.ink },
}))
