/*
 * Draws the organizer's ladder as a card of bars, step titles and one summary line, and opens
 * /achievements on a tap. The progress prop becomes a list of steps through ladderWithMaster, and
 * those steps together with nextLabel give the line. Nothing is loaded here: the caller passes
 * undefined until it has the progress, and meanwhile a spinner lies over the content.
 */
import { useRouter } from 'expo-router'
import { StyleSheet, View } from 'react-native'

import type { OrganizerProgress } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { PressableCard } from '@/ui/cards/PressableCard'
import { KeepRoom } from '@/ui/states/KeepRoom'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { Fonts, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { Bars } from './achievements/Bars'
import { ladderLine, ladderWithMaster } from './ladder'

interface Props {
  /** Undefined until it has loaded. */
  progress: OrganizerProgress | null | undefined
  /** The day of the next meeting that the user hosts. */
  nextLabel: string | null
}

/** The ladder at a glance; leads to the whole of it. */
export function LadderStrip({ progress, nextLabel }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const router = useRouter()
  // Null counts as known. Only undefined keeps the spinner up and withholds the accessibility
  // hint, so a caller that passes null while still loading would show the ladder too early.
  const isKnown = progress !== undefined
  // Runs before the progress has come as well, so ladderWithMaster has to take undefined and null.
  const steps = ladderWithMaster(progress)
  const line = ladderLine(steps, nextLabel)
  return (
    <PressableCard
      label="Лестница"
      accessibilityHint={isKnown ? dotted(steps.find(({ state }) => state === 'current')?.title, line) : undefined}
      onPress={() => router.push('/achievements')}
      style={styles.card}
    >
      <KeepRoom until={isKnown} style={styles.content}>
        <Bars filled={steps.map(({ state }) => state !== 'locked')} color={ink} />
        <View style={styles.titles}>
          {steps.map(({ key, title, state }) => (
            <Text key={key} style={[styles.title, state === 'current' && styles.current]}>
              {title.toLowerCase()}
            </Text>
          ))}
        </View>
        <Text balanced numberOfLines={2} style={styles.line}>
          {line}
        </Text>
      </KeepRoom>
      {!isKnown && <Spinner style={StyleSheet.absoluteFill} />}
    </PressableCard>
  )
}

const useStyles = themedStyles(theme => ({
  card: { padding: 16 },
  content: { gap: 8 },
  titles: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 4 },
  title: TEXT.caption(theme),
  current: { fontFamily: Fonts.black, color: theme.ink },
  line: TEXT.label(theme),
}))
