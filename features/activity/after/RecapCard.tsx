/*
 * Sums up a finished activity in one card. The recap and the series load independently, so the
 * card fills in piece by piece: figures once a permitted recap arrives, a link once a next meeting
 * is known. The remaining buttons depend on the viewer's role, and a trip gets neither the repeat
 * button nor the wording of a meeting.
 */
import { useRouter } from 'expo-router'

import { getRecap, getSeries, repeatHref } from '@/lib/activities/after/recaps'
import { shareSummaryOf } from '@/lib/activities/after/shareSummary'
import { openActivity } from '@/lib/activities/openActivity'
import { useLoad } from '@/lib/async/useLoad'
import { useToday } from '@/lib/async/useNow'
import type { Recap } from '@/lib/records'
import { formatWhen } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { PaperCard } from '@/ui/cards/PaperCard'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { averageLabel } from './afterRules'
import { askToStopSeries } from './repeating'
import { Stats } from './Stats'

/** From this wish to repeat on, the button speaks of the same people. */
const GOOD_SCORE = 4

interface Props {
  activityId: string
  isOwner: boolean
  canSeeRecap: boolean
  canRepeat: boolean
  member: boolean
  isTrip: boolean
}

/** A past activity on the general page: its numbers for those who may see them, its series, and what may follow. */
export function RecapCard({ activityId, isOwner, canSeeRecap, canRepeat, member, isTrip }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const today = useToday()
  // Until the recap arrives, or when the viewer may not see it, this is undefined: the figures are
  // left out, and the score counts as 0, so the repeat button keeps its plain label.
  const recap = useLoad(() => getRecap(activityId), [activityId, canSeeRecap], { enabled: canSeeRecap }).data
  const series = useLoad(() => getSeries(activityId), [activityId]).data
  const next = series?.next
  const tookPart = member || canRepeat
  // Someone who took no part sees the card only for the sake of the next meeting, so for them
  // nothing is drawn while the series is still loading.
  if (!tookPart && !next) return null

  return (
    <PaperCard style={styles.card}>
      {recap && <Numbers recap={recap} isTrip={isTrip} />}
      {next && (
        <TextLink
          role="link"
          underlined
          label={`Следующая в серии — ${formatWhen(next.startsAt, today)}`}
          onPress={() => openActivity(next)}
        />
      )}
      {canRepeat && !isTrip && (
        <PrimaryAction
          label={(recap?.avgRepeatScore ?? 0) >= GOOD_SCORE ? 'Собрать этих же снова' : 'Повторить'}
          onPress={() => router.navigate(repeatHref(activityId))}
        />
      )}
      {tookPart && <SecondaryAction label="Поделиться итогом" onPress={() => shareSummaryOf(activityId)} />}
      {isOwner && series?.active && (
        <SecondaryAction label="Остановить серию" onPress={() => askToStopSeries(activityId)} />
      )}
    </PaperCard>
  )
}

/**
 * With signedUp 4 and attended 3 the card shows 5 and 4, the host included. An attended of 0 means
 * that the marks exist and gives 1, while null means that nobody has marked: it becomes a dash,
 * since null + 1 would pass for a real 1.
 */
function Numbers({ recap, isTrip }: { recap: Recap; isTrip: boolean }) {
  const styles = useStyles()
  const { signedUp, attended, debriefs, avgRating, avgRepeatScore, tip } = recap
  return (
    <>
      <Text role="heading" level={2} style={styles.title}>
        {isTrip ? 'Итог поездки' : 'Итог встречи'}
      </Text>
      <Stats
        framed
        // The recap leaves the host out, the page counts them in.
        stats={[
          ['Записалось', signedUp + 1],
          ['Пришло', attended == null ? '—' : attended + 1],
          ['Разобрали', `${debriefs.completed ?? 0} из ${debriefs.of}`],
        ]}
      />
      <Stats
        framed
        stats={[
          ['Оценка', averageLabel(avgRating)],
          ['Пошли бы ещё раз', averageLabel(avgRepeatScore)],
        ]}
      />
      {attended == null && <Text style={styles.note}>Явку не отмечали — «пришло» появится после отметки.</Text>}
      {!!tip && <Text style={styles.note}>{tip}</Text>}
    </>
  )
}

const useStyles = themedStyles(theme => ({
  card: { gap: 12 },
  title: TEXT.cardTitle(theme),
  note: TEXT.note(theme),
}))
