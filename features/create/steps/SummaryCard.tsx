/*
 * Draws a card with the activity's emoji and title above three facts: when, where and for how
 * many. It reads form values and changes nothing. Missing values get fallback wording, so the card
 * keeps its three rows however little is filled in.
 */
import { View } from 'react-native'

import { categoryOf } from '@/lib/activities/rules'
import { useToday } from '@/lib/async/useNow'
import { counted } from '@/lib/text/format'
import { PaperCard } from '@/ui/cards/PaperCard'
import { Icon, type IconName } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import type { ActivityForm } from '../form/activityForm'
import { NO_SEAT_LIMIT } from '../form/choices'
import { whenLine } from '../form/when'

/**
 * Has no `change`, as the card only reads. A step whose props include these fields can spread them
 * in whole.
 */
export type Summary = Pick<ActivityForm, 'type' | 'title' | 'day' | 'time' | 'durationMin' | 'place' | 'capacity'>

/** What the earlier steps have made of the activity. */
export function SummaryCard({ type, title, day, time, durationMin, place, capacity }: Summary) {
  const styles = useStyles()
  const { muted } = useTheme()
  const today = useToday()
  // The icon's name is also the React key of its row, so it must not repeat. A place of spaces
  // trims to nothing and gets the fallback, and a null or zero capacity reads as NO_SEAT_LIMIT.
  // The count words are genitive because of «До»: 5 goes with «человек», 21 with «человека».
  const facts: [IconName, string][] = [
    ['calendar', whenLine({ type, day, time, durationMin }, today) ?? 'Время не выбрано'],
    ['pin', place.trim() || 'Место не выбрано'],
    ['user', capacity ? `До ${counted(capacity, 'человека', 'человек', 'человек')}` : NO_SEAT_LIMIT],
  ]
  return (
    <PaperCard>
      <Text numberOfLines={1} style={styles.title}>
        {`${categoryOf(type).emoji}  ${title.trim() || 'Без названия'}`}
      </Text>
      <View style={styles.divider} />
      {facts.map(([icon, fact]) => (
        <View key={icon} style={styles.row}>
          <Icon name={icon} size={18} color={muted} />
          <Text numberOfLines={1} style={styles.fact}>
            {fact}
          </Text>
        </View>
      ))}
    </PaperCard>
  )
}

const useStyles = themedStyles(theme => ({
  title: TEXT.title(theme),
  divider: { height: 1, marginVertical: 4, backgroundColor: theme.line },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  fact: { ...TEXT.body(theme), flex: 1 },
}))
