/*
 * Draws the bar under each debrief step: the forward button and, below it, a link for reporting
 * the meeting. The flow supplies the step, the waiting state and the forward action, while the
 * link leaves the flow by opening another route. The attendance count belongs to the who step
 * alone.
 */
import { useRouter } from 'expo-router'

import type { ActivityRef } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Text } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { forwardLabel } from './stepRules'
import type { DebriefFlow } from './useDebriefFlow'

interface Props {
  flow: DebriefFlow
  activity: ActivityRef
  /** How many are marked as present, and of how many. */
  present: number
  total: number
}

/**
 * Used as both the spoken label and the visible text, so the two can't drift apart.
 */
const UNSAFE = 'Мне было небезопасно'

export function FlowFoot({ flow: { step, isWaiting, hasMarks, hasMore, forward }, activity, present, total }: Props) {
  const styles = useStyles()
  const { muted } = useTheme()
  const router = useRouter()
  // Pushed rather than replaced, so the debrief stays beneath the report and going back returns to
  // it.
  const report = () => router.push({ pathname: '/report', params: { activityId: activity.id, name: activity.title } })
  // Without marks and without the further steps, stepsOf yields «again» alone. The button then
  // reads «Отправить» instead of «Дальше», and the note about skipping questions appears. With
  // marks there are at least two steps, so this is false.
  const isOnlyStep = !hasMarks && !hasMore
  return (
    <BottomBar>
      {step === 'who' && (
        <Text aria-live="polite" style={styles.count}>
          Были {present} из {total}
        </Text>
      )}
      <PrimaryAction size="lg" label={forwardLabel(step, isOnlyStep)} loading={isWaiting} onPress={forward} />
      {isOnlyStep && <Text style={styles.note}>Дальше — «Когда снова?». Можно пропустить любой вопрос.</Text>}
      <Pressable label={UNSAFE} hitSlop={8} onPress={report} style={({ pressed }) => [styles.link, pressed && DIMMED]}>
        <Icon name="flag" size={14} color={muted} />
        <Text style={styles.linkLabel}>{UNSAFE}</Text>
      </Pressable>
    </BottomBar>
  )
}

const useStyles = themedStyles(theme => ({
  count: { ...TEXT.strong(theme), textAlign: 'center' },
  note: { ...TEXT.caption(theme), textAlign: 'center' },
  link: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-end', gap: 6, marginTop: 2 },
  linkLabel: TEXT.hint(theme),
}))
