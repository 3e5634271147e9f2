/*
 * Draws one step of the ladder in one of two forms, picked by its state. The current step becomes
 * an ink card with a pill, its goal as a sentence and, where a need is given, a row of bars built
 * by segmentsOf. Every other state becomes an outlined row whose second line comes from
 * restingLine. There a done step gains a check badge and a locked one a dashed border.
 */
import { View } from 'react-native'

import { upperFirst } from '@/lib/text/format'
import { InkCard } from '@/ui/cards/InkCard'
import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { outlinedCard, outlinedPill, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { countedGoal, type LadderStep } from '../ladder'
import { Bars } from './Bars'
import { segmentsOf } from './segments'

/** What stands under the title of a step that lies behind or ahead. */
function restingLine(step: LadderStep): string {
  // The organizer key is the one exception: for other keys the counted goal is shown whether the
  // step is done or still ahead.
  if (step.key !== 'organizer') return countedGoal(step)
  // Once done, the organizer line states the count itself, so a have of 12 reads «проведено 12».
  // Before that it shows the goal's own text, without a count.
  return step.state === 'done' ? `проведено ${step.have}` : step.goal
}

/** One step of the ladder in full. */
export function Step({ step, first }: { step: LadderStep; first: boolean }) {
  const styles = useStyles()
  const { bg } = useTheme()
  // A missing have counts as 0, so the bars are drawn empty. A missing need has no fallback,
  // because its absence drops the bars altogether. With have 3 and need 12, segmentsOf caps the
  // row at 8 bars and fills round(3 × 8 / 12) = 2 of them.
  const { title, state, have = 0, need } = step

  if (state === 'current') {
    return (
      <InkCard>
        <View style={styles.head}>
          <Text role="heading" level={2} style={styles.currentTitle}>
            {title}
          </Text>
          <View style={styles.pill}>
            <Text style={styles.pillLabel}>{first ? 'первая' : 'сейчас'}</Text>
          </View>
        </View>
        <Text style={styles.currentLine}>{upperFirst(countedGoal(step))}</Text>
        {need !== undefined && <Bars filled={segmentsOf(have, need)} color={bg} />}
      </InkCard>
    )
  }
  return (
    <View style={[styles.card, state === 'locked' && styles.locked]}>
      {state === 'done' && (
        <View accessible role="img" aria-label="Пройдена" style={styles.badge}>
          <Icon name="check" size={18} strokeWidth={3} color={bg} />
        </View>
      )}
      <View style={styles.words}>
        <Text role="heading" level={2} style={styles.title}>
          {title}
        </Text>
        <Text style={styles.line}>{restingLine(step)}</Text>
      </View>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 4 },
  currentTitle: { ...TEXT.stateTitle(theme), flexGrow: 1, flexShrink: 1, color: theme.bg },
  pill: { ...outlinedPill(theme), paddingVertical: 3, paddingHorizontal: 10, borderColor: theme.bg },
  pillLabel: { ...TEXT.badge(theme), color: theme.bg },
  currentLine: { ...TEXT.paragraph(theme), color: theme.bg },
  card: { ...outlinedCard(theme), flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16 },
  locked: { borderStyle: 'dashed' },
  badge: {
    ...outlinedPill(theme),
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.ink,
  },
  words: { flex: 1, gap: 2 },
  title: TEXT.title(theme),
  line: TEXT.hint(theme),
}))
