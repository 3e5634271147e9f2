/*
 * Draws a hint for an empty list of ideas and, below it, a sample line built from the create
 * form's own defaults: the coffee title, the default day and time, and four seats. One now serves
 * both defaultWhen and whenLabel, so the day is worded from the same moment it was picked for.
 */
import { defaultTitle } from '@/lib/activities/create/defaults'
import { defaultWhen, whenLabel } from '@/lib/activities/create/times'
import { seatsPhrase } from '@/lib/activities/seats'
import { useNow } from '@/lib/async/useNow'
import { dotted } from '@/lib/text/dotted'
import { DashedCard } from '@/ui/cards/DashedCard'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

const SAMPLE_SEATS = 4

/** Shows how little a first meeting takes. */
export function NoIdeas() {
  const styles = useStyles()
  const now = useNow()
  const { day, time } = defaultWhen(now)
  return (
    <>
      <DashedCard
        title="Идеи появятся после первых встреч"
        hint="Чтобы не ждать, соберите первую сами: одна фраза, ссылка уже в буфере — вот шаблон."
      />
      <Text style={styles.sample}>
        {dotted(defaultTitle('coffee'), whenLabel(day, time, now), seatsPhrase(SAMPLE_SEATS))}
      </Text>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  sample: { ...TEXT.cardTitle(theme), marginTop: 8, textAlign: 'center' },
}))
