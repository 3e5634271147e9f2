import { useRouter } from 'expo-router'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { Footer } from '@/ui/screen/Footer'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { ListState } from '@/ui/states/ListState'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { Step } from './achievements/Step'
import { ladderWithMaster } from './ladder'
import { useOrganizerProgress } from './useOrganizerProgress'

/** The organizer's ladder, step by step. */
export function Achievements() {
  const styles = useStyles()
  const router = useRouter()
  const { bottom } = useSafeAreaInsets()
  const progress = useOrganizerProgress()
  const steps = ladderWithMaster(progress.data)
  const hasFailed = progress.state === 'failed'
  const isBeginner = !hasFailed && steps.some(({ key, state }) => key === 'guest' && state === 'current')
  return (
    <Screen
      header={<Header title="Лестница" />}
      footer={
        isBeginner && (
          <Footer minBottom={bottom + 12}>
            <PrimaryAction size="lg" label="Найти встречу рядом" onPress={() => router.dismissTo('/(tabs)/feed')} />
          </Footer>
        )
      }
    >
      {hasFailed ? (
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
