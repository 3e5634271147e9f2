/** Leads the host through a meeting that is under way: a card on the page, and a sheet for its start and its end. */
import { useState } from 'react'

import { onDeviceWipe } from '@/lib/account/deviceWipe'
import { type LivePhase, livePhase } from '@/lib/activities/phases'
import { goingCount } from '@/lib/activities/seats'
import { useWhileFocused } from '@/lib/async/focus'
import type { Activity } from '@/lib/records'
import { PressableCard } from '@/ui/cards/PressableCard'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { LastRoundSheet } from './LastRoundSheet'
import { LiveSheetFrame } from './LiveSheetFrame'
import { StartSheet } from './StartSheet'

const WORDS = {
  start: { title: 'Начинаем', hint: 'Кто здесь, кто впервые, круг знакомства' },
  lastRound: { title: 'Последний круг', hint: 'Что каждый забирает с собой' },
} satisfies Record<LivePhase, object>

/** Each sheet of a meeting opens by itself once in the app's run. */
const autoOpenedSheets = new Set<`${string}:${LivePhase}`>()

onDeviceWipe(() => autoOpenedSheets.clear())

interface Props {
  activity: Activity
  /** The moment that the page speaks of. */
  now: number
  /** Hosts, and is not previewing the page as a guest. */
  isHost: boolean
  meId?: string
  onAddPhoto: () => void
}

export function LiveHostPanel({ isHost, now, ...props }: Props) {
  const phase = isHost ? livePhase(props.activity, now) : null
  return phase && <Panel {...props} phase={phase} />
}

function Panel({ activity, phase, meId, onAddPhoto }: Omit<Props, 'isHost' | 'now'> & { phase: LivePhase }) {
  const styles = useStyles()
  const [isOpen, setIsOpen] = useState(false)
  const close = () => setIsOpen(false)
  const { title, hint } = WORDS[phase]

  const openOnce = (): undefined => {
    const key = `${activity.id}:${phase}` as const
    // Alone, a host is looking for the way to invite people.
    if (goingCount(activity) === 1 || autoOpenedSheets.has(key)) return
    autoOpenedSheets.add(key)
    setIsOpen(true)
  }
  // The page also reloads beneath other screens, which a sheet would cover.
  useWhileFocused(openOnce, phase === 'start')
  useWhileFocused(openOnce, phase === 'lastRound')

  return (
    <>
      <PressableCard label={null} onPress={() => setIsOpen(true)} style={styles.card}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.hint}>{hint}</Text>
      </PressableCard>
      <LiveSheetFrame visible={isOpen} title={title} onClose={close}>
        {phase === 'start' ? (
          <StartSheet activity={activity} meId={meId} />
        ) : (
          <LastRoundSheet onAddPhoto={onAddPhoto} onClose={close} />
        )}
      </LiveSheetFrame>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  card: { gap: 2, padding: 16, backgroundColor: theme.btn },
  title: { ...TEXT.cardTitle(theme), color: theme.btnInk },
  hint: { ...TEXT.body(theme), color: theme.btnInk },
}))
