import { View } from 'react-native'

import { goingOf } from '@/lib/activities/feed/firstMeeting'
import { distanceLabel } from '@/lib/activities/texts'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatClock } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Pressable } from '@/ui/Pressable'
import { Text, useTextScale } from '@/ui/Text'
import { Fonts, themedStyles, Type, WORDS_AND_BUTTON } from '@/ui/theme'

import { askedLabel, rowJoinLabel } from '../cardTexts'
import { useIsShownBeside } from '../shownBeside'
import { useWeekStyles } from './styles'

interface Props {
  activity: Activity
  /** As it stands over the rows. */
  day: string
  now: number
  /** The one join button of the week that stands out. */
  primary: boolean
  hideDistance: boolean
  onOpen: () => void
  onJoin: () => void
}

/** Of the title, in type of the normal size. Where the join button leaves less, it goes beneath. */
const LEAST_WIDTH = 150

/** The first meeting of a day, with its join button. */
export function DayRow({ activity, day, now, primary, hideDistance, onOpen, onJoin }: Props) {
  const week = useWeekStyles()
  const styles = useStyles()
  const { id, title, startsAt, circleFriend } = activity
  const isShown = useIsShownBeside(id)
  const joinLabel = rowJoinLabel(activity, now)
  const asked = askedLabel(activity, now)
  const minWidth = LEAST_WIDTH * useTextScale()
  const facts = dotted(
    formatClock(startsAt),
    !hideDistance && distanceLabel(activity),
    goingOf(activity),
    circleFriend?.name && `из вашего круга ${circleFriend.name}`,
  )
  const JoinAction = primary ? PrimaryAction : SecondaryAction
  return (
    <View style={styles.row}>
      <Pressable
        label={title}
        accessibilityHint={dotted(day, facts)}
        aria-selected={isShown}
        onPress={onOpen}
        style={({ pressed }) => [styles.words, { minWidth }, isShown && week.shown, pressed && week.pressed]}
      >
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        <Text numberOfLines={3} style={week.quiet}>
          {facts}
        </Text>
      </Pressable>
      {joinLabel && (
        <JoinAction size="sm" testID={`week-join-${id}`} label={joinLabel} accessibilityHint={title} onPress={onJoin} />
      )}
      {asked && <Text style={week.strong}>{asked}</Text>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { ...WORDS_AND_BUTTON, columnGap: 12, rowGap: 6 },
  words: { flex: 1, gap: 2 },
  title: { fontFamily: Fonts.bold, fontSize: Type.screen, lineHeight: 22, color: theme.ink },
}))
