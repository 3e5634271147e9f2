/*
 * Shows the organizer's ladder once the progress has loaded, and a spinner or a retry before that.
 * The steps are worked out from the loaded data on each render. If they put the viewer on the
 * guest step, a bar at the bottom leads to the feed, where a first meeting can be found.
 */
import { useRouter } from 'expo-router'

import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { ListState } from '@/ui/states/ListState'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { Step } from './achievements/Step'
import { ladderWithMaster } from './ladder'
import { useOrganizerProgress } from './useOrganizerProgress'

/** The organizer's ladder, step by step. */
export function Achievements() {
  const styles = useStyles()
  // The button below uses dismissTo, which returns to a feed already in the stack instead of
  // laying a second one over the ladder.
  const router = useRouter()
  const progress = useOrganizerProgress()
  const steps = ladderWithMaster(progress.data)
  // The steps are computed even without data, so they alone cannot tell a beginner from somebody
  // whose progress is still on its way. The ready check keeps the button away during loading and
  // after a failure.
  const isBeginner =
    progress.state === 'ready' && steps.some(({ key, state }) => key === 'guest' && state === 'current')
  return (
    <Screen
      header={<Header title="Лестница" />}
      footer={
        isBeginner && (
          <BottomBar>
            <PrimaryAction size="lg" label="Найти встречу рядом" onPress={() => router.dismissTo('/(tabs)/feed')} />
          </BottomBar>
        )
      }
    >
      {progress.state === 'loading' ? (
        <Spinner fill />
      ) : progress.state === 'failed' ? (
        <ListState failed onRetry={progress.reload} />
      ) : (
        <ScrollBody style={styles.body}>
          {steps.map(step => (
            <Step key={step.key} step={step} first={step.key === 'guest'} />
          ))}
          <Text style={styles.footnote}>Ступень не теряется, даже если пропустить неделю или две.</Text>
        </ScrollBody>
      )}
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 14 },
  footnote: TEXT.hint(theme),
}))
