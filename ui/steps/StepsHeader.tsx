import { View } from 'react-native'

import { Header } from '../screen/Header'
import { Text } from '../Text'
import { TEXT, themedStyles } from '../theme'
import { StepBar } from './StepBar'

export interface StepsHeaderProps {
  title: string
  /** The titles of all steps. */
  steps: readonly string[]
  /** The current step, from 0. */
  index: number
  onBack: () => void
  onNext: () => void
  nextDisabled?: boolean
  /** Leaves out the count and the bar, where something else shows the way. */
  noProgress?: boolean
}

/** Далее: о чём. The last step has none. */
export function nextStepLabel(steps: readonly string[], index: number): string | undefined {
  const next = steps[index + 1]
  return next && `Далее: ${next.toLowerCase()}`
}

/** The top of a form in steps: back and forward, and how far the way has come. */
export function StepsHeader({
  title,
  steps,
  index,
  onBack,
  onNext,
  nextDisabled,
  noProgress = false,
}: StepsHeaderProps) {
  const styles = useStyles()
  const label = nextStepLabel(steps, index)
  return (
    <View>
      <Header
        // The second half of a double tap on «Назад» must not close the form.
        key={index === 0 ? 'first' : 'later'}
        title={title}
        onBack={onBack}
        right={label ? [{ icon: 'back', iconAngle: 180, label, onPress: onNext, disabled: nextDisabled }] : []}
      />
      {!noProgress && (
        <View style={styles.progress}>
          <Text aria-live="polite" style={styles.count}>{`${index + 1} из ${steps.length} · ${steps[index]}`}</Text>
          <StepBar index={index} total={steps.length} />
        </View>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  progress: { gap: 8, paddingHorizontal: 20, paddingBottom: 8 },
  count: { ...TEXT.smallLabel(theme), color: theme.muted },
}))
