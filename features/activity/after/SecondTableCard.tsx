import { useRouter } from 'expo-router'
import { useState } from 'react'

import { cloneForWaitlist } from '@/lib/activities/after/recaps'
import { PLACE_TBD_TEXT } from '@/lib/activities/create/defaults'
import { openActivity } from '@/lib/activities/openActivity'
import { seatsPhrase } from '@/lib/activities/seats'
import { useBusy } from '@/lib/async/useBusy'
import { useToday } from '@/lib/async/useNow'
import { notifyFailure } from '@/lib/client/problems'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { Activity } from '@/lib/records'
import { formatWhen, plural } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { PaperCard } from '@/ui/cards/PaperCard'
import { PhraseCard } from '@/ui/cards/PhraseCard'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

interface Props {
  activity: Activity
  /** Otherwise the viewer is the first in the queue. */
  isOwner: boolean
}

/** Offers a second meeting of the same kind for a queue that has grown long. */
export function SecondTableCard({ activity, isOwner }: Props) {
  const { waitlistCount = 0 } = activity
  const styles = useStyles()
  const router = useRouter()
  const today = useToday()
  const isStillOpen = useStillOpen()
  const [busy, whileBusy] = useBusy()
  // The queue stays as long as before: another press would invite the same people to a third meeting.
  const [isGathered, setIsGathered] = useState(false)

  const openSecond = async ({ activityId: id, invited }: Awaited<ReturnType<typeof cloneForWaitlist>>) => {
    // Before the question: a new time is read here, so the form has to lead back to this page.
    if (isStillOpen()) openActivity({ id })
    const changesTime = await askUser({
      title: 'Вторая встреча готова',
      message: `Позвали ${invited} из очереди — каждый подтвердит сам. Время то же; поменять?`,
      confirm: 'Поменять время',
      cancel: 'Оставить',
    })
    if (changesTime) router.push({ pathname: '/create', params: { editId: id } })
  }

  const gather = () =>
    whileBusy(async () => {
      try {
        void openSecond(await cloneForWaitlist(activity))
        setIsGathered(true)
      } catch (error) {
        notifyFailure('Не получилось собрать вторую', error)
      }
    })

  if (isGathered) return null
  if (isOwner) {
    return (
      <PaperCard style={styles.card}>
        <Text style={styles.title}>
          {waitlistCount} {plural(waitlistCount, 'человек ждёт', 'человека ждут', 'человек ждут')} места
        </Text>
        <Text style={styles.note}>
          Соберите второй стол: то же место, позовём всех из очереди — каждый подтвердит сам.
        </Text>
        <PrimaryAction label={busy ? 'Собираем…' : 'Собрать второй стол'} disabled={busy} onPress={gather} />
      </PaperCard>
    )
  }
  return (
    <PaperCard style={styles.card}>
      <Text style={styles.title}>Мест нет, но вы можете собрать такую же — сразу позовём всех из очереди</Text>
      <PhraseCard segments={phraseOf(activity, today)} />
      <PrimaryAction label={busy ? 'Собираем…' : 'Собрать'} disabled={busy} onPress={gather} />
      <Text style={styles.note}>Остаться в очереди · вы 1-й</Text>
    </PaperCard>
  )
}

const phraseOf = ({ title, startsAt, place, userPlace, capacity }: Activity, today: number) =>
  [
    { key: 'title', text: title },
    { key: 'when', text: formatWhen(startsAt, today) },
    // The viewer can't hold a meeting at somebody else's home.
    { key: 'place', text: userPlace ? PLACE_TBD_TEXT : place },
    { key: 'seats', text: capacity ? seatsPhrase(capacity) : '' },
  ].filter(({ text }) => text)

const useStyles = themedStyles(theme => ({
  card: { gap: 12 },
  title: TEXT.title(theme),
  note: TEXT.note(theme),
}))
